#pragma once
#include "features/fight/BattleReportDataParse.h"
#include "layouts/mainbattle_menu.h"
#include "layouts/stage_lose.h"
#include "layouts/stage_result.h"

// The three panels of a battle. Their buttons tell a VIEWFUN of BattleConst.

class SecretaryHead;

class StageResultPanel : public StageResultBasePanel {
public:
    StageResultPanel();
    ~StageResultPanel() override;

    Callback<void(int32_t code)> funcallback;
    void updateData(const RecordResultInfo& record, bool canReplay);

private:
    void configUI() override;
    void updateTitle(const std::string& name);
    void updateStars(int32_t count);
    void updateSecret(const std::vector<PveCharterUpdateInfoData>& secrs);
    void updateDropItems(const std::vector<PveItemInfoData>& items);

    std::vector<Ref<SecretaryHead>> heads_;
    double trophyDrop_ = 0;  // below their places in the layout
    double continueX_ = 0;   // beside the other button
};

// Also after a draw.
class StageLosePanel : public StageLoseBasePanel {
public:
    Callback<void(int32_t code)> funcallback;
    void setCompareData(std::vector<DataCompare> own, std::vector<DataCompare> enemies);

private:
    void configUI() override;

    std::vector<DataCompare> own_, enemies_;
};

class MainbattleMenuPanel : public MainbattleMenuBasePanel {
public:
    Callback<void(int32_t code)> funCallBack;
    void speakOfReplay();  // where nothing is at stake

private:
    void configUI() override;
};
