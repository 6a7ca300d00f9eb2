#pragma once
#include "shared/match/effects/BaseGameModeEffect.h"

namespace Zanter {

class GameModeOptions;
class GameScoringOptions;

// What changes the course and the rules of the running game mode. Without one, nothing happens.

/// Lets the main timer run, or stops it.
class GameModeMainTimerEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  Command m_Command = Command::Activate;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<GameModeMainTimerEffect>& schema);
};

/// Counts down to the match.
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

/// Tells the game mode whether points count now.
class ToggleGameModeScoringSystemEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  Command m_ToggleState = Command::Activate;

  void LaunchEffect(World& world) const override;
  static void Describe(Schema<ToggleGameModeScoringSystemEffect>& schema);
};

}  // namespace Zanter
