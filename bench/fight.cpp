/*
 * Times a staged battle in the client and sets it against a bare loop with the same amount of
 * work. EndlessFight puts the battle on the stage and moves it on by one frame at a time. For the
 * floor, partsOfAFrame plays that fight once more and has a Tally count bones and quads in the
 * display tree. fightFloor then poses and writes those averages through PlainQuads, so its load
 * follows the client's scene whenever that changes.
 */
#include <array>
#include <cmath>

#include "PlainQuads.h"
#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "devkit/server/features/battle.h"
#include "engine/base/Clock.h"
#include "engine/base/random.h"
#include "engine/display/Skeleton.h"
#include "engine/display/Stage.h"
#include "engine/gpu/Renderer.h"
#include "features/battle/BattleControler.h"
#include "features/battle/BattleView.h"

// A display frame of the twelve secretaries in a fight without end, with controls, projectiles and floating texts; and a
// loop that poses the bones of the skeletons in such a frame, and writes all of its quads. "shown" is a harder floor: it poses
// only a bone for each picture that shows, and effects hide most of theirs.

namespace {

using namespace engine;

constexpr int FRAMES = 9000;  // what the client is timed over, and what the floor counts its bones and quads in

// What a frame is made of.
struct Tally : Painter {
    double posed = 0, plain = 0;  // quads
    double bones = 0;

    void quad(const Texture&, const Rect&, const Rect&, uint32_t, float) override { count(1); }
    void patches(const Texture&, std::span<const Patch> all, Point, uint32_t) override { count(double(all.size())); }
    void fill(const Rect&, uint32_t, float) override { count(1); }
    void meshes(const Texture&, std::span<const Mesh> all) override
    {
        for (const Mesh& mesh : all) count(double(mesh.facets.size()));
    }
    // The flag is set anew for each child before it paints, so the child's quads go to posed if it
    // is a skeleton and to plain if not. Hidden and fully transparent children are left out, along
    // with what they would have painted. A skeleton adds its full number of bones, even where a
    // bone shows no picture.
    void draw(DisplayObject& child) override
    {
        if (!child.visible() || child.alpha() <= 0) return;
        const auto* skeleton = dynamic_cast<Skeleton*>(&child);
        isSkeleton = skeleton;
        if (skeleton) bones += double(skeleton->data()->boneCount());
        child.paint(*this);
    }
    void clip(const Rect&) override {}
    void clipOnStage(const Rect&) override {}
    const Matrix& matrix() const override { return identity; }
    double pixelScale() const override { return 1; }

    void count(double quads) { (isSkeleton ? posed : plain) += quads; }
    bool isSkeleton = false;
    Matrix identity;
};

class EndlessFight {
public:
    EndlessFight()
    {
        benchWindow();
        seedRandom(1);  // the floor is measured by the same fight
        Global::WIN_WIDTH = toInt(Stage::instance().stageWidth());
        [[maybe_unused]] static const bool once = (loadContent(paths::content()), true);
        Stage::instance().add(View::screen().rootLayout);
        const StageBattle battle = message();
        Controller::battle().gc_stage_battle(battle.secrs, battle.waves);
        // The fight has to play itself, as nobody gives orders here. The loop after this lets it
        // reach battle frame 200, so the opening is in neither the timing nor the tally.
        View::battle().battle->isAuto = true;
        while (View::battle().battle->curframes < 200) frame();
    }
    ~EndlessFight()
    {
        // The view outlives this object, so it is taken off the stage and the next fight can add
        // it again.
        View::screen().setCurrentBackGround(nullptr);
        View::screen().rootLayout->removeFromParent();
    }

