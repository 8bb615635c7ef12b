#pragma once
#include "core/mvc/IController.h"
#include "model/login.h"

// What the server tells at a login and changes afterwards: the town's functions, what can still be
// bought today, how items are enchanted.
class LoginController : public IController {
public:
    void destory() override
    {
        buildDataList.clear();
        buys_.clear();
    }

    void gc_login_data(const LoginData& login);
    void gc_login_consts(int32_t beatdownLimit);
    void gc_login_update(const LoginFunctionInfoData& function);
    void gc_buy_data(const std::vector<LoginBuyInfoData>& buys);
    void gc_login_enchant(std::vector<LoginEnchantInfoData> rules) { enchantBuys = std::move(rules); }

    std::string getBuildNameByBuildId(int32_t id) const;         // "" for none
    const LoginBuyInfoData* getBuyDataByKey(int32_t key) const;  // a key of CommonConst; null without a limit
    int32_t getRemainByKey(int32_t key) const;
    int32_t phyInterval() const { return phyInterval_; }  // ms for a point of stamina
    int32_t sweepNeedLevel() const { return sweepNeedLevel_; }

    std::vector<LoginFunctionInfoData> buildDataList;
    std::vector<LoginEnchantInfoData> enchantBuys;
    int32_t loginBonusTouchIndex = -1;  // the day whose secretary the sign-in shows

private:
    void rememberServer() const;

    std::map<int32_t, LoginBuyInfoData> buys_;
    int32_t phyInterval_ = 0, sweepNeedLevel_ = 0;
};
