/*
 * Covers the screen between waves and runs a chain of loads in which each step starts the next:
 * play, a short hold, loadMap, loadSkeletons, the cards, then leave. onCovered must be set before
 * play, because its fighters decide what is loaded. cards_ is rebuilt for each wave, while
 * decoded_ grows until destroy gives those textures back.
 */
#include "features/battle/BattleMapFade.h"

#include <set>

#include "core/figure/CardManager.h"
#include "core/figure/SkeletonManager.h"
#include "core/load/LoadManager.h"
#include "core/res/DecodeUtil.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/sys/Global.h"
#include "engine/base/random.h"
#include "engine/display/Tween.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"
#include "features/fight/Fighter.h"
#include "features/platform/MemoryModeManager.h"

namespace {
constexpr double curtainWidth = 1336, curtainSlide = 0.5;
}

void BattleMapFade::init()
{
    name("curtain");
    touchable(false);
    visible(false);
    engine::Image* cloth = add(make<engine::Image>(Resource::getTexture("", curtainWidth, Global::WIN_HEIGHT, 0)));
    const auto dress = [cloth](const Ref<engine::Texture>& picture) {
        cloth->texture(picture->region({0, 0, curtainWidth, 800}));
    };
    Resource::getUriTexture(URLConst::getMapPath("Map_fade"), {cloth, dress});
    const engine::TextStyle style{.size = 25, .color = 0xFFFFFF, .align = "center", .valign = "center"};
    add(tip_ = make<engine::TextField>(600, 60, "", style));
    tip_->place((curtainWidth - 600) / 2, (Global::WIN_HEIGHT - 60) / 2);
}

void BattleMapFade::destroy()
{
    for (const std::string& layer : std::exchange(decoded_, {})) Resource::removeTexture(layer);
    Container::destroy();
}

void BattleMapFade::play(const std::string& map, bool isCenter)
{
    // With 5 tips and a draw of 0.7, floor(3.5) picks tip 3; numbering starts at 0. Without a
    // count the earlier text stays.
    if (const int32_t tips = toInt(toNumber(Resource::Const.child("battle_tips_cnt").text())); tips > 0)
        tip_->text(getLang("load_tip_" + toText(std::floor(engine::randomReal() * tips))));
    visible(true);
    // Negative when the window is narrower than the curtain: at 1136 it is -100, so 100 hang over
    // on either side.
    const double center = (Global::WIN_WIDTH - curtainWidth) / 2;
    const Callback<void()> hold(this, [this, map] { hold_.once(500, {this, [this, map] { loadMap(map); }}); });
    x(isCenter ? center : Global::WIN_WIDTH);
    if (isCenter) return hold();
    engine::Tween::run(this, curtainSlide, {{"x", center}}, {.end = hold});
}

void BattleMapFade::loadMap(const std::string& map)
{
    // With no map named, or one that is already loaded, the chain goes straight on.
    if (map.empty() || Resource::existAtf(map)) return loadSkeletons();
    const auto keep = [this, map](FileItem& file) {
        const auto texture = DecodeUtil::decodeAtf(file.bytes);
        if (!texture) return file.refuse("no texture");
        Resource::assetManager().add(map, texture);
        loadSkeletons();
    };
    // Failure leads to the same next step as success, so a missing map does not keep the curtain
    // closed.
    LoadManager::Instance().loadFile(URLConst::getBattleMap(map), {this, keep}, {}, {this, &BattleMapFade::loadSkeletons});
}

void BattleMapFade::loadSkeletons()
{
    std::set<std::string> skeletons;
    // Whatever follows a '|' is not part of the resource name: "fire|2" needs "fire". A name
    // without one is kept whole, since substr then runs to the end. The set drops duplicates among
    // fighters who share effects.
    const auto need = [&](const std::string& animation) { skeletons.insert(animation.substr(0, animation.find('|'))); };
    cards_.clear();
    for (const Fighter* fighter : onCovered()) {
        const std::string& res = fighter->data.res;
        need(res);
        // Card art is gathered only when cut-ins are played and the fighter has a card layout.
        if (MemoryModeManager::PLAYCUTIN() && Resource::CARDXML.child(res.c_str())) cards_.push_back(res);
        for (const SkillData& skill : fighter->data.skills) {
            for (const auto* effect :
                 {&skill.bulletEffect, &skill.hitEffect, &skill.castEffect, &skill.shootEffect, &skill.hurtEffect})
                need(*effect);
            for (const BuffData& buff : skill.buffs) need(buff.effect);
        }
    }
    // The cards start after the skeletons are done, and the curtain leaves after the cards.
    SkeletonManager::loadRes({skeletons.begin(), skeletons.end()},
                             {this, [this] {
                                  CardManager::loadCards(cards_, false, {this, &BattleMapFade::leave});
                              }});
}

// A card's layers wait in their pool as files, and would be decoded in the middle of the fight.
void BattleMapFade::decodeCards()
{
    for (const std::string& card : cards_) {
        for (const Xml& layout : Resource::CARDXML.child(card.c_str()).child("x1").children("layout")) {
            const std::string layer = card + "_card_s_" + layout["id"];
            // A layer that is already registered is passed over and not noted in decoded_, so
            // destroy removes just the layers that were added here.
            if (Resource::assetManager().texture(layer)) continue;
            const auto texture = Resource::getAtfTexture(layer);
            if (!texture) continue;
            texture->prepare();
            Resource::assetManager().add(decoded_.emplace_back(layer), texture);
        }
    }
}

void BattleMapFade::leave()
{
    // Done while the curtain still covers the window, so the decoding delay falls before onLoaded
    // and not into the fight.
    decodeCards();
    onLoaded();
    const auto gone = [this] {
        visible(false);
        onGone();
    };
    // Its own width to the left puts the curtain fully outside; onGone follows when the slide
    // ends.
    engine::Tween::run(this, curtainSlide, {{"x", -curtainWidth}}, {.end = {this, gone}});
}
