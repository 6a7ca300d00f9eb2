#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/ticks/GameTime.h"

namespace Zanter {

class BrainServiceBase;
enum class BrainServiceID : int32_t;

/// Knows what a pawn's player wants, and writes it into the pawn's command.
class IPawnBrain {
public:
  virtual ~IPawnBrain() = default;
  virtual void OnUpdate(float deltaTime) = 0;
  /// Completes the command of a tick.
  virtual void OnCommandTick(const GameTime& commandTime) = 0;

  /// None when it isn't there.
  virtual BrainServiceBase* GetService(BrainServiceID) const { return nullptr; }
  /// Has the action called when the service's share of a frame is done. Gives the service; none when it isn't there.
  virtual BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID, const Engine::Event<>::Listener&) {
    return nullptr;
  }
  virtual void UnregisterToBrainServiceCallback(BrainServiceID, const Engine::Event<>::Listener&) {}

  // When the server lets a bot play in the player's place, and when he is back.
  virtual void SetupBotMode() {}
  virtual void TearDownBotMode() {}
};

}  // namespace Zanter
