#pragma once
#include "core/names.h"
#include "engine/base/Timer.h"
#include "engine/display/Container.h"
#include "engine/text/TextField.h"
#include "features/fight/targeting.h"

// The curtain behind which a wave is prepared: whatever the wave will show is loaded before it leaves. What cannot be
// loaded holds nothing up. Destroyed, it tells nobody anything more.
class BattleMapFade : public engine::Container {
public:
    void init() override;
    void destroy() override;

    // In this order.
    std::function<Fighters()> onCovered;  // the map is there; answers who takes part
    Callback<void()> onLoaded;
    Callback<void()> onGone;

    void play(const std::string& map, bool isCenter);  // covers the window at once, or comes in from the right

private:
    void loadMap(const std::string& map);
    void loadSkeletons();
    void decodeCards();
    void leave();

    Ref<engine::TextField> tip_;
    engine::Timer hold_;
    std::vector<std::string> cards_;
    std::vector<std::string> decoded_;  // card art, kept ready for cut-ins
};
