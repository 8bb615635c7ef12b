#pragma once
// Every kind of component that a layout can hold.
#include "core/ui/controls/Input.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/ProcessBar.h"
#include "core/ui/controls/ScrollText.h"
#include "core/ui/controls/SkinText.h"
#include "core/ui/controls/TabBar.h"
#include "core/ui/controls/choices.h"
#include "core/ui/controls/images.h"
#include "core/ui/panels/BasePanel.h"
