/*
 * Keeps the lines, unread marks, partner and free sends, and shows them while the box is open.
 * receviceMsg() stores a line whether or not the box is active, then either redraws the current
 * channel or marks the line's channel as unread. Choosing a tab leads to showChannel(), which sets
 * curChannel_ and draws everything that depends on it. channelList_ turns a tab's index into a
 * channel, so it must match the captions on the tab bar.
 */
#include "features/chat/TalkBoxView.h"

#include <algorithm>

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/chat/ChatController.h"
#include "features/chat/TalkBoxPanel.h"
#include "features/chat/TalkCharInfoPanel.h"
#include "features/player/HumanController.h"

DEFINE_SCREEN(talkBox, TalkBoxView)

namespace {

// The order here is the order of the tabs. The guild comes last, so world and private keep their
// places with or without one.
std::vector<int32_t> channelsOfPlayer()
{
    std::vector<int32_t> channels{ChatConst::CHANNEL_WORLD, ChatConst::CHANNEL_PRIVATE};
    if (!Controller::human().guildName().empty()) channels.push_back(ChatConst::CHANNEL_GUILD);
    return channels;
}

}  // namespace

Ref<BasePanel> TalkBoxView::makePanel()
{
    auto box = make<TalkBoxPanel>();
    box->onSend = {this, &TalkBoxView::sendMsg};
    box->baseMain_typeChoose->onClick = [this](TabBar& tabs) { showChannel(channelList_.at(size_t(tabs.selectedIndex()))); };
    return box;
}

// The tab is chosen here and not in opened(), which may come after a private talk has been asked for.
void TalkBoxView::request()
{
    Controller::chat().firstFreshCnt();
    updateChannel();
    panel().updateRemainCnt(freeSends_);
    panel().updateHint();
    open();
    hear(NotificationConst::CHAT_LOOK_PLAYERINFO, {this, &TalkBoxView::showCard});
    hear(NotificationConst::CHAT_PRIVATE_CLICKCOMPANY, {this, &TalkBoxView::choosePartner});
    // Takes the dot off the icon over the town. Channels not yet looked at keep their own dots on
    // the tabs.
    notify(NotificationConst::CHAT_HAVE_UNREAD_MESSAGE, false);
}

// The server tells it everything else unasked.
void TalkBoxView::refresh() { Controller::chat().firstFreshCnt(); }

void TalkBoxView::closing()
{
    if (card_) card_->close();
    panel().baseMain_inputText->clearFocus();
}

void TalkBoxView::clear()
{
    channels_.clear();
    toTarget_.reset();
    freeSends_.reset();
}

void TalkBoxView::chatPrivateSponsor(const ChatMsgData& toTarget)
{
    // The base's show() is called by name, because show() of this class toggles.
    PanelView::show();
    if (!isActive()) return;
    // The partner is set before the tab is switched: showChannel() draws it, and leaves it alone
    // only for the private channel.
    toTarget_ = toTarget;
    switchChannelTab(ChatConst::CHANNEL_PRIVATE);
}

void TalkBoxView::receviceMsg(ChatMsgData line)
{
    const int32_t number = line.channel;
    // A line of an unknown channel is dropped here, before channels_[number] could make an entry
    // for it.
    if (!ChatConst::isChannel(number)) return;
    // Asked before the line is moved into the list, after which its id could no longer be relied
    // on.
    const bool isOwn = ChatController::isOwn(line);
    Channel& channel = channels_[number];
    channel.lines.push_front(Value::of(std::move(line)));
    // The newest is in front, so the 51st line pushes out the oldest at the back.
    if (channel.lines.size() > ChatConst::MAX_LINES) channel.lines.pop_back();

    if (isActive() && number == curChannel_) {
        showLines(1);
        if (isOwn) panel().baseMain_talkList->updateListPositionByPosition(0);  // who speaks sees what he has said
        return;
    }
    // Without a guild there is no guild tab to clear the mark, so a guild line is kept but not
    // marked.
    if (std::ranges::count(channelsOfPlayer(), number) > 0) channel.isUnread = true;
    if (isActive())
        showDots();
    else
        notify(NotificationConst::CHAT_HAVE_UNREAD_MESSAGE, true);
}

void TalkBoxView::gc_chat_panel(int32_t remianCnt)
{
    // Kept even while the box is closed; request() shows it at the next opening.
    freeSends_ = remianCnt;
    if (isActive()) panel().updateRemainCnt(freeSends_);
}

void TalkBoxView::updateChannel()
{
    // Built anew at each opening, since the player may have joined or left a guild in between.
    channelList_ = channelsOfPlayer();
    std::vector<std::string> captions;
    for (int32_t channel : channelList_) captions.push_back(ChatConst::CHANNEL_LANG[channel]);
    panel().baseMain_typeChoose->texts(std::move(captions));
    switchChannelTab(ChatConst::CHANNEL_WORLD);
}

void TalkBoxView::switchChannelTab(int32_t channel)
{
    // Channel numbers aren't tab indexes: private is channel 3 but stands at index 1. The channel
    // must be in the list, or the index would be one past the last tab; world and private are
    // always there.
    panel().baseMain_typeChoose->selectedIndex(int(std::ranges::find(channelList_, channel) - channelList_.begin()));
}

void TalkBoxView::showChannel(int32_t channel)
{
    curChannel_ = channel;
    // The mark is cleared before showDots() reads it, so the tab just opened loses its dot.
    channels_[channel].isUnread = false;
    if (channel != ChatConst::CHANNEL_PRIVATE) toTarget_.reset();
    showPartner();
    showDots();
    showLines();
    panel().baseMain_talkList->updateListPositionByPosition(0);
}

void TalkBoxView::showLines(int added)
{
    const std::deque<Value>& lines = channels_[curChannel_].lines;
    panel().updateContent(Value::list({lines.begin(), lines.end()}), added);
}

void TalkBoxView::showDots()
{
    std::vector<bool> unread;
    for (int32_t channel : channelList_) unread.push_back(channels_[channel].isUnread);
    panel().updateDots(unread);
}

void TalkBoxView::showPartner() { panel().updatePrivateView(curChannel_, toTarget_); }

void TalkBoxView::sendMsg(const std::string& line)
{
    // The hint's own words count as nothing typed.
    if (line.empty() || line == getLang("inputTalk"))
        Alert::showText(getLang("nullChat"));
    else
        Controller::chat().sendMsg(curChannel_, line, toTarget_ ? toTarget_->id : Long());
}

void TalkBoxView::choosePartner(const Notification& note)
{
    const ChatMsgData& line = note.args[0].as<ChatMsgData>();
    // A name tapped on one's own line is passed over, as nobody can be their own partner.
    if (ChatController::isOwn(line)) return;
    toTarget_ = line;
    showPartner();
}

void TalkBoxView::showCard(const Notification& note)
{
    // The card is made at the first need and used again, so its data and callback are set afresh
    // before each showing.
    if (!card_) card_ = make<PanelScreen<TalkCharInfoPanel>>();
    auto& card = static_cast<TalkCharInfoPanel&>(*card_->content());
    card.setData(note.args[0].as<ChatMsgData>());
    card.onWhisper = {this, &TalkBoxView::chatPrivateSponsor};
    card_->show();
}
