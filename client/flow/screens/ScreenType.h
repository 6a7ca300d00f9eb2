#pragma once
#include "client/ui_toolkit/data/ScreenType.h"

#include <cstdint>

namespace Zanter {

/// Higher layers cover lower ones.
enum class ScreenLayer : int32_t { Main, Overlay, Popup, Notification, Loading };

}  // namespace Zanter
