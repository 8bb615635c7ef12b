#include "features/battle/CutInUI.h"

#include "core/res/URLConst.h"
#include "core/res/textures.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/timeline/TimerLineManager.h"
#include "engine/display/shapes.h"
#include "features/battle/SkillCutInConst.h"

namespace {
constexpr double ledge = 760;  // where the cards end on the design screen, and the backdrop has a ledge for them
}

void CutInUI::init()
{
    name("cutIn");
    touchable(false);
    visible(false);
    engine::Image* bg = add(make<engine::Image>(Resource::getTexture("bg", Global::WIN_WIDTH, Global::WIN_HEIGHT, 0)));
    bg->width(Global::WIN_WIDTH);
    bg->alpha(0.8);
    add(contentUI_ = make<engine::Container>());
    contentUI_->place((Global::WIN_WIDTH - Global::FULL_WIDTH) / 2.0, (Global::WIN_HEIGHT - Global::FULL_HEIGHT) / 2.0);

    // In a tall window the backdrop grows about its ledge.
    const double line = contentUI_->y() + ledge, stretch = (Global::WIN_HEIGHT - line) / (Global::FULL_HEIGHT - ledge);
    bg->height(Global::FULL_HEIGHT * stretch);
    bg->y(line - ledge * stretch);
}

void CutInUI::play(const std::string& roleRes, const std::string& cutin, bool isMirror)
{
    removeClips();
    visible(true);
    SoundManager::playAudio(URLConst::SOUND_BATTLE_CUTIN);
    const auto& timelines = SkillCutInConst::cutinDict();
    if (const auto timeline = timelines.find(cutin); timeline != timelines.end())
        clips_ = TimerLineManager::addMCXml(timeline->second, contentUI_.get(), roleRes, isMirror);
}

void CutInUI::end()
{
    removeClips();
    visible(false);
}

void CutInUI::destroy()
{
    removeClips();
    Container::destroy();
}

// Clips count frames, not time: on a slow device one would reach into the next cut-in.
void CutInUI::removeClips()
{
    for (int clip : std::exchange(clips_, {})) TimerLineManager::removeMC(clip);
}
