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
  Bot,  // replaces a player
  NPC,  // belongs to the arena
};

/// The behaviour of a computer-controlled character, and the characters it is suitable for. An "Agnostic" flag means
/// that the corresponding criterion doesn't matter.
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
  /// May be null. This game server doesn't run it, because its bots are controlled by code (server/bots).
  Ref<BehaviorTreeAsset> m_DefaultBehavior;

  int32_t FTUE_TeamId() const { return m_teamId; }

  /// Returns whether a bot with this behaviour counts as a player. A bot without a behaviour belongs to the arena.
  static bool ReplacesPlayer(const BehaviorData* behavior) {
    return behavior && behavior->m_AgentType == Zanter::AgentType::Bot;
  }

  static void Describe(Schema<BehaviorData>& schema);
};

}  // namespace Zanter
