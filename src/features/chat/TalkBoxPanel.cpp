/*
 * Draws the talk box and its rows, and holds no chat state of its own. TalkBoxView pushes lines,
 * counts, partner and dots into the panel, and gets typed text back through onSend. Taps on a row
 * go out as notifications that carry the row's data.
 */
#include "features/chat/TalkBoxPanel.h"

#include "core/mvc/Core.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"

void TalkBoxPanel::configUI()
{
    baseMain_talkList->setCellRender<TalkMsgRender>();
    baseMain_btnSend->onClick = {this, &TalkBoxPanel::btnSendClick};
    // The hint goes with the first touch: letters that are still being composed change no text.
    baseMain_inputText->onTouch().add([this] { baseMain_inputHint->visible(false); });
    baseMain_inputText->onChange = [this] { baseMain_inputHint->visible(false); };
    baseMain_inputText->text("");
}

void TalkBoxPanel::updateContent(const Value& lines, int added)
{
    baseMain_talkList->growAbove(lines, added);
    baseMain_empty->visible(lines.size() == 0);
}

void TalkBoxPanel::updateRemainCnt(std::optional<int32_t> count)
{
    // Without a count the label keeps the text it has, until the server has answered.
    if (count) baseMain_freeTalk->text(getLang("freetalktimes", {*count}));
}

void TalkBoxPanel::updatePrivateView(int32_t channel, const std::optional<ChatMsgData>& toTarget)
{
    baseMain_talkTarget->visible(channel == ChatConst::CHANNEL_PRIVATE);
    baseMain_talkTarget->text(toTarget ? "与" + toTarget->name + "聊天" : getLang("selecteTalkChar"));
}

void TalkBoxPanel::updateDots(const std::vector<bool>& unread)
{
    size_t tab = 0;
    // Tabs beyond the end of the list get no dot: with two tabs, the third dot is hidden.
    for (const Ref<SkinImage>& dot : {baseMain_dot1, baseMain_dot2, baseMain_dot3}) {
        dot->visible(tab < unread.size() && unread[tab]);
        ++tab;
    }
}

void TalkBoxPanel::btnSendClick()
{
    // The text is read before the input is emptied. The input is emptied even if the receiver then
    // refuses the line, and since that is done in code, the hint is brought back by hand.
    const std::string line = StringUtils::trim(baseMain_inputText->text());
    baseMain_inputText->text("");
    updateHint();
    onSend(line);
}

void TalkBoxPanel::updateHint() { baseMain_inputHint->visible(baseMain_inputText->text().empty()); }

void TalkMsgRender::configUI()
{
    faceProxy_ = make<SecretaryHeadProxy>(faceGroup);
    part("faceProxy", faceProxy_);
    // The row's data is read at the tap and not now, as no row has been filled yet.
    faceGroup->onTap([this] { notify(NotificationConst::CHAT_LOOK_PLAYERINFO, data()); });
    companyName->onTap([this] { notify(NotificationConst::CHAT_PRIVATE_CLICKCOMPANY, data()); });
}

void TalkMsgRender::fill(const Value& row)
{
    constexpr double margin = 12;
    const ChatMsgData& line = row.as<ChatMsgData>();
    faceProxy_->show(row, lookOf(line));
    companyLevel->text(getLang("tipsLevel", {line.level}));
    companyName->text(line.nameTitle);
    talkTime->text(StringUtils::milliSecondToString(line.sendTime.toNumber()));
    talkText->text(line.content);
    // The height is dropped to 0 before measuring, so that one set for an earlier row takes no
    // part.
    talkText->height(0);
    talkText->height(talkText->textBounds().height);

    // The divider goes below the lower of text and head. If the text ends at 70 and the head at
    // 90, it stands at 90 + 12 = 102.
    dividerLine->y(std::max(talkText->y() + talkText->height(), faceGroup->y() + faceGroup->height()) + margin);
    height(dividerLine->y() + dividerLine->height() + 2);
}
