#include "bench.h"
#include "devkit/server/sampleBattle.h"
#include "features/fight/arena.h"

// A full arena battle, against writing its record as JSON and compressing it. The battle pays for
// most of the writing too, since it takes its events down as they happen.
namespace {

Battle makeBattle()
{
    BattleSettings settings;
    settings.seed = 7;
    BattleData data = getBattleData(sampleBattle(), settings.type, [](Long id) { return int32_t(id.low()) - 1; }, {});
    return Battle(std::move(data.myRoles), std::move(data.waves), settings);
}

void client(benchmark::State& state)
{
    for (auto _ : state) {
        Battle battle = makeBattle();
        battle.run();
        mustHold(battle.victoryCampPart >= 0, "the battle ends");
    }
}
BENCHMARK(client)->Name("battle/client")->Unit(benchmark::kMicrosecond);

void floor(benchmark::State& state)
{
    Battle battle = makeBattle();
    battle.run();
    for (auto _ : state)
        benchmark::DoNotOptimize(engine::deflate(engine::asBytes(battle.events().text(battle.events().size())), 9));
}
BENCHMARK(floor)->Name("battle/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
