#pragma once
#include <map>

#include "core/mvc/IController.h"

// The campaign. For now it only knows which stage was entered last, and the runs that are left of some.
class PveController : public IController {
public:
    void destory() override { stageCntCur_.clear(); }

    void updateStagteIdStageCntCurDic(int32_t stageId, int32_t stageCntCur) { stageCntCur_[stageId] = stageCntCur; }
    int32_t getStageCntCurByStageId(int32_t id) const { return stageCntCur_.contains(id) ? stageCntCur_.at(id) : -1; }

    int32_t stageId = 0;
    int32_t curStageId = 0;  // at which the map's arrow points; -1: none
    int32_t eliteId = -1;    // the elite chapter last received

private:
    std::map<int32_t, int32_t> stageCntCur_;
};
