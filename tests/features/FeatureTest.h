#pragma once
#include "core/mvc/registry.h"
#include "core/ui/controls/List.h"
#include "core/ui/panels/PanelView.h"
#include "devkit/driver/components.h"
#include "engine/base/mistakes.h"
#include "features/guide/TargetLookup.h"
#include "hearing.h"
#include "ui/UiTest.h"

// A message of the client as sent() tells it; several are joined by "+".
template <class... Fields> std::string message(MessageType id, const Fields&... fields)
{
    Writer body;
    WireWriter wire(body);
    wire(fields...);
    return messageName(id) + testing::PrintToString(body.bytes());
}

// A feature's screens without a server: the test says what one would (serverSays), and reads what the client sends.
// Components go by the paths that scripts use.
struct FeatureTest : UiTest {
    using enum MessageType;

    FeatureTest()
    {
        Data::standIn = [this](MessageType id, std::span<const uint8_t> body) {
            sent_ += messageName(id) + testing::PrintToString(Bytes(body.begin(), body.end()));
        };
    }
    ~FeatureTest() override
    {
        logOut();
        Data::standIn = nullptr;
    }

    std::string sent() { return std::exchange(sent_, ""); }  // since the last call
    void settle() { frames(30); }                            // until transitions have ended
    void logOut()
    {
        PanelView::closeAll();
        Core::clear();
        settle();
    }

    static bool shows(const std::string& path) { return findOnScreen(path) != nullptr; }
    static std::string reads(const std::string& path) { return shows(path) ? textOf(*findOnScreen(path)) : "(hidden)"; }
    void tap(const std::string& path)
    {
        ASSERT_TRUE(shows(path)) << path;
        finger({middleOf(findOnScreen(path)->boundsIn(&engine::Stage::instance()))});
        settle();
    }

    // Whether a step of the tutorial with that target leads to what scripts call `place`. No name may be passed over.
    bool leads(const std::string& target, const std::string& place)
    {
        engine::onMistake = [](const std::string& mistake) { ADD_FAILURE() << mistake; };
        const engine::Finally done([] { engine::onMistake = nullptr; });
        const engine::DisplayObject* found = nullptr;
        bool isOver = false;
        const auto lookup = make<TargetLookup>(TutorData{.target = target});
        lookup->onFound = [&](engine::DisplayObject& object) {
            found = &object;
            isOver = true;
        };
        lookup->onFailed = [&](const std::string&) { isOver = true; };
        lookup->start();
        for (int frame = 0; frame < 400 && !isOver; ++frame) frames(1);
        return found && found == findOnScreen(place);
    }

private:
    std::string sent_;
};
