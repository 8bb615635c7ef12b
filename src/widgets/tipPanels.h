#pragma once
#include "core/ui/panels/BasePanel.h"
#include "layouts/tip_panels.h"
#include "widgets/ItemProxy.h"
#include "widgets/heads.h"

// What Tips shows of a character and of an item. Both are as high as what they were given last.

class TipsCharPanel : public TipsCharBasePanel {
public:
    void setData(const Look& look, bool isBoss);

private:
    void configUI() override;
    Ref<SecretaryHeadProxy> head_;
};

class TipsItemPanel : public TipsItemBasePanel {
public:
    void setData(const Value& item, int32_t index);

private:
    void configUI() override;
    Ref<ItemProxy> item_;
};
