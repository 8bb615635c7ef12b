#pragma once
#include "core/mvc/IController.h"

// The campaign. For now it only knows which stage was entered last.
class PveController : public IController {
public:
    int32_t stageId = 0;
};
