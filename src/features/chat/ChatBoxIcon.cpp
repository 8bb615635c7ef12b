#include "features/chat/ChatBoxIcon.h"

#include "core/mvc/registry.h"
#include "layouts/group_talkbutton.h"

void ChatBoxIcon::init()
{
    Group::init();
    styleName("group_talkbutton");
    const auto parts = make<GroupTalkbuttonBaseProxy>(Ref<Group>(this));
    parts->dotR->visible(false);
    parts->btnTalk->onClick = [] { View::Any::talkBox().show(); };
}
