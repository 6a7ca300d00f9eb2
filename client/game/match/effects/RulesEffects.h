#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"

namespace Zanter {

class GameModeOptions;
class GameScoringOptions;

// Effects that change the course and the rules of the running game mode. They do nothing outside a match.

/// Starts or stops the main timer.
class GameModeMainTimerEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  Command m_Command = Command::Activate;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<GameModeMainTimerEffect>& schema);
};

/// Starts the countdown to the match.
class GameModeStartWarmupCountdownEffect : public BaseGameModeEffect {
public:
  void LaunchEffect(World& world) const override;
};

class SwitchGameModeOptionsEffect : public BaseGameModeEffect {
public:
  Ref<GameModeOptions> m_NewGameModeOptions;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<SwitchGameModeOptionsEffect>& schema);
};

class SwitchGameModeScoringOptionsEffect : public BaseGameModeEffect {
public:
  Ref<GameScoringOptions> m_NewScoringOptions;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<SwitchGameModeScoringOptionsEffect>& schema);
};

/// Tells the game mode that scoring is active or inactive from now on.
class ToggleGameModeScoringSystemEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  Command m_ToggleState = Command::Activate;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<ToggleGameModeScoringSystemEffect>& schema);
};

}  // namespace Zanter
