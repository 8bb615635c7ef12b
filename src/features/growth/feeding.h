#pragma once
#include "core/names.h"
#include "core/utils/StringUtils.h"

// What the two dialogs that feed experience by a hold (widgets/Gesture.h) have in common.

// Where a secretary will stand, by the level table of the login. It keeps the store's isOutSecrMaxLevel() up to date.
struct ExpForecast {
    int32_t level = 0, exp = 0, needExp = 0;

    static ExpForecast of(const Value& secretary);
    void gain(int32_t more);  // one who was at the company's cap before it keeps none
    double fraction() const { return double(exp) / needExp; }
    std::string text() const { return StringUtils::outOf(exp, needExp); }
};

// The pieces that one press takes from a stack: that of the moment of the press, wherever its row has gone meanwhile.
//
//     hold->onPress = [this] { feeding_ = {stack, secretaryId}; };
//     hold->onRepeat = [this] { if (feeding_.takeOne()) forecast_.gain(feeding_.expOfOne()); else hold_->endHold(); };
//     hold->onHoldEnd = [this] { feeding_.send(); };
class Feeding {
public:
    Feeding() = default;
    Feeding(const Value& stack, Long secretary);

    bool takeOne();  // false when none is left
    void send() const;

    const std::string& uuid() const { return uuid_; }
    int32_t used() const { return used_; }
    int32_t expOfOne() const { return expOfOne_; }

private:
    std::string uuid_;
    Long secretary_;
    int32_t used_ = 0, expOfOne_ = 0;
};
