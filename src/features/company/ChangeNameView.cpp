/*
 * Fills the input with a random name on request, and sends what stands there when confirmed.
 */
#include "features/company/ChangeNameView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/company/CompanyMessage.h"

DEFINE_SCREEN(changeNameView, ChangeNameView)

void ChangeNamePanel::configUI()
{
    searchGroup_btnAutoname->onClick = {this, &ChangeNamePanel::suggestName};
    searchGroup_btnOK->onClick = {this, &ChangeNamePanel::confirm};
    searchGroup_btnNO->onClick = searchGroup_btnClose->onClick = {this, &BasePanel::close};
}

void ChangeNamePanel::suggestName()
{
    searchGroup_textInput->clearFocus();
    searchGroup_textInput->text(Resource::getRandomName());
}

void ChangeNamePanel::confirm()
{
    // The text goes out as it is, even when empty, and the panel closes without waiting for an
    // answer.
    CompanyCGMessage::CG_COMPANY_RENNAME(searchGroup_textInput->text());
    close();
}
