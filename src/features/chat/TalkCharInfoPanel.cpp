/*
 * Shows who said a line and offers a private talk or a block. setData() keeps a copy, which the
 * buttons use later, and for the player's own line swaps both buttons for a mark.
 */
#include "features/chat/TalkCharInfoPanel.h"

#include "core/res/lang.h"
#include "features/chat/ChatController.h"
#include "features/chat/ChatMessage.h"
#include "widgets/heads.h"

void TalkCharInfoPanel::configUI()
{
    panelType(PanelType::prompt);
    mainGroup_btnWhisper->onClick = [this] {
        onWhisper(data_);
        close();
    };
    // The id is still at hand after the close, as data_ belongs to the panel.
    mainGroup_btnNo->onClick = [this] {
        close();
        ChatCGMessage::CG_CHAT_BLACK(data_.id);
    };
}

void TalkCharInfoPanel::setData(const ChatMsgData& line)
{
    data_ = line;
    make<SecretaryHeadProxy>(mainGroup_faceGroup)->setData(line);
    mainGroup_memberLv->text(getLang("tipsLevel", {line.level}));
    mainGroup_memberName->text(line.name);
    mainGroup_comeGuild->text(getLang("comeGuild", {line.guild.empty() ? getLang("lang_62") : line.guild}));

    const bool isOwn = ChatController::isOwn(line);
    mainGroup_btnWhisper->visible(!isOwn);
    mainGroup_btnNo->visible(!isOwn);
    mainGroup_own->visible(isOwn);
}
