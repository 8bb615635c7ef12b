#pragma once
#include "engine/display/Container.h"
#include "widgets/looks.h"

// Tooltips. Heads and item squares show theirs by themselves; anything else pairs a show and a hide through a Gesture.
// A character is the lookOf() a secretary or an enemy, an item a Value with an ItemInfoData or a PveItemInfoData; for
// anything else no tip is shown.
namespace Tips {

// HTML in a border, moved left where it would leave the window. Showing it again changes it.
void showBorderTips(engine::Container& display, double x, double y, const std::string& html);
void hideBorderTips();

// Above what is held.
void showTextTips(const engine::DisplayObject& anchor, const std::string& html);  // the bordered one
void showCharTips(const engine::DisplayObject& anchor, const Look& look, bool isBoss = false);
void showItemTips(const engine::DisplayObject& anchor, const Value& item);
void hideCharTips();
void hideItemTips();
void hideHeldTips();  // whichever of the three

// In the middle of a darkened window, until it is tapped.
void popItemTips(const Value& item, int32_t index = -1);  // the day of the sign-in that gives it, from 0
void popCharTips(const Look& look);
void popCurrencyTips(const std::string& html);

void hideAll();

}  // namespace Tips
