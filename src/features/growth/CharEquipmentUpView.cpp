/*
 * Shows the piece to be evolved, and sends the request for the secretary who was current when the
 * dialog was filled. It closes on confirmation, or when a newer equipment list shows the evolution
 * as done.
 */
#include "features/growth/CharEquipmentUpView.h"

#include "features/growth/upgrades.h"
#include "features/secr/SecrMessage.h"

DEFINE_SCREEN(charEquipmentUpView, CharEquipmentUpView)

void CharEquipmentUpPanel::configUI()
{
    material_ = make<ItemProxy>(equipmentMat);
    material_->tip(true);
    btnUp->onClick = [this] {
        Controller::secr().upEquipment(secrId_, equipId_, SecrCGMessage::EQUIP_EVOLVE);
        close();
    };
}

void CharEquipmentUpView::updateData(Long secrId, const std::vector<SecrItemInfoData>& equipment)
{
    // Done means that the list of the remembered secretary holds the remembered piece with rankUp
    // back at 0; lists of others leave the dialog open.
    const auto isDone = [&](const SecrItemInfoData& piece) { return panel().offers(secrId, piece.id) && piece.rankUp == 0; };
    if (isOpen() && std::ranges::any_of(equipment, isDone)) close();
}

void CharEquipmentUpPanel::setData(const SecrItemInfoData& piece)
{
    secrId_ = Controller::secr().curSelectSecrId;
    equipId_ = piece.id;
    make<ItemProxy>(equipmentBase)->setIcon(piece.icon, piece.quality);
    equipmentName->text(piece.name);
    equipmentLevel->text(URLConst::getLevStr(piece.level));
    const std::string bonuses = bonusLines(piece.stats);
    equipmentData->text(bonuses.empty() ? "" : bonuses + "\n");
    material_->setData(piece.reqItems.empty() ? Value() : Value::of(piece.reqItems.front()));
}
