#pragma once
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "engine/type/Schema.h"

namespace Zanter {
using namespace Engine;

/// Three matching colours for a piece of clothing.
class ToneCombination : public Asset {
public:
  Colour m_LightToneColor, m_MidToneColor, m_DarkToneColor;

  static void Describe(Schema<ToneCombination>& schema) {
    using T = ToneCombination;
    schema.Fields<&T::m_LightToneColor, &T::m_MidToneColor, &T::m_DarkToneColor>();
  }
};

}  // namespace Zanter