    // Moves the fight on by one frame. Health is put back to nine tenths before each step, so
    // damage cannot add up from frame to frame until a side falls. The clock goes on by a
    // thirtieth of a second however long the drawing takes, so the pace of the fight does not
    // depend on the speed of the machine.
    void frame()
    {
        for (int32_t pos = 0; BattleConst::isGlobalPos(pos); ++pos)
            if (Fighter* fighter = View::battle().battle->getFighter(pos)) fighter->data.curHP = 0.9 * fighter->data.MAX_HP();
        clock_.advance(1000.0 / 30);
        drawFrame();
    }

private:
    static StageBattle message()
    {
        DevServer server{World(paths::world())};
        Encounter encounter{.waves = {Wave()}};
        encounter.waves[0].timeLimit = INT32_MAX;
        for (int32_t i = 0; i < 12; ++i) {
            // Odd numbers join the party and even ones the enemies, six on each side: i = 7 puts
            // person 8 at position 3 of the party.
            auto& side = i % 2 ? encounter.party : encounter.waves[0].enemies;
            side.push_back({server.catalogue.secretary(server.catalogue.person(i + 1), 20, 3, 3), i / 2});
        }
        StageBattle battle = server.feature<Battles>().message(encounter);
        for (auto* side : {&battle.secrs, &battle.waves[0].pets})
            for (PvePetInfoData& pet : *side)
                for (PveSkillInfoData& skill : pet.sis) skill.cutinplay.clear();  // it would stand still for them
        return battle;
    }

    Clock::Manual clock_{Clock::now()};
};

void fightClient(benchmark::State& state)
{
    EndlessFight fight;
    double drawCalls = 0;
    for (auto _ : state) {
        fight.frame();
        // drawFrame sets the counter to zero before it draws, so this adds the calls of one frame.
        // The library divides the sum by the iterations.
        drawCalls += Renderer::current()->drawCalls;
    }
    state.counters["drawCalls"] = {drawCalls, benchmark::Counter::kAvgIterations};
}
BENCHMARK(fightClient)->Name("fight/client")->Iterations(FRAMES)->Unit(benchmark::kMicrosecond);

// After each frame the Tally walks the display tree that was just drawn, counting without drawing.
// The sums over all frames become averages, cut to whole numbers. The fight is gone when this
// returns, and so before PlainQuads takes over the GL state.
std::array<int, 3> partsOfAFrame()
{
    EndlessFight fight;
    Tally tally;
    for (int i = 0; i < FRAMES; ++i) {
        fight.frame();
        tally.draw(*View::battle().content());
    }
    return {int(tally.posed / FRAMES), int(tally.plain / FRAMES), int(tally.bones / FRAMES)};
}

void fightFloor(benchmark::State& state, bool onlyShown)
{
    // Counting takes a whole fight, so it is done once and shared by both floors and their
    // repeated runs.
    static const auto [posed, plain, allBones] = partsOfAFrame();
    const int bones = onlyShown ? posed : allBones;
    PlainQuads quads(size_t(posed + plain));
    float time = 0;
    for (auto _ : state) {
        time = std::fmod(time + 1 / 30.0f, 2.0f);
        PlainQuads::Vertex* v = quads.vertices.data();
        PlainQuads::Affine bone{};
        for (int i = 0; i < bones; ++i) {
            // Every fourteenth bone starts a new chain from a root of its own, spread over the
            // window: bone 14 starts from x = 14, y = 28. The others build on the bone before
            // them.
            if (i % 14 == 0) bone = {1, 0, 0, 1, float(i % 700), float(i * 2 % 1100)};
            bone = bone.child(time * float(i % 5) * 0.1f, 5, 2);
            // The first bones write a quad each. The rest are posed without a picture, and
            // DoNotOptimize keeps the compiler from dropping that work.
            if (i < posed)
                v = bone.square(v);
            else
                benchmark::DoNotOptimize(bone.x);
        }
        for (int i = 0; i < plain; ++i) v = PlainQuads::Affine{1, 0, 0, 1, float(i % 700), float(i) + time}.square(v);
        quads.show();
    }
    state.counters["bones"] = bones;
    state.counters["posed"] = posed;
    state.counters["plain"] = plain;
}
BENCHMARK_CAPTURE(fightFloor, all, false)->Name("fight/floor")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(fightFloor, shown, true)->Name("fight/shown")->Unit(benchmark::kMicrosecond);

}  // namespace
