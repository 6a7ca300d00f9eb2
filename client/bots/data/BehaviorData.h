#pragma once
#include "engine/content/Asset.h"

#include <cstdint>

namespace Zanter {
using namespace Engine;

enum class AgentType : int32_t {
  Bot,  // takes a player's place
  NPC,  // belongs to the arena
};

/// What a computer player does. It is driven on the server.
class BehaviorData : public Asset {
public:
  Zanter::AgentType m_AgentType = Zanter::AgentType::Bot;

  /// Whether a bot with that behaviour counts as a player. One without any belongs to the arena.
  static bool TakesPlayersPlace(const BehaviorData* behavior) {
    return behavior && behavior->m_AgentType == Zanter::AgentType::Bot;
  }

  static void Describe(Schema<BehaviorData>& schema);
};

}  // namespace Zanter
