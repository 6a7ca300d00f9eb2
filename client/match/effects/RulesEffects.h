#pragma once
#include "client/match/effects/BaseGameModeEffect.h"

namespace Zanter {

// What changes the rules of the running game mode. Without one, nothing happens.

/// Lets the main timer run, or stops it.
class GameModeMainTimerEffect : public BaseGameModeEffect {
public:
  enum class Command : int32_t { Activate, Deactivate };
  Command m_Command = Command::Activate;

  void LaunchEffect() const override;
  static void Describe(Schema<GameModeMainTimerEffect>& schema);
};

/// Counts down to the match.
class GameModeStartWarmupCountdownEffect : public BaseGameModeEffect {
public:
  void LaunchEffect() const override;
};

}  // namespace Zanter
