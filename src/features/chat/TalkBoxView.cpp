#include "features/chat/TalkBoxView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(talkBox, TalkBoxView)
