#pragma once
#include "features/luckydraw/BonusInfoData.h"
#include "layouts/luckydraw_base.h"
#include "widgets/heads.h"

// A chest that is drawn from once or ten times. The single draw is free from time to time, and counts down to that.
class ChestOfferProxy : public DrawOfferBaseProxy {
public:
    // The name of its countdown, and how the names begin by which the tutorial finds its buttons: "1" or "10" follows.
    ChestOfferProxy(Ref<Group> group, const char* tickName, std::string buttonName);
    void init() override;

    struct FreeDraw {
        double time = 0;     // from when, in ms on the server's clock
        std::string text;    // what the offer says from then on
        bool isLeft = true;  // else the text says at once that there is none
    };
    void setData(const BonusInfoData& one, const BonusInfoData& ten, FreeDraw free);

private:
    void tick();
    void showState(bool isWaiting);

    const char* tickName_;
    std::string buttonName_;
    BonusInfoData one_, ten_;
    FreeDraw free_;
    double secondsLeft_ = 0;
};

// The chest for VIPs, with the secretaries whom it features.
class BaseVipBuyProxy : public DrawVipOfferBaseProxy {
public:
    using DrawVipOfferBaseProxy::DrawVipOfferBaseProxy;
    void init() override;
    void setData(const BonusInfoData& pool);

private:
    BonusInfoData pool_;
    std::vector<Ref<SecretaryHeadProxy>> heads_;
};
