/*
 * Translates currency types into the player's properties, for reading and for writing. Both
 * diamond types read the same number.
 */
#include "features/player/currencies.h"

#include "core/mvc/registry.h"
#include "features/player/HumanController.h"

int32_t CurrencyConst::getCurrencyNumByCurrencyType(int32_t type)
{
    const HumanController& human = Controller::human();
    switch (type) {
    case PHY: return human.currentPhy();
    case COMPANY_EXP: return human.exp();
    case YUANBAO:
    case PRIZE_YUANBAO: return human.diamond();
    case COIN: return human.gold();
    case JJCB: return human.jjcb();
    case PTB: return human.ptb();
    case GHB: return human.ghb();
    default: return 0;
    }
}

// Other types are ignored. The setters write straight to the store, without the notification or
// role save that updateHumanData brings.
void CurrencyConst::setCurrencyNumByCurrencyType(int32_t type, int32_t count)
{
    HumanController& human = Controller::human();
    switch (type) {
    case JJCB: return human.jjcb(count);
    case PTB: return human.ptb(count);
    case GHB: return human.ghb(count);
    }
}
