#pragma once
#include "core/ui/controls/widgets.h"
#include "features/pve/PveStageInfoData.h"
#include "layouts/stage_map.h"

// A stage's building on the map; a key stage has a plate and trophies. A tap asks for the stage, if it can be entered.
class CheckPointItemRender : public Component {
public:
    void setData(const PveStageInfoData& stage, int32_t stageCur, const std::string& stageBack);

    int32_t stageId = 1, keyStage = 0;
    Ref<SkinImage> buildImg;

private:
    void init() override;
    void enter();

    Ref<SkinImage> plate_;
    Ref<Cups> cups_;
    bool canEnter_ = false;
};

// One chapter: its district, its title and its stages.
class StageMapPage : public StageMapPageBaseProxy {
public:
    using StageMapPageBaseProxy::StageMapPageBaseProxy;

    void setData(const ChapterData& chapter);
    CheckPointItemRender* getStageById(int32_t id) const;

    std::vector<Ref<CheckPointItemRender>> itemRenderList;  // those that the chapter does not need are hidden
};
