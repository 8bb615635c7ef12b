/*
 * Declares the workshop's panel, which keeps a secretary, the index of the picked slot and the
 * materials that are chosen for that slot's item. The public methods take the events from outside,
 * while the choice can be read from there only through a const reference. It starts with no slot
 * picked.
 */
#pragma once
#include "features/enchant/EnchantChoice.h"
#include "layouts/enchant_base.h"
#include "widgets/heads.h"

class EnchantBasePanel : public EnchantBaseBasePanel {
public:
    void updateHeadItem(const Value& secretary);  // or none; no slot is picked then
    void choose(const ItemInfoData& material, int32_t count);
    void enchanted(const Value& slotItem);
    void bagChanged();
    void recordsChanged();

    const EnchantChoice& choice() const { return choice_; }

private:
    void configUI() override;
    Value slotItem(int32_t slot) const;  // looked up anew, since the store replaces them
    void showSlots();
    void slotTapped(int32_t slot);
    void pick(int32_t slot);  // -1: none
    void updateEnchantList(const ItemInfoData& item);
    void showMaterials();
    void showProgress();
    void enchant();

    Ref<SecretaryHeadProxy> head_;
    std::vector<Ref<EnchantSlotBaseProxy>> slots_;
    Value secretary_;
    int32_t selectItemIndex_ = -1;
    EnchantChoice choice_;
};
