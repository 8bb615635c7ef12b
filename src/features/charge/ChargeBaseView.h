#pragma once
#include <map>
#include <optional>

#include "core/ui/panels/PanelView.h"

// Diamonds for money, and what each VIP level brings. It opens when the products have come.
class ChargeBaseView : public PanelScreen<class ChargeBasePanel> {
public:
    bool isChangeVipProxy = false;  // it opens on the privileges; until it closes

    void show() override;  // only a toast where the region sells nothing
    void showPrivileges();
    void updateVipInfo(const std::string& desc);  // the privileges of the level that was asked for

private:
    Ref<BasePanel> makePanel() override;
    void request() override;
    void closing() override;
    void refused() override { mayBeRefused_ = askedLevel_.has_value(); }
    void clear() override
    {
        askedLevel_.reset();
        mayBeRefused_ = false;
    }

    void onShowPanel(const Notification& note);
    void onUpdateVipLevHandler(const Notification& note);
    void fetchPrivileges();

    std::map<int32_t, std::string> privileges_;  // by level; the same for every player
    std::optional<int32_t> askedLevel_;          // an answer does not name its level, so only one is asked for at a time
    bool mayBeRefused_ = false;                  // that question: then each text is shown, the last one stays, and none is kept
};
