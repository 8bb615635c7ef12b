#pragma once
#include "engine/Signal.h"
#include "engine/Value.h"
#include "engine/Xml.h"
#include "engine/bytes.h"
#include "engine/guard.h"
#include "engine/numbers.h"

// The engine's words that the game speaks without their prefix.

using engine::Bytes;
using engine::Callback;
using engine::cast;
using engine::guard;
using engine::Key;
using engine::Long;
using engine::make;
using engine::NaN;
using engine::Point;
using engine::Reader;
using engine::Rect;
using engine::Ref;
using engine::Signal;
using engine::toInt;
using engine::toNumber;
using engine::toText;
using engine::Value;
using engine::WeakRef;
using engine::Writer;
using engine::Xml;
