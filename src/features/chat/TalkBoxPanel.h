#pragma once
#include <optional>

#include "features/chat/ChatMsgData.h"
#include "layouts/talk_box.h"
#include "widgets/heads.h"

class TalkBoxPanel : public DialogPanel<TalkBoxBasePanel> {
public:
    Callback<void(const std::string& line)> onSend;  // trimmed, and maybe empty

    void updateContent(const Value& lines, int added);  // so many have come since the last time
    void updateRemainCnt(std::optional<int32_t> count);
    void updatePrivateView(int32_t channel, const std::optional<ChatMsgData>& toTarget);
    void updateDots(const std::vector<bool>& unread);  // by tab
    void updateHint();                                 // it shows while the input is empty

private:
    void configUI() override;
    void btnSendClick();
};

// One line, as high as its words need. Its head opens the player's card; its name chooses the private partner.
class TalkMsgRender : public BcTalkInfoBaseCell {
    void configUI() override;
    void fill(const Value& row) override;

    Ref<SecretaryHeadProxy> faceProxy_;
};
