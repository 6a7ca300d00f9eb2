#pragma once
#include "engine/content/Asset.h"

namespace Zanter {

/// Settings for what players buy and wear online. There is nothing to set so far.
class OnlineCustomizationSettings : public Engine::Asset {};

}  // namespace Zanter
