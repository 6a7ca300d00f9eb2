#pragma once
#include "engine/content/Asset.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

class AbilityLaunchTable;

/// Default settings of brains, used unless the pawn's own settings override them.
class BrainSettings : public Asset {
public:
  Ref<AbilityLaunchTable> m_DefaultAbilityLaunchTable;  // maps buttons to abilities

  static void Describe(Schema<BrainSettings>& schema) {
    schema.Optional<&BrainSettings::m_DefaultAbilityLaunchTable>();
  }
};

}  // namespace Zanter
