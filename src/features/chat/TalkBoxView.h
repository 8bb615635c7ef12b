#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// The chat box. Not written yet.
class TalkBoxView : public IView {
public:
    void show() override { Log::info("TalkBoxView opens"); }
    void close() override {}
    void chatPrivateSponsor(const Value& /*toTarget*/) { Log::info("TalkBoxView opens for a private talk"); }
};
