#pragma once
#include "engine/event/Event.h"
#include "shared/netcode/ticks/GameTime.h"

namespace Zanter {

class BrainServiceBase;
struct ControlInputClass;
enum class BrainServiceID : int32_t;

/// Turns the intentions of a pawn's player into the pawn's command.
class IPawnBrain {
public:
  virtual ~IPawnBrain() = default;
  virtual void OnUpdate(float deltaTime) = 0;
  /// Completes the command for a tick.
  virtual void OnCommandTick(const GameTime& commandTime) = 0;
  /// Called in each frame. Releases the buttons in `command` that mean a single press, such as a dodge. The match uses
  /// the result for all ticks but one. If the frame has no new ticks, the presses wait for the next one.
  virtual void TakePresses(ControlInputClass& /*command*/, bool /*hasNewTicks*/) {}

  /// Returns null if the brain doesn't have this service.
  virtual BrainServiceBase* GetService(BrainServiceID) const { return nullptr; }
  /// Calls the listener each time the service has finished its update. Returns the service, or null if it doesn't
  /// exist.
  virtual BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID, const Engine::Event<>::Listener&) {
    return nullptr;
  }
  virtual void UnregisterToBrainServiceCallback(BrainServiceID, const Engine::Event<>::Listener&) {}

  // These start and end the control by a bot. The game server replaces absent players itself, so only tests call them.
  virtual void SetupBotMode() {}
  virtual void TearDownBotMode() {}
};

}  // namespace Zanter
