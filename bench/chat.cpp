#include <malloc.h>

#include "PlainQuads.h"
#include "core/mvc/registry.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "engine/system/device.h"
#include "features/chat/ChatController.h"
#include "features/chat/TalkBoxView.h"

// One more line into an open chat box, drawn: after 5,000 lines, and in a new box with 50; and the resident memory after 5,000
// lines beside that after 500.

namespace {

constexpr int timedLines = 200;  // few, so that the new box stays new

void hearLines(int count)
{
    static int number = 0;
    for (; count > 0; --count, ++number) {
        ChatMsgData line(
            {.uuid = Long(uint64_t(number + 1)), .icon = "lan", .border = "border_1", .level = 20, .name = "蓝鲸航运"});
        line.channel = ChatConst::CHANNEL_WORLD;
        line.content = std::to_string(number);
        for (int sentence = 0; sentence <= number % 3; ++sentence) line.content += "带上温远，后排就稳了。";
        Controller::chat().gc_chat_message(std::move(line));
        drawFrame();
    }
}

void openBox()
{
    benchWindow();
    [[maybe_unused]] static const bool once = (loadContent(paths::content()), true);
    View::talkBox().show();
}

void timeLinesAndClose(benchmark::State& state)
{
    mustHold(View::talkBox().isOpen(), "the chat box opens");
    for (auto _ : state) hearLines(1);
    View::talkBox().destroy();
    View::talkBox().clear();
}

double residentMemory()
{
    malloc_trim(0);  // or what other figures have freed would hide a growth
    return engine::device::usedMemory();
}

void chatFloor(benchmark::State& state)
{
    openBox();
    hearLines(50);
    timeLinesAndClose(state);
}
BENCHMARK(chatFloor)->Name("chat/floor")->Iterations(timedLines)->Unit(benchmark::kMicrosecond);

void chatClient(benchmark::State& state)
{
    openBox();
    hearLines(500);
    const double early = residentMemory();
    hearLines(4500);
    state.counters["memory of 5000 lines to 500"] = residentMemory() / early;
    timeLinesAndClose(state);
}
BENCHMARK(chatClient)->Name("chat/client")->Iterations(timedLines)->Unit(benchmark::kMicrosecond);

}  // namespace
