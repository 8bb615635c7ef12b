// A story file, played with the sample art and tapped to its end; the bytes also say how long each tap waits.
// Give the fuzzer -dict=fuzz/story.dict, and where the search for leaks trips over the graphics driver,
// ASAN_OPTIONS=intercept_tls_get_addr=0 LSAN_OPTIONS=suppressions=tests/leaks.txt.
#include <cstdio>
#include <cstdlib>
#include <random>

#include "core/mvc/registry.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/system/Window.h"
#include "features/story/StoryController.h"

namespace {

constexpr double pausesMs[] = {0, 33, 33, 33, 100, 400, 6000};
constexpr const char* oddNumbers[] = {"",       "0",      "-1",         "2",           "0.01",  "900",
                                      "99999",  "-99999", "1e9",        "1e30",        "-1e30", "1e308",
                                      "-1e308", "1e-320", "2147483647", "-2147483648", "NaN",   "Infinity"};

[[noreturn]] void fail(const std::string& what, const std::string& detail = "")
{
    std::fprintf(stderr, "%s %s\n", what.c_str(), detail.c_str());
    std::abort();
}

struct Theatre {
    Theatre()
    {
        loadContent(paths::content());
        engine::setErrorHandler(fail);
    }

    void frame(double ms)
    {
        clock.advance(ms);
        engine::Loop::instance().step(ms / 1000);
    }

    engine::Window window{{"story", 640, 1136, true}};
    engine::Clock::Manual clock;
    Ref<StoryController> story = make<StoryController>(make<StoryStage>());
};

Theatre& openTheatre()
{
    unsetenv("GALLIUM_NOOP");  // without pixels the driver keeps every texture that was drawn
    return *new Theatre;
}

bool isCovered() { return View::screen().guide->childCount() > 0; }

void tap()
{
    for (auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) engine::Stage::instance().touch(phase, {320, 500});
}

}  // namespace

extern "C" [[gnu::weak]] size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t limit);  // a replay has none

// Changed bytes seldom make another number and mostly break the XML, so every other change swaps a whole number.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t limit, unsigned seed)
{
    std::mt19937 random(seed);
    std::string text(engine::asText({data, size}));
    const size_t digit = text.find_first_of("0123456789", random() % (size + 1));
    if (random() % 2 || digit == text.npos) return LLVMFuzzerMutate(data, size, limit);
    const char* ofNumbers = "0123456789.-e";
    const size_t start = text.find_last_not_of(ofNumbers, digit) + 1;
    text.replace(start, text.find_first_not_of(ofNumbers, digit) - start, oddNumbers[random() % std::size(oddNumbers)]);
    return text.copy(reinterpret_cast<char*>(data), limit);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Theatre& theatre = openTheatre();
    const Xml file = Xml::parse(engine::asText({data, size}));
    if (!file) return 0;

    int ends = 0;
    theatre.story->play(file, [&] { ++ends; });
    while (!isCovered() && ends == 0) theatre.frame(33);  // its art loads; the fuzzer's timeout minds this
    const size_t actions = StoryData::decode(file).actions.size();
    for (size_t i = 0; i < actions && ends == 0; ++i) {
        const uint8_t pace = data[size - 1 - i];
        for (int frame = 0; frame < pace % 4; ++frame) theatre.frame(pausesMs[(pace + frame) % std::size(pausesMs)]);
        tap();
    }
    if (ends != 1 || isCovered()) fail("A tap for each action has not ended the story.");
    // In fewer frames the next story's first tap would count as this one's second.
    for (int i = 0; i < 3; ++i) theatre.frame(2000);
    if (ends != 1 || isCovered()) fail("The story has come back.");
    return 0;
}
