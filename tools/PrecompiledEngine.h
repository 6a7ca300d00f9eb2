// The engine's headers that most of the game uses, parsed once. Sources still include what they need.
#pragma once
#include "engine/content/Asset.h"
#include "engine/content/Content.h"
#include "engine/event/Event.h"
#include "engine/log/Log.h"
#include "engine/math/Colour.h"
#include "engine/math/Curve.h"
#include "engine/object/Component.h"
#include "engine/object/Node.h"
#include "engine/text/Format.h"
#include "engine/type/Enum.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "tools/Precompiled.h"

#include <chrono>
#include <deque>
#include <filesystem>
#include <set>
#include <unordered_set>
#include <variant>
