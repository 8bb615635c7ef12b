/*
 * Lets the player edit the guild's icon, join rule and required level on a local copy of the
 * settings. The answer to request() fills the panel; the arrow buttons then change that copy
 * through chooseRule() and stepLevel(), which clamp the value and show it. An icon comes back from
 * the icon dialog as a notification, which the view hands to the panel. confirm() sends all three
 * values together.
 */
#include "features/guild/GuildGuildOptionView.h"

#include "core/mvc/registry.h"
#include "features/company/SelectIconView.h"
#include "features/guild/GuildConst.h"
#include "features/guild/GuildController.h"
#include "features/guild/GuildMessage.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(guildGuildOptionView, GuildGuildOptionView)

void GuildGuildOptionView::request()
{
    hear(NotificationConst::NOTIFY_SELECT_ICON, {this, &GuildGuildOptionView::onUpdateIcon});
    ask(GuildCGMessage::CG_GUILD_SETTING_DEFAULT, NotificationConst::NOTIFY_OPEN_GUILD_OPTION_PANEL);
}

void GuildGuildOptionView::onUpdateIcon(const Notification& note)
{
    panel().updateGuildIcon(note.args[0].text());
    View::selectIconView().close();
}

void GuildGuildOptionPanel::configUI()
{
    mailMain_btnLeftType->onClick = [this] { chooseRule(settings_.gtype - 1); };
    mailMain_btnRightType->onClick = [this] { chooseRule(settings_.gtype + 1); };
    mailMain_btnLeftLv->onClick = [this] { stepLevel(-1); };
    mailMain_btnRightLv->onClick = [this] { stepLevel(+1); };
    mailMain_btnGuildIcon->onClick = {this, &GuildGuildOptionPanel::pickIcon};
    mailMain_btnOk->onClick = {this, &GuildGuildOptionPanel::confirm};
}

void GuildGuildOptionPanel::setData(const GuildSettings& settings)
{
    // The copy comes first, as chooseRule() and stepLevel() work on settings_; the step of 0
    // clamps the level received and shows it.
    settings_ = settings;
    updateGuildIcon(Controller::guild().guildIcon());
    chooseRule(settings.gtype);
    stepLevel(0);
}

void GuildGuildOptionPanel::updateGuildIcon(const std::string& icon)
{
    selectIcon_ = icon;
    showPicture(mailMain_guildIcon, icon);
}

void GuildGuildOptionPanel::chooseRule(int32_t rule)
{
    // The ends don't wrap: one step below FREE, -1, gives FREE again.
    settings_.gtype = std::clamp<int32_t>(rule, GuildConst::FREE, GuildConst::CLOSED);
    mailMain_guildTypeTitle->text(GuildConst::getGuildTypeDesc(settings_.gtype));
}

void GuildGuildOptionPanel::stepLevel(int32_t step)
{
    // std::clamp needs a lower bound no greater than the upper one: with a minimum of 10 and a
    // maximum of 5, highest is 10 and the level becomes 10.
    const int32_t highest = std::max(settings_.reqLvlMin, settings_.reqLvlMax);  // of bounds that cross, the minimum wins
    // Added in 64 bits, so that a step up from the largest int32_t can't overflow before it is
    // clamped.
    settings_.reqLvl = int32_t(std::clamp<int64_t>(int64_t(settings_.reqLvl) + step, settings_.reqLvlMin, highest));
    mailMain_guildJoinLv->text(std::to_string(settings_.reqLvl));
}

void GuildGuildOptionPanel::pickIcon()
{
    View::selectIconView().show();
    View::selectIconView().setData(settings_.iconList);
}

void GuildGuildOptionPanel::confirm()
{
    GuildCGMessage::CG_GUILD_SETTING(selectIcon_, settings_.gtype, settings_.reqLvl);
    close();
}
