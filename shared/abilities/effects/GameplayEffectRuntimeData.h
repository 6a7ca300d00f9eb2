#pragma once

namespace Zanter {

class GameplayEffectData;

/// An effect with the amount of this one time, which may differ from the asset's: a block softens a hit.
struct GameplayEffectRuntimeData {
  const GameplayEffectData* m_GameplayEffectData = nullptr;
  float m_Value = 0;
};

}  // namespace Zanter
