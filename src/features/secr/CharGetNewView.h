#pragma once
#include <optional>

#include "core/ui/panels/PanelView.h"
#include "model/secretaries.h"

// Somebody as she joins the company: with the quality and the stars that she begins with.
struct Newcomer {
    std::string name, card;
    int32_t type = 0, quality = 0, stars = 0;
    bool isHave = false;  // she is there already, and comes as so many fragments
    int32_t chipNum = -1;
};

// Presents a new secretary: her card spins in, and behind it she stands herself. When it has closed, it sends
// NOTIFY_GO_ON_SHOW_GIVE_SECR_EFFECT. Of several who are set while it opens, the last is shown.
//
//     View::charGetNewView().show();
//     View::charGetNewView().setData(secretary);
class CharGetNewView : public PanelScreen<class CharGetNewPanel> {
public:
    static constexpr uint32_t UID = 4206410;  // of its layout: the popup of rewards waits while such a panel is under way

    void setData(const Value& secretary, bool isHave = false, int32_t chipNum = -1);  // of the store, or a SecrInfoData
    void setData(const SecrInfoData& secretary, bool isHave = false, int32_t chipNum = -1);

private:
    void opened() override;
    void settled() override;
    void closing() override;
    void closed() override;
    void present(Newcomer newcomer);

    std::optional<Newcomer> waiting_;
    WeakRef<engine::DisplayObject> hiddenList_;
    bool started_ = false;
};
