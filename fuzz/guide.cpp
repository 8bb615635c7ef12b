// A tutorial file. If its root is <play>, which is far slower, its first guides are also played in an empty town, with a
// finger on the home button. After the logout nothing of the tutorial may be left in front of the game.
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/Resource.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "features/guide/GuideData.h"
#include "features/guide/GuideManager.h"
#include "features/platform/Analytics.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    [[maybe_unused]] static const bool isReady = [] {
        engine::setErrorHandler([](const std::string&, const std::string&) { std::abort(); });
        loadContent(paths::content());
        Analytics::choose();  // or it would keep every report
        Data::standIn = [](MessageType, std::span<const uint8_t>) {};
        engine::Stage::instance().resize(640, 1136);
        return true;
    }();
    static engine::Clock::Manual clock;

    Resource::guide = Xml::parse(engine::asText({data, size}));
    const std::vector<GuideData> guides = decodeGuide(Resource::guide);
    for (const GuideData& guide : guides)
        for (const TutorData& step : guide.tutors)
            if (step.function().first.size() > step.targetText().size()) std::abort();
    if (Resource::guide.name() != "play") return 0;
    View::Any::mainScene().show();
    GuideManager::init("");
    for (const GuideData& guide : std::span(guides).first(std::min<size_t>(guides.size(), 3))) {
        GuideManager::readyGuide(guide.id);
        for (int turn = 0; turn < 4; ++turn) {
            GuideManager::checkBattleGuide(
                GuideManager::SUPERSKILL, [] {}, turn);
            clock.advance(600);
            engine::Loop::instance().step(0.6);
            for (auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended})
                engine::Stage::instance().touch(phase, {60, 1060});
        }
    }
    PanelView::closeAll();
    Core::clear();
    if (View::screen().guide->childCount() > 0 || GuideManager::isExistGuide()) std::abort();
    return 0;
}
