#pragma once
#include "core/mvc/IController.h"

// Asks for battles, and hands them to who fights them. Not written yet.
class BattleControler : public IController {
public:
    void destory() override {}

    int32_t battleType = 0;  // a type of BattleConst
};
