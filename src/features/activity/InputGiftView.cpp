/*
 * Sets up the prompt for a gift code and its cancel button, and sends the entered code to the
 * server by way of the company messages.
 */
#include "features/activity/InputGiftView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/company/CompanyMessage.h"

DEFINE_SCREEN(inputGiftView, InputGiftView)

void InputGiftPanel::configUI()
{
    ask(PanelType::prompt, searchGroup_textInput, *searchGroup_btnOK, getLang("inputGiftID"));
    searchGroup_btnNO->onClick = {this, &BasePanel::close};
}

void InputGiftPanel::entered(const std::string& code) { CompanyCGMessage::CG_EXCHANGE(code); }
