#pragma once

namespace Zanter {

class GameplayEffectData;

/// An effect with the amount to apply this time. It may differ from the asset's amount, for example when a block
/// reduces the damage of a hit.
struct GameplayEffectRuntimeData {
  const GameplayEffectData* m_GameplayEffectData = nullptr;
  float m_Value = 0;
};

}  // namespace Zanter
