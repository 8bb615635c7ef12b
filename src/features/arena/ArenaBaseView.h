#pragma once
#include <optional>

#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// The arena: the player's rank and defence, three opponents, and the tries and the wait that stand before a challenge.
class ArenaBaseView : public PanelScreen<class ArenaBasePanel> {
public:
    void show() override;  // while it is open, it is filled anew
    void clear() override;
    void updateData(int32_t curRank, int32_t vsCurCnt, Long vsCd, const std::vector<CompanyInfoData>& companys);

    std::optional<CompanyInfoData> curChanageCompanyData;  // who is challenged
    bool isShowReplayBattle = false;                       // the records open again when the arena next has opened

private:
    void request() override;
    void opened() override;
    void settled() override;
    void closing() override;

    void challenge(const CompanyInfoData& opponent);
    void bought(int32_t key);
    void useTries(int32_t used);
    void countDown();
    double cdSec() const;

    int32_t curCnt_ = 0;  // tries left
    Long cdEnd_;          // ms on the server's clock
    engine::Timer countdown_;
};
