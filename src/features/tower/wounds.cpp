/*
 * Shows or hides a head's two bars and fills them from the party that TowerController keeps.
 */
#include "features/tower/wounds.h"

#include "core/mvc/registry.h"
#include "features/tower/TowerController.h"
#include "model/SecrConst.h"
#include "widgets/heads.h"

void showTowerBars(SecretaryHeadProxy& head, bool isTower)
{
    head.isShowFaceHPbar(isTower);
    head.isShowFaceEnergybar(isTower);
    if (!isTower) return;
    const auto* state = Controller::tower().getSecrInfoDataByid(head.data()[SecrConst::ID].id());
    // Without a record both numbers are 1, and 1 of 1 is a full bar: she counts as unhurt.
    head.setFaceHPbarNum(state ? state->hpCur : 1, state ? state->hpMax : 1);
    head.setFaceEnergybarNum(state ? state->spCur : 1, state ? state->spMax : 1);
}
