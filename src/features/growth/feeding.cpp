/*
 * Reckons what fed experience brings: ExpForecast climbs the level table, while Feeding counts the
 * pieces taken from one stack until send() reports them together.
 */
#include "features/growth/feeding.h"

#include "core/mvc/registry.h"
#include "features/bag/ItemController.h"
#include "features/secr/SecrController.h"

ExpForecast ExpForecast::of(const Value& secretary)
{
    using namespace SecrConst;
    Controller::secr().setIsOutSecrMaxLevel(secretary[LEVEL].integer());
    return {secretary[LEVEL].integer(), secretary[EXP].integer(), secretary[LEVEL_NEED_EXP].integer()};
}

void ExpForecast::gain(int32_t more)
{
    SecrController& store = Controller::secr();
    store.setIsOutSecrMaxLevel(level);
    // Summed in 64 bits, so a huge gain stops at INT32_MAX instead of overflowing.
    exp = int32_t(std::clamp<int64_t>(int64_t(exp) + more, 0, INT32_MAX));
    // With 80 in hand, a gain of 50 and a need of 100, she rises one level and keeps 30.
    for (; (needExp = store.getSecrLevelUpNeedExpByLevel(level)) > 0 && exp >= needExp && level < INT32_MAX; ++level)
        exp -= needExp;
    // The flag still speaks of the level before the gain; only the next line renews it.
    if (store.isOutSecrMaxLevel()) exp = 0;
    store.setIsOutSecrMaxLevel(level);
}

Feeding::Feeding(const Value& stack, Long secretary) : secretary_(secretary)
{
    const auto* item = stack.is<ItemInfoData>();
    if (!item) return;
    uuid_ = item->uuid;
    expOfOne_ = item->useGetNum;
}

bool Feeding::takeOne()
{
    if (!Controller::item().takeOne(uuid_)) return false;
    ++used_;
    return true;
}

void Feeding::send() const { Controller::item().useTaken(uuid_, used_, secretary_); }
