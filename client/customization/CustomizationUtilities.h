#pragma once
#include "client/customization/TeamCustomizationSettings.h"

namespace Zanter {

/// Teams as the local player sees them.
struct CustomizationUtilities {
  /// Magenta, and an error line, without settings.
  static Colour RetrieveTeamColor(uint8_t team, bool secondary = false);
  /// None, and an error line, without settings.
  static Ref<TeamCustomizationDescriptor> RetrieveTeamCustomizationDescriptor(uint8_t team);
};

}  // namespace Zanter
