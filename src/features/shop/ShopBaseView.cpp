#include "features/shop/ShopBaseView.h"

#include "core/mvc/registry.h"

DEFINE_SCREEN(shopBaseView, ShopBaseView)
