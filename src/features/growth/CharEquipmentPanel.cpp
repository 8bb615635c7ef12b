/*
 * Draws one row for each piece of equipment and offers either an upgrade or an evolution, as the
 * piece's rankUp decides. An upgrade is sent to the server straight from the row, while an
 * evolution goes through a dialog that sends it after a second confirmation. When the bag changes,
 * the material part of the existing rows is refreshed without filling them anew.
 */
#include "features/growth/CharEquipmentPanel.h"

#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/growth/CharEquipmentUpView.h"
#include "features/secr/SecrMessage.h"
#include "widgets/prices.h"

namespace {

class BcUpgradeCell : public UpgradeCell<BcUpgradeBaseCell> {
public:
    void showMaterial()
    {
        const ItemInfoData* material = piece().reqItems.empty() ? nullptr : &piece().reqItems.front();
        const int32_t needed = material ? material->ownCnt : 0;
        const int32_t owned = material ? Controller::item().getItemNumByID(material->id) : 0;
        // Without a required item both counts are 0, so the level alone decides. With one, owning
        // 3 of 5 leaves evolution unoffered.
        offerUpgrade(*btnEvolution, isBelowHer() && owned >= needed);
        needItem->visible(material);
        needItemNum->visible(material);
        if (!material) return;
        material_->setData(*material, false);
        needItemNum->text(StringUtils::outOf(owned, needed));
        warn(*needItemNum, owned < needed);
    }

private:
    const SecrItemInfoData& piece() const { return data().as<SecrItemInfoData>(); }
    std::string tip() const override { return bonusLines(piece().stats); }

    void configUI() override
    {
        material_ = make<ItemProxy>(needItem);
        material_->tip(true);
        btnUpgrade->onClick = {this, &BcUpgradeCell::upgrade};
        btnEvolution->onClick = {this, &BcUpgradeCell::evolve};
    }

    void fill(const Value&) override
    {
        showRow(piece(), piece().quality, piece().upgradeConsume);
        // One of the two buttons shows at a time: rankUp 0 means upgrade, any other value evolve.
        btnUpgrade->visible(piece().rankUp == 0);
        btnEvolution->visible(piece().rankUp != 0);
        offerUpgrade(*btnUpgrade, isBelowHer());
        showMaterial();
    }

    // Strictly below: at her level 30 a piece of level 29 may still rise, one of level 30 may not.
    bool isBelowHer() const { return piece().level < Controller::secr().getCurSelectSecrData()[SecrConst::LEVEL].integer(); }

    void upgrade()
    {
        if (mark_.pay(piece().id, piece().upgradeConsume))
            Controller::secr().upEquipment(Controller::secr().curSelectSecrId, piece().id, SecrCGMessage::EQUIP_UPGRADE);
    }

    void evolve()
    {
        if (!mark_.pay(piece().id, piece().upgradeConsume)) return;
        View::charEquipmentUpView().show();
        View::charEquipmentUpView().setData(piece());
    }

    Ref<ItemProxy> material_;
};

}  // namespace

void CharEquipmentPanel::configUI() { equipmentList->setCellRender<BcUpgradeCell>(); }

void CharEquipmentPanel::bagChanged()
{
    // A row may have no cell to show it, hence the null check.
    for (int row = 0; row < int(equipmentList->dataProvider().size()); ++row)
        if (auto* cell = static_cast<BcUpgradeCell*>(equipmentList->getRenderByIndex(row))) cell->showMaterial();
}
