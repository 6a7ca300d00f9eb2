#pragma once
#include "engine/content/Asset.h"

namespace Zanter {

/// Settings for items that players buy and wear online, as part of the global configuration. Currently without fields.
class OnlineCustomizationSettings : public Engine::Asset {};

}  // namespace Zanter
