/*
 * Sorts property maps by a named order; an unknown name leaves the list as it is.
 */
#include "core/utils/ArrayUtils.h"

#include "core/SecrConst.h"

void ArrayUtils::sort(std::string_view order, std::vector<Value>& secretaries)
{
    using namespace SecrConst;
    if (order == "ownFrags") sortBy(secretaries, descending(OWN_FRAGS));
    // TMPID decides between equals here, whereas BUZHEN_BATTLE_POWER leaves them in the order they
    // had.
    if (order == "battlePower") sortBy(secretaries, descending(BATTLE_POWER), descending(TMPID));
    if (order == "BUZHEN_BATTLE_POWER") sortBy(secretaries, descending(BATTLE_POWER));
    if (order == "BUZHEN_BATTLE_TYPE") sortBy(secretaries, ascending(SECRTYPE));
    if (order == "BUZHEN_BATTLE") sortBy(secretaries, ascending(SECRTYPE), descending(BATTLE_POWER));
}
