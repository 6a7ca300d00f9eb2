#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"

#include <vector>

namespace Zanter {

/// Effects that are launched together. The server sends the number of a list (see GameModeUtils), and the client
/// launches its own copy.
class GameModeEffectList : public Asset {
public:
  void LaunchEffects(World& world) const;

  // For tools that edit lists
  void AddEmptyEffect() { m_GameModeEffects.emplace_back(); }
  void DeleteEffect(size_t index);

  std::vector<Ref<BaseGameModeEffect>> m_GameModeEffects;  // an entry may be null

  static void Describe(Schema<GameModeEffectList>& schema);
};

}  // namespace Zanter
