/*
 * Shows the company's card from the player's properties and wires its buttons to other dialogs and
 * requests. Opening the screen subscribes it to UPDATE_HUMAN_DATA and fills the panel once, so a
 * later change appears when the properties do, not when a button is pressed.
 */
#include "features/company/CompanyView.h"

#include "core/alert/question.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/company/CompanyMessage.h"
#include "features/guild/GuildMessage.h"
#include "features/player/HumanController.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(company, CompanyView)

void CompanyView::opened()
{
    hear(NotificationConst::UPDATE_HUMAN_DATA, [this] { panel().setData(); });
    panel().setData();
}

void CompanyPanel::configUI()
{
    btnChangeName->onClick = [] { View::Any::changeNameView().show(); };
    btnChangeIcon->onClick = [] { View::Any::changeFaceView().show(); };
    // Unlike the icon button this shows no dialog itself: it asks the server for the borders, and
    // their list arrives at CompanyController.
    btnChangeBorder->onClick = [] { CompanyCGMessage::CG_COMPANY_BORDER_LIST(); };
    btnOption->onClick = [] { View::Any::systemOptionView().show(); };
    btnGift->onClick = [] { View::Any::inputGiftView().show(); };
    btnGuildExit->onClick = [] { Alert::ask(getLang("lang_74"), GuildCGMessage::CG_GUILD_EXIT); };
}

void CompanyPanel::setData()
{
    const HumanController& human = Controller::human();
    showPicture(faceGroup_faceImage, URLConst::getHeadStr(human.icon()));
    showPicture(faceGroup_faceQuality, human.border());
    companyName->text(human.name());
    companyLv->text(getLang("CompanyLv", {human.level()}));
    companyExp->text(getLang("CompanyExp", {StringUtils::outOf(human.exp(), human.levelNeedExp())}));
    lvLimit->text(getLang("SecretaryLvLimit", {human.maxLevel()}));
    accountID->text(getLang("AccountID", {human.fid()}));

    // An empty guild name stands for no guild: name and id then both read lang_7, and the exit
    // button is hidden.
    const bool hasGuild = !human.guildName().empty();
    guildName->text(getLang("GulidName", {hasGuild ? human.guildName() : getLang("lang_7")}));
    guildID->text(getLang("GulidID", {hasGuild ? std::to_string(human.fgid()) : getLang("lang_7")}));
    btnGuildExit->visible(hasGuild);
}
