/*
 * Sends the requests about secretaries, one thin function for each message. The order of the
 * arguments is the order on the wire. Equipment, equipment upgrades and skills should be requested
 * through SecrController, which queues the request first; sent directly, their answers could be
 * credited to the wrong secretary.
 */
#pragma once
#include "core/net/Data.h"

// So many pieces of a stack of the bag, given up for an enchantment.
struct EnchantMaterial {
    std::string uuid;
    int32_t cnt = 0;
};
// Names the fields in wire order, so swapping them changes the message.
inline constexpr auto enchantMaterialLayout = [](auto& wire, auto& material) { wire(material.uuid, material.cnt); };

namespace SecrCGMessage {

// The values 0 and 1 are sent as they are, so their order must stay.
enum : int32_t { EQUIP_UPGRADE, EQUIP_EVOLVE };  // what CG_SECR_EQUIP_UP does

inline void CG_SECR_DATA_LIST() { Data::send(MessageType::CG_SECR_DATA_LIST); }
inline void CG_SECR_EQUIP(Long id) { Data::send(MessageType::CG_SECR_EQUIP, id); }
inline void CG_SECR_SKILL(Long id) { Data::send(MessageType::CG_SECR_SKILL, id); }
inline void CG_SECR_EQUIP_UP(Long id, int32_t equipId, int32_t operation)
{
    Data::send(MessageType::CG_SECR_EQUIP_UP, id, equipId, operation);
}
inline void CG_SECR_JOB(Long id) { Data::send(MessageType::CG_SECR_JOB, id); }
inline void CG_SECR_SKILL_UP(Long id, int32_t skillId) { Data::send(MessageType::CG_SECR_SKILL_UP, id, skillId); }
inline void CG_SECR_STAR_UP(Long id) { Data::send(MessageType::CG_SECR_STAR_UP, id); }
inline void CG_SECR_DESC(Long id) { Data::send(MessageType::CG_SECR_DESC, id); }
inline void CG_SECR_NEXT_QUALITY_ITEMS(Long id) { Data::send(MessageType::CG_SECR_NEXT_QUALITY_ITEMS, id); }
inline void CG_SECR_QUALITY_UPGRADE(Long id) { Data::send(MessageType::CG_SECR_QUALITY_UPGRADE, id); }
inline void CG_SECR_EQUIP_ITEM(Long id, int32_t slot) { Data::send(MessageType::CG_SECR_EQUIP_ITEM, id, slot); }
inline void CG_SECR_ENCHANT(Long id, int32_t slot, const std::vector<EnchantMaterial>& materials)
{
    // The list holds structures, so it is sent together with the layout that writes each of them.
    Data::send(MessageType::CG_SECR_ENCHANT, id, slot, with(materials, enchantMaterialLayout));
}

}  // namespace SecrCGMessage
