#pragma once
#include "client/netcode/GameTime.h"

namespace Zanter {

/// Knows what a pawn's player wants, and writes it into the pawn's command.
class IPawnBrain {
public:
  virtual ~IPawnBrain() = default;
  virtual void OnUpdate(float deltaTime) = 0;
  /// Completes the command of a tick.
  virtual void OnCommandTick(const GameTime& commandTime) = 0;

  // When the server lets a bot play in the player's place, and when he is back.
  virtual void SetupBotMode() {}
  virtual void TearDownBotMode() {}
};

}  // namespace Zanter
