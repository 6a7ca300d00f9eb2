#pragma once
#include "engine/content/Asset.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

class GameplayTelemetryDefinitions;

/// Settings for the abilities of all characters.
class GlobalAbilitySettings : public Asset {
public:
  float m_MinimumMagnitude = 0.6f;  // minimum deflection of the stick that counts as a direction
  Ref<Node> m_HitDirectionIndicator;
  float m_DamageAwarenessDuration = 2;  // seconds
  Ref<GameplayTelemetryDefinitions> m_CommonGameplayTelemetryDefinitions;

  static void Describe(Schema<GlobalAbilitySettings>& schema) {
    using T = GlobalAbilitySettings;
    schema.Fields<&T::m_MinimumMagnitude, &T::m_DamageAwarenessDuration>();
    schema.Optional<&T::m_HitDirectionIndicator, &T::m_CommonGameplayTelemetryDefinitions>();
  }
};

}  // namespace Zanter
