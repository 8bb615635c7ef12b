#pragma once
#include "core/mvc/IView.h"
#include "core/ui/controls/Parts.h"

class BasePanel;
class StageLosePanel;
class StageResultPanel;
struct RecordResultInfo;

// Shows how a battle ended, and leads back to where its type of battle is entered.
class BattleResultView : public IView, public Parts {
public:
    BattleResultView();
    ~BattleResultView() override;

    void updateData(const RecordResultInfo& record);
    void reopen();                   // another panel has taken its place; nothing when there is no result
    void funCallback(int32_t code);  // VIEWFUN_RESULT_EXIT or VIEWFUN_RESULT_REPLAY
    void show() override {}
    void close() override;

    int32_t battleType = 0;
    StageResultPanel& pveView();  // after a win

private:
    StageLosePanel& pveLoseView();

    Ref<StageResultPanel> won_;
    Ref<StageLosePanel> lost_;
    BasePanel* shown_ = nullptr;  // one of the two
};
