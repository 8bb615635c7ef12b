#pragma once
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/base/guard.h"
#include "engine/base/numbers.h"
#include "engine/io/Xml.h"
#include "engine/io/bytes.h"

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
