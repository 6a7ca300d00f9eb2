#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

class AbilityLaunchTable;

/// What brains do unless a pawn's own settings say otherwise.
class BrainSettings : public Asset {
public:
  Ref<AbilityLaunchTable> m_DefaultAbilityLaunchTable;  // which ability answers which button

  static void Describe(Schema<BrainSettings>& schema) {
    schema.Optional<&BrainSettings::m_DefaultAbilityLaunchTable>();
  }
};

}  // namespace Zanter
