/*
 * Runs the lobby with its three tabs: the list of guilds, founding and search. refresh() asks the
 * server, and the controller hands an answer with guilds to setGuildListData(), which opens the
 * list or brings an already open tab up to date. Taps go through chooseTab(), which also requests
 * what the founding tab needs, while answers use showTab() directly, so that they don't ask for
 * the same again. The name fields are switched apart from their groups, since pickIcon() and
 * closing() hide them alone.
 */
#include "features/guild/GuildView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "engine/base/numbers.h"
#include "features/company/SelectIconView.h"
#include "features/guild/GuildMessage.h"
#include "widgets/pictures.h"
#include "widgets/tabs.h"

DEFINE_SCREEN(guildView, GuildView)

namespace {

class BcGuildlistCell : public BcGuildlistBaseCell {
    void configUI() override
    {
        btnApply->onClick = [this] { GuildCGMessage::CG_GUILD_JOIN(data().as<GuildInfoData>().fgid); };
    }
    void fill(const Value& row) override
    {
        const auto& guild = row.as<GuildInfoData>();
        showPicture(bcGuildIcon_guildImage, guild.icon);
        mailTitle->text(guild.name);
        peopleNum->text(getLang("guildPeopleNum", {guild.memberCnt}));
        joinLevel->text(getLang("joinLevel", {guild.reqCompanyLvl}));
    }
};

}  // namespace

// Who has founded or joined a guild meanwhile comes to its page. Else the list of guilds is the answer.
void GuildView::refresh() { GuildCGMessage::CG_GUILD_ENTER(); }

void GuildView::opened()
{
    hear(NotificationConst::NOTIFY_SELECT_ICON, {this, &GuildView::onUpdateIcon});
    hear(NotificationConst::NOTIFY_CLOSE_SELECT_ICON_PANEL, {this, &GuildView::onUpdateInputHandler});
}

void GuildView::closing()
{
    panel().createGroup_nameInput->visible(false);
    panel().searchGroup_nameInput->visible(false);
}

void GuildView::onUpdateIcon(const Notification& note)
{
    panel().updateGuildCreateIcon(note.args[0].text());
    View::selectIconView().close();
}

void GuildPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    joinGroup_guildList->setCellRender<BcGuildlistCell>();
    searchGroup_guildList->setCellRender<BcGuildlistCell>();
    btnApply->onClick = [this] { chooseTab(GUILD_LIST); };
    btnChange->onClick = [this] { chooseTab(GUILD_CREATE); };
    btnReplay->onClick = [this] { chooseTab(GUILD_SEARCH); };
    createGroup_btnGuildIcon->onClick = {this, &GuildPanel::pickIcon};
    createGroup_btnOk->onClick = [this] { GuildCGMessage::CG_GUILD_CREATE(createGroup_nameInput->text(), buildCreateIcon_); };
    searchGroup_btnSearch->onClick = [this] { search(engine::textToInt(searchGroup_nameInput->text())); };

    createGroup_nameInput->text("");
    searchGroup_nameInput->text("");
    // The tabs' contents start hidden and stay so until showTab() is called with one of them.
    showTab(NO_TAB);
}

void GuildPanel::setGuildListData(const std::vector<GuildInfoData>& guilds, bool keepsTab)
{
    joinGroup_guildList->dataProvider(guilds);
    joinGroup_empty->visible(guilds.empty());
    if (!keepsTab) return showTab(GUILD_LIST);
    // The list has just been filled, and a search tab that has sent nothing has nothing to repeat.
    // With 42 as the last id sought, the search tab sends CG_GUILD_FIND(42) again below.
    if (tapBarType == GUILD_LIST || (tapBarType == GUILD_SEARCH && !soughtId_)) return;
    if (tapBarType == GUILD_CREATE) return GuildCGMessage::CG_GUILD_CREATE_VIEW();
    search(*soughtId_);
}

void GuildPanel::setGuildCreateData(std::vector<std::string> iconList, int32_t diamond)
{
    showTab(GUILD_CREATE);
    iconList_ = std::move(iconList);
    // An icon already chosen survives a new answer; otherwise one is drawn at random. The empty
    // list is excluded because size() - 1 would wrap around; five icons give the bounds 0 and 4.
    if (buildCreateIcon_.empty() && !iconList_.empty())
        updateGuildCreateIcon(iconList_[size_t(StringUtils::randRange(0, double(iconList_.size() - 1)))]);
    createGroup_upgradePrice->text(std::to_string(diamond));
}

void GuildPanel::setGuildSearchData(const std::vector<GuildInfoData>& searchList)
{
    searchGroup_guildList->dataProvider(searchList);
    searchGroup_empty->visible(searchList.empty());
    searchGroup_empty_text->text(getLang("guild_notFound"));
}

void GuildPanel::updateGuildCreateIcon(const std::string& icon)
{
    buildCreateIcon_ = icon;
    showPicture(createGroup_guildIcon, icon);
}

void GuildPanel::chooseTab(Tab tab)
{
    // A tap on the current tab changes nothing and sends nothing.
    if (tab == tapBarType) return;
    showTab(tab);
    if (tab == GUILD_CREATE) GuildCGMessage::CG_GUILD_CREATE_VIEW();
}

void GuildPanel::search(int32_t fgid)
{
    // Kept so that setGuildListData() can repeat the search when the open lobby is refreshed.
    soughtId_ = fgid;
    GuildCGMessage::CG_GUILD_FIND(fgid);
}

void GuildPanel::showTab(Tab tab)
{
    tapBarType = tab;
    const auto show = [this](bool isCurrent, Button& button, Group& content) {
        content.visible(isCurrent);
        markTab(button, isCurrent);
        // With NO_TAB none of the three calls is the current one, so the title keeps its text.
        if (isCurrent) titileText->text(button.label());
    };
    show(tab == GUILD_LIST, *btnApply, *joinGroup);
    show(tab == GUILD_CREATE, *btnChange, *createGroup);
    show(tab == GUILD_SEARCH, *btnReplay, *searchGroup);
    createGroup_nameInput->visible(tab == GUILD_CREATE);
    searchGroup_nameInput->visible(tab == GUILD_SEARCH);
}

void GuildPanel::pickIcon()
{
    View::selectIconView().show();
    View::selectIconView().setData(iconList_);
    // The field comes back through onUpdateInputHandler(), on the notification that the icon
    // dialog has closed.
    createGroup_nameInput->visible(false);
}
