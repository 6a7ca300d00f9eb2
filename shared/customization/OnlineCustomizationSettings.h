#pragma once
#include "engine/content/Asset.h"

namespace Zanter {

/// The global configuration's place for settings of what players buy and wear online. It has no fields.
class OnlineCustomizationSettings : public Engine::Asset {};

}  // namespace Zanter
