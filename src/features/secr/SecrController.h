#pragma once
#include <deque>
#include <map>
#include <optional>

#include "core/mvc/IController.h"
#include "core/net/MessageType.h"
#include "model/SecrConst.h"
#include "model/login.h"
#include "model/properties.h"
#include "model/secretaries.h"

class BattleSecrData;

// The secretaries, owned or not, as the server last told them. A record is a property map by the keys of SecrConst,
// which the store, its lists and the screens share; ITEMS and FRAGS are lists of ItemInfoData.
//
//     Value her = Controller::secr().getSecrInfoDataBySecrId(id);
//     her[SecrConst::LEVEL].integer();     her[SecrConst::ITEMS][2].as<ItemInfoData>().sctype;
class SecrController : public IController {
public:
    SecrController();
    ~SecrController() override;
    void init() override;
    void destory() override;
    void mayHaveRefused() override;

    // What is not found is none.
    bool isHaveSecrData() const { return !secrDataDic_.isNone(); }
    const Value& secrDataDic() const { return secrDataDic_; }  // by the 16 digits of the id
    Value getSecrInfoDataBySecrId(Long id) const { return secrDataDic_[id.toString16()]; }
    Value getCurSelectSecrData() const { return getSecrInfoDataBySecrId(curSelectSecrId); }
    Value getSecrInfoDataByTempId(int32_t tmpId) const;
    Value getSecrInfoDataBySecrChipId(int32_t itemId) const;  // whose fragment this is
    static bool canImprove(const Value& secretary);           // she wears a red dot

    // Who is in which, and where, changes with a data list only.
    const std::vector<Value>& haveSecrList() const { return have_; }
    const std::vector<Value>& canHaveSecrList() const { return canHave_; }
    const std::vector<Value>& noHaveSecrList() const { return noHave_; }
    int32_t haveSecrNum() const { return int32_t(have_.size()); }
    int32_t secrTotalNum() const { return int32_t(secrDataDic_.size()); }

    BattleSecrData& battleSecrData(int32_t deployType);  // by a type of BattleConst; the halls share the campaign's

    // What the login tells.
    void saveSecrLevelUpNeedExp(const std::vector<SecrLevelInfoData>& levels);
    int32_t getSecrLevelUpNeedExpByLevel(int32_t level) const;  // 0 outside the table
    std::vector<PveBattlePowerInfoData> pbpis;

    // The detail screen.
    enum : int32_t { PANEL_CLOSED, PANEL_STATE, PANEL_EQUIP, PANEL_SKILL };
    int32_t charPanelType = PANEL_CLOSED;  // the tab that takes what arrives
    Long curSelectSecrId;
    std::string curSelectSecrName;
    bool isClickSkillOrEquipUpBtn = false;  // an upgrade waits for its answer
    int32_t charGetNewSecrTempId = -1;      // who is being recruited
    void equipItem(Long id, int32_t slot);  // under a waiting mask
    bool isEquipping() const { return isEquipping_; }
    void askEquipment(Long id);
    void upEquipment(Long id, int32_t piece, int32_t operation);  // of SecrCGMessage
    void askSkills(Long id);
    bool isAsking() const;  // one of these has not been refused
    void setIsOutSecrMaxLevel(int32_t level);
    bool isOutSecrMaxLevel() const { return isOutSecrMaxLevel_; }

    int32_t skillDotRemain = 0, skillDotMax = 0;
    int32_t nextRestoreTime = 0;  // seconds to the next skill point, and between two
    int32_t restoreInterval() const { return restoreInterval_; }

    template <class Property> void updateSecrData(Long id, const std::vector<Property>& properties)
    {
        for (const Property& property : properties) setProperty(id, property.key, property.value);
        propertiesChanged();
    }

    void gc_secr_data_list(Long replaced, const std::vector<SecrInfoData>& secretaries);
    void gc_secr_equip_item(const std::vector<SecrEquipItemInfoData>& states);
    void gc_secr_quality_upgrade(Long id, int32_t oldHp, int32_t newHp, int32_t oldPower, int32_t newPower,
                                 const std::vector<SecrSkillInfoData>& skills);
    void gc_secr_next_quality_items(Long id, std::vector<ItemInfoData> items);
    void gc_secr_desc(Long id, const std::string& desc, std::vector<KeyValuePairFloatData> attributes);
    void gc_equip_data_list(const std::vector<SecrItemInfoData>& equipment);
    void gc_skills_data_list(int32_t remain, int32_t max, int32_t nextMs, int32_t intervalMs,
                             const std::vector<SecrSkillInfoData>& skills);
    void gc_secr_skillup_data(Long id, const SecrSkillInfoData& skill, const std::vector<std::string>& texts);
    void gc_secr_star_up(Long id, int32_t needFrags, int32_t ownFrags);
    void gc_secr_star_up_result(Long id, int32_t oldStar, int32_t newStar, const std::vector<SecrResultInfoData>& growth);
    void gc_secr_enchant(Long id, int32_t index, int32_t progress, const std::string& desc);

private:
    // The lists of equipment and skills do not say whose they are. They come in the order of the requests.
    struct Asked {
        MessageType request;
        Long id;
        int32_t piece = 0;
        bool isDoubtful = false;  // only when no other is meant
    };
    std::optional<Long> answered(MessageType request, int32_t piece = 0);
    void loggedIn();

    void keep(const SecrInfoData& secretary);
    void sortSecrAllList();
    void setProperty(Long id, int32_t key, const Value& value);
    void propertiesChanged();
    void updateSecrItemState() const;
    Value slotOf(Long id, int32_t index) const { return getSecrInfoDataBySecrId(id)[SecrConst::ITEMS][index]; }

    Value secrDataDic_;
    std::vector<Value> have_, canHave_, noHave_;
    std::map<Long, std::vector<int32_t>> skillIds_, equipmentIds_;  // the rows of her pages
    std::deque<Asked> asked_;
    std::map<int32_t, int32_t> levelUpNeedExp_;
    std::map<int32_t, Ref<BattleSecrData>> lineUps_;
    int32_t restoreInterval_ = 0;
    bool isOutSecrMaxLevel_ = false, isEquipping_ = false;
};
