#pragma once
#include "core/names.h"

// What any part of the client can tell or ask the player without a screen of its own: toasts,
// confirmations, message boxes, and the mask that covers the screen while the server is asked.
namespace Alert {

using Chosen = Callback<void(int button)>;

void showText(const std::string& text);                 // a toast, at once, or when the window is seen again
void showTexts(const std::vector<std::string>& texts);  // one every 200 ms, behind those that wait already

void confirm(const std::string& text, Callback<void()> dismissed = {});  // dismissed by a tap beside it
void messageBox(const std::string& title, const std::string& html, const std::vector<std::string>& buttons = {},
                Chosen chosen = {});
void showBuyOkBaseUI(const std::string& text, const std::vector<std::string>& buttons, Chosen chosen = {});

// A dialog that the server asked for. The answer, 1 confirm or 2 cancel, goes to answerDialog.
enum CostOption { CONFIRM = 1, CANCEL = 2, SINGLEOK = 4 };
void showCostConfirm(const std::string& text, int options, const std::string& tag);
inline std::function<void(int option, const std::string& tag)> answerDialog;

void wait(const std::string& text = "", double alpha = 0.2, double seconds = 30);  // closes itself after that time
void delayWait(double delay = 1, double seconds = 30);                             // unless close() comes first
void close();                                                                      // ends the waiting, and closes the dialogs
void closeAllView();  // the message box, the question and the base dialog
void clear();         // the way back to login: also what confirm() shows, and all toasts

}  // namespace Alert
