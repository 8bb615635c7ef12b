#pragma once
#include <deque>

#include "core/names.h"
#include "engine/base/Timer.h"
#include "engine/display/Container.h"

// The numbers and words that rise from one fighter, which is where this stands: at most a new one every 100 ms.
class BattlePopTxt : public engine::Container {
public:
    double ceiling = 0;  // on the stage: nothing rises above it

    void popHP(double value, bool isCrit);
    void popMP(double value);
    void popTxt(const std::string& text, const std::string& font);
    void popDropMoney(int32_t moneyCnt);  // at once

private:
    struct Entry {
        std::string text, font;
        double rise;
        bool isCrit = false;
    };
    void queue(Entry entry);
    void pop();
    double inSight(double width) const;
    double lackOfRoom(double height) const;
    double belowTheLast(double top, double width, double height);

    std::deque<Entry> popList_;
    engine::Timer pause_, lingering_;
    double lastBottom_ = 0, lastWidth_ = 0, aside_ = 0;
};
