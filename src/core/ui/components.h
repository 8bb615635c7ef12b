#pragma once
// Every kind of component that a layout can hold.
#include "core/ui/Input.h"
#include "core/ui/List.h"
#include "core/ui/ProcessBar.h"
#include "core/ui/ScrollText.h"
#include "core/ui/SkinText.h"
#include "core/ui/TabBar.h"
#include "core/ui/choices.h"
#include "core/ui/images.h"
