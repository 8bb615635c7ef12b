#pragma once
#include <map>

#include "features/enchant/EnchantConst.h"
#include "model/items.h"

// The materials that are chosen for one worn item, and where they would take it.
struct EnchantChoice {
    int32_t quality = 0, progress = 0;      // of the item, as the server told them
    std::map<std::string, int32_t> pieces;  // by the materials' uuid; none with 0
    int64_t added = 0;                      // the progress that they bring

    int32_t chosen(const std::string& uuid) const { return pieces.contains(uuid) ? pieces.at(uuid) : 0; }
    void choose(const ItemInfoData& material, int32_t count)
    {
        added += int64_t(count - chosen(material.uuid)) * material.enhValuePer;
        pieces[material.uuid] = count;
        if (count == 0) pieces.erase(material.uuid);
    }

    int32_t level() const { return EnchantConst::getEnchantLevelByEnhProgress(quality, progress + added); }
    int32_t withinLevel() const { return EnchantConst::getCurProgressByEnhProgress(quality, progress + added); }
    bool isMaxLevel() const { return level() >= EnchantConst::getEnchantMaxLevelByItemQuality(quality); }
    double cost() const { return double(added) * EnchantConst::getEnchantCostByItemQualit(quality); }
};
