#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"
#include "shared/match/scripting/PawnSelector.h"

#include <optional>

namespace Engine {
class BehaviorTreeAsset;
}

namespace Zanter {

class BaseAbilityData;

/// Base class of effects that only the server executes. Clients need these classes because both load the same lists.
class ServerGameModeEffect : public BaseGameModeEffect {
public:
  void LaunchEffect(World&) const override {}
};

class AbilityGameModeEffect : public ServerGameModeEffect {
public:
  std::optional<PawnSelector> m_PawnSelector;
  Ref<BaseAbilityData> m_Ability;
  static void Describe(Schema<AbilityGameModeEffect>& schema);
};

class ControlBotGameModeEffect : public ServerGameModeEffect {
public:
  enum class Type : int32_t { PushNewBehaviorTree, PauseBehavior, ResumeBehavior };
  std::string m_SpawnPointID;  // spawn point of the bot
  Type m_Type = Type::PushNewBehaviorTree;
  Ref<BehaviorTreeAsset> m_BehaviorTreeToPush;
  bool m_RestartOnComplete = true;
  static void Describe(Schema<ControlBotGameModeEffect>& schema);
};

/// This game server ignores the effect.
class GrantScoreForTeamGameModeEffect : public ServerGameModeEffect {
public:
  uint8_t m_TeamId = 0;
  int32_t m_Score = 0;
  static void Describe(Schema<GrantScoreForTeamGameModeEffect>& schema);
};

/// This game server ignores the effect.
class PauseGameModeEffect : public ServerGameModeEffect {
public:
  enum class Type : int32_t { Pause, Resume };
  Type m_Type = Type::Pause;
  static void Describe(Schema<PauseGameModeEffect>& schema);
};

class QuitBehaviorTreeGameModeEffect : public ServerGameModeEffect {};

class TeleportPawnGameModeEffect : public ServerGameModeEffect {
public:
  std::optional<PawnSelector> m_PawnSelector;
  std::string m_WayPointIdentifier;
  static void Describe(Schema<TeleportPawnGameModeEffect>& schema);
};

/// The server sends an ActivateObjectiveWidgetNotification for each selected pawn.
class ToggleObjectiveWidgetGameModeEffect : public ServerGameModeEffect {
public:
  bool m_IsVisible = true;
  std::optional<PawnSelector> m_PawnSelector;
  static void Describe(Schema<ToggleObjectiveWidgetGameModeEffect>& schema);
};

/// Base class of effects that may occur in scripts, but that neither client nor server implements.
class UnsupportedGameModeEffect : public BaseGameModeEffect {
public:
  void LaunchEffect(World& world) const override;
};

class LaunchScoringGameModeEffect : public UnsupportedGameModeEffect {};

class ScoringGameModeEffect : public UnsupportedGameModeEffect {
public:
  int32_t m_ScoreChange = 0;
  static void Describe(Schema<ScoringGameModeEffect>& schema);
};

class SpawnBotGameModeEffect : public UnsupportedGameModeEffect {
public:
  int32_t m_BotsToSpawn = 0;
  static void Describe(Schema<SpawnBotGameModeEffect>& schema);
};

}  // namespace Zanter
