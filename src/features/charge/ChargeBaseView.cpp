#include "features/charge/ChargeBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(chargeBaseView, ChargeBaseView)
