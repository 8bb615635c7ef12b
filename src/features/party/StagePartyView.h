#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/fight/BattleConst.h"

// Where the party is put together before a battle, and sent into it. Who opens it calls show(), then one of the two set-ups.
class StagePartyView : public PanelScreen<class StagePartyPanel> {
public:
    void setData(int32_t type, Long opponent = {}, int32_t rank = 0);  // by BattleConst; the arena names whom it attacks
    void setSkyScraperData(int32_t type);                              // opens it, too

    int32_t battleType() const { return battleType_; }
    int32_t deployDataType = BattleConst::TYPE_PVE;  // the formation whose members the picker marks

private:
    Ref<BasePanel> makePanel() override;
    void refresh() override;
    void opened() override;
    void closing() override;
    void clear() override { battleType_ = 0; }
    void goBack() const;
    void challenge() const;

    int32_t battleType_ = 0;  // until it is set up
    Long opponent_;
    int32_t rank_ = 0;
};
