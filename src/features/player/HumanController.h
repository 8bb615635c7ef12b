#pragma once
#include <tuple>

#include "core/mvc/IController.h"
#include "model/HumanConst.h"
#include "model/login.h"
#include "model/properties.h"

// The player's company, as the server last told it.
class HumanController : public IController {
public:
    void destory() override
    {
        humanDataDic_ = {};
        savedRole_ = {};
        vipLevel = 0;
    }

    void saveHumanDataDic(const LoginHumanInfoData& human, const std::string& isFirstLogin);
    template <class Property> void updateHumanData(const std::vector<Property>& properties)
    {
        for (const Property& property : properties) humanDataDic_.set(property.key, property.value);
        changed();
    }

    // What was never told is 0 or "".
    Long id() const { return humanDataDic_[HumanConst::ID].id(); }
    int32_t fid() const { return number(HumanConst::FID); }
    int32_t level() const { return number(HumanConst::LEVEL); }
    int32_t exp() const { return number(HumanConst::EXP); }
    int32_t levelNeedExp() const { return number(HumanConst::LEVEL_NEED_EXP); }
    int32_t currentPhy() const { return number(HumanConst::CUR_PHY); }
    int32_t maxPhy() const { return number(HumanConst::MAX_PHY); }
    int32_t diamond() const { return number(HumanConst::DIAMOND); }
    int32_t gold() const { return number(HumanConst::GOLD); }
    int32_t jjcb() const { return number(HumanConst::JJCB); }
    int32_t ptb() const { return number(HumanConst::PTB); }
    int32_t ghb() const { return number(HumanConst::GHB); }
    int32_t fgid() const { return number(HumanConst::FGID); }
    int32_t maxLevel() const { return number(HumanConst::MAX_LEVEL); }
    std::string name() const { return humanDataDic_[HumanConst::NAME].text(); }
    std::string icon() const { return humanDataDic_[HumanConst::ICON].text(); }
    std::string border() const { return humanDataDic_[HumanConst::BORDER].text(); }
    std::string guildName() const { return humanDataDic_[HumanConst::GUILD_NAME].text(); }
    CompanyInfoData company() const;  // as others see it
    const Value& humanDataDic() const { return humanDataDic_; }

    void jjcb(int32_t count) { humanDataDic_.set(HumanConst::JJCB, count); }
    void ptb(int32_t count) { humanDataDic_.set(HumanConst::PTB, count); }
    void ghb(int32_t count) { humanDataDic_.set(HumanConst::GHB, count); }

    // Whether there is enough; if not, the player is told.
    bool checkGold(int32_t cost) const;
    bool checkDiamond(int32_t cost) const;
    bool checkCurrentPhy(int32_t cost) const;

    // Numbers that the server decides, by a key of PlayerConst. One that is 0 or was never told is "".
    void setConsts(int32_t key, const Value& value) { constsDict_.set(key, value); }
    std::string getConst(int32_t key) const;

    int32_t vipLevel = 0;

private:
    int32_t number(int32_t key) const { return humanDataDic_[key].integer(); }
    void changed();
    void saveRole();

    Value humanDataDic_, constsDict_;
    std::tuple<Long, std::string, std::string, std::string, int32_t> savedRole_;  // its id, icon, border, name and level
};
