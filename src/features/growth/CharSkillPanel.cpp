/*
 * Lists a secretary's skills and spends the company's skill points on them. A row checks the
 * points first, then the gold, before it asks the server for the upgrade. updateSkillDot() copies
 * the server's counter into the store, and isFullSkillPoint() works on that copy, granting a point
 * locally whenever the restore time has run out.
 */
#include "features/growth/CharSkillPanel.h"

#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/charge/VipCommonAlert.h"
#include "features/player/CommonController.h"
#include "features/secr/SecrMessage.h"
#include "model/CommonConst.h"

namespace {

void buySkillPoints() { VipCommonAlert::buyData(CommonConst::SKILL_DOT_BUY_RESULT); }

class BcSkillupCell : public UpgradeCell<BcSkillupBaseCell> {
    const SecrSkillInfoData& skill() const { return data().as<SecrSkillInfoData>(); }
    std::string tip() const override { return skill().tip; }
    void configUI() override { btnUpgrade->onClick = {this, &BcSkillupCell::upgrade}; }

    void fill(const Value&) override
    {
        using namespace SecrConst;
        const int32_t needed = skill().openNeedQuality;
        // A skill stays locked until her quality reaches openNeedQuality; a locked row hides its
        // price and names the needed rank instead of a level.
        const bool isOpen = needed <= Controller::secr().getCurSelectSecrData()[QUALITY].integer();
        showRow(skill(), 0, skill().upgradeNeedGold);
        upgradeIcon->visible(isOpen);
        upgradePrice->visible(isOpen);
        offerUpgrade(*btnUpgrade, isOpen && skill().level < skill().maxLevel);
        if (!isOpen) upgradeLevel->text(getLang("lang_6", {getQualityDesc(needed) + getFaceNameLevelByquality(needed)}));
    }

    void upgrade()
    {
        // Comes before pay(), so that without points the player is offered more of them and the
        // gold is not looked at.
        if (Controller::secr().skillDotRemain <= 0) return buySkillPoints();
        if (mark_.pay(skill().id, skill().upgradeNeedGold))
            SecrCGMessage::CG_SECR_SKILL_UP(Controller::secr().curSelectSecrId, skill().id);
    }
};

}  // namespace

void CharSkillPanel::configUI()
{
    equipmentList->setCellRender<BcSkillupCell>();
    btnBuy->onClick = buySkillPoints;
}

// Fullness is judged before the point is added. With 9 of 10 points and no time left, this call
// raises them to 10, restarts the time and still returns false; the next one returns true. The
// time itself is not counted down here.
bool CharSkillPanel::isFullSkillPoint()
{
    SecrController& store = Controller::secr();
    const bool isFull = store.skillDotRemain >= store.skillDotMax;
    if (!isFull && store.nextRestoreTime <= 0) {
        store.nextRestoreTime = store.restoreInterval();
        ++store.skillDotRemain;
    }
    skillPoint->text(getLang("SkillPoint", {store.skillDotRemain}) +
                     (isFull ? getLang("lang_16") : "(" + StringUtils::secondToString(store.nextRestoreTime) + ")"));
    btnBuy->visible(Resource::settings.OPENVIP == 1 && store.skillDotRemain <= 0);
    return isFull;
}

void CharSkillPanel::updateSkillDot()
{
    const auto* counter = Controller::common().getRefMessage(CommonConst::SKILL_UP_SKILLDOT);
    // Without a counter the store keeps its present values.
    if (!counter) return;
    SecrController& store = Controller::secr();
    store.skillDotRemain = counter->remian;
    store.skillDotMax = counter->max;
    // The counter's time is divided down to seconds, 90000 giving 90. A countdown that still runs
    // is left alone, so a new counter doesn't make it jump.
    if (store.nextRestoreTime <= 0) store.nextRestoreTime = toInt(counter->time.toNumber() / 1000);
}
