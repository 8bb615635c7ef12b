#pragma once
#include "core/mvc/IController.h"
#include "features/charge/ChargeInfoData.h"

// Keeps nothing: the channel takes the payment, and its outcome arrives as properties and counters.
class ChargeController : public IController {
public:
    void gc_charge_enter(const ChargeScreenData& screen);
    void gc_privilege_list(const std::string& desc);  // HTML, which does not name its level
};
