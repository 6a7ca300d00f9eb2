#pragma once
#include "engine/content/Asset.h"
#include "shared/match/data/BotDifficulty.h"
#include "shared/match/data/GameModeType.h"
#include "shared/pawn/data/PawnDescriptor.h"

#include <cstdint>

namespace Engine {
class BehaviorTreeAsset;
}

namespace Zanter {
using namespace Engine;

enum class AgentType : int32_t {
  Bot,  // takes a player's place
  NPC,  // belongs to the arena
};

/// What a computer player does, and whom that suits. Where it is agnostic, it suits all. It is driven on the server.
class BehaviorData : public Asset {
public:
  static constexpr int32_t AnyTeam = -1;

  bool m_AgentTypeAgnostic = false;
  Zanter::AgentType m_AgentType = Zanter::AgentType::Bot;
  bool m_BotLevelAgnostic = false;
  BotDifficulty m_minLevel = BotDifficulty::Easy, m_maxLevel = BotDifficulty::Master;
  bool m_WeaponClassAgnostic = false;
  std::vector<WeaponClass> m_SupportedClasses;
  bool m_GameModeAgnostic = false;
  std::vector<GameModeType> m_SupportedGameModes;
  int32_t m_teamId = AnyTeam;
  Ref<BehaviorTreeAsset> m_DefaultBehavior;  // optional

  int32_t FTUE_TeamId() const { return m_teamId; }

  /// Whether a bot with that behaviour counts as a player. One without any belongs to the arena.
  static bool TakesPlayersPlace(const BehaviorData* behavior) {
    return behavior && behavior->m_AgentType == Zanter::AgentType::Bot;
  }

  static void Describe(Schema<BehaviorData>& schema);
};

}  // namespace Zanter
