#pragma once
#include "base/core/ZanterBehaviour.h"
#include "shared/pawn/core/IPawnBrain.h"
#include "shared/pawn/core/NetworkControlInputHandler.h"

#include <memory>
#include <optional>

namespace Zanter {

class PawnBase;
class PawnBlackboard;
struct SpawnInfoMessageData;

/// Ties a pawn to its node, to the game's loop and to the match. Skaters have one kind of it, the drones of spectators
/// another.
///
/// Only the pawn of this client's player has a brain. It works before the pawn: what it wants counts at once.
class PawnNetworkComponent : public ZanterBehaviour {
public:
  /// Makes the pawn, for the match that is running.
  virtual void InitializePawn(const SpawnInfoMessageData& spawnInfo) = 0;
  // None before it was made, and after the end.
  virtual PawnBase* Pawn() const = 0;
  virtual PawnBlackboard* BlackBoard() const = 0;
  /// Then neither the brain nor the pawn is called.
  virtual bool Suspended() const { return !Pawn(); }
  void Suspend() { OnSuspend(); }
  void Unsuspend() { OnUnsuspend(); }

  /// The player has got the pawn. Ends the brain that it has: the new one is set after that, as both listen to the same
  /// events.
  virtual void GiveControl(bool enableLocalPrediction) = 0;
  void SetBrain(std::unique_ptr<IPawnBrain> brain) { m_Brain = std::move(brain); }
  IPawnBrain* Brain() const { return m_Brain.get(); }
  /// Throws before control was given.
  NetworkControlInputHandler& ControlInputHandler() { return m_networkControlInputHandler.value(); }

  void OnCommandTick(const GameTime& commandTime);

protected:
  void OnDestroying() override;
  virtual void OnSuspend() {}
  virtual void OnUnsuspend() {}

  std::optional<NetworkControlInputHandler> m_networkControlInputHandler;  // GiveControl makes it

private:
  bool IsPauseable() const final { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) final { rbr.Set(this, true, 1000, -1, 1000); }
  void OnUpdate(float deltaTime) final;
  void OnLateUpdate(float deltaTime) final;

  std::unique_ptr<IPawnBrain> m_Brain;
};

}  // namespace Zanter
