/*
 * Routes each server message about secretaries to the SecrController method that handles it. The
 * values of a message become the arguments of that method, so both must agree in order and type.
 * Where a message carries structures, a layout says how their fields are read.
 */
#include "features/secr/SecrMessage.h"

#include "features/secr/SecrController.h"

DEFINE_MESSAGES(SecrGCMessage)
{
    hear(MessageType::GC_SECR_DATA_LIST, &SecrController::gc_secr_data_list, secretaryLayout);
    hear(MessageType::GC_SECR_EQUIP_ITEM, &SecrController::gc_secr_equip_item, slotStateLayout);
    hear(MessageType::GC_SECR_QUALITY_UPGRADE, &SecrController::gc_secr_quality_upgrade, secretarySkillLayout);
    hear(MessageType::GC_SECR_NEXT_QUALITY_ITEMS, &SecrController::gc_secr_next_quality_items, itemLayout);
    hear(MessageType::GC_SECR_DESC, &SecrController::gc_secr_desc, keyValueFloatLayout);
    hear(MessageType::GC_EQUIP_DATA_LIST, &SecrController::gc_equip_data_list, equipmentLayout);
    hear(MessageType::GC_SKILLS_DATA_LIST, &SecrController::gc_skills_data_list, secretarySkillLayout);
    hear(MessageType::GC_SECR_SKILLUP_DATA, &SecrController::gc_secr_skillup_data, secretarySkillLayout);
    // Plain numbers only, so no layout is needed; the same holds for the enchantment, which adds a
    // text.
    hear(MessageType::GC_SECR_STAR_UP, &SecrController::gc_secr_star_up);
    hear(MessageType::GC_SECR_STAR_UP_RESULT, &SecrController::gc_secr_star_up_result, growthLayout);
    hear(MessageType::GC_SECR_ENCHANT, &SecrController::gc_secr_enchant);
}
