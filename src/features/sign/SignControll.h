#pragma once
#include "core/mvc/IController.h"

// The monthly sign-in. For now it only knows of the claim that is under way.
class SignControll : public IController {
public:
    void destory() override { signVipLevel = -1; }

    int32_t signVipLevel = -1;  // from which the gift just claimed counts double, 0 from none; -1 without a claim
};
