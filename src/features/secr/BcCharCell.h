#pragma once
#include <array>

#include "layouts/bc_char.h"
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"

// One of a secretary's six slots, in small: what is in it, or whether something can be put in.
class NotgotItemProxy : public BcCharSlotBaseProxy {
public:
    using BcCharSlotBaseProxy::BcCharSlotBaseProxy;
    void init() override;
    void setData(const Value& slot);  // an ItemInfoData; anything else hides it

private:
    Ref<ItemProxy> item_;
};

// One secretary of the list: her slots when she is employed, else her fragments.
class BcCharProxy : public BcCharBaseProxy {
public:
    using BcCharBaseProxy::BcCharBaseProxy;
    void init() override;
    void setData(const Value& secretary);

private:
    void tapped();
    void askToRecruit();

    Value secretary_;
    int32_t status_ = 0;  // as it is shown
    Ref<SecretaryHeadProxy> head_;
    std::vector<Ref<NotgotItemProxy>> slots_;
};

// A list of one or two secretaries, or the CellStyleData above those who cannot be recruited yet.
class BcCharCell : public BcCharRowBaseCell {
public:
    static constexpr int PROXY_NUM = 2;
    BcCharProxy& getCharByIndex(int index) const { return *proxyList_.at(size_t(index)); }

private:
    void configUI() override;
    void fill(const Value& row) override;

    std::array<Ref<BcCharProxy>, PROXY_NUM> proxyList_;
};
