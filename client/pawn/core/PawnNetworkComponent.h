#pragma once
#include "client/foundation/core/ZanterBehaviour.h"
#include "client/pawn/core/IPawnBrain.h"

#include <memory>

namespace Zanter {

class PawnBase;

/// Ties a pawn to its node, to the game's loop and to the match. Skaters have one kind of it, the drones of spectators
/// another.
///
/// Only the pawn of this client's player has a brain. It works before the pawn: what it wants counts at once.
class PawnNetworkComponent : public ZanterBehaviour {
public:
  /// None before it was made, and after the end.
  virtual PawnBase* Pawn() const = 0;
  /// Then neither the brain nor the pawn is called.
  virtual bool IsSuspended() const { return !Pawn(); }

  /// The player has got the pawn. Ends the brain that it has: the new one is set after that, as both listen to the same
  /// events.
  virtual void GiveControl(bool enableLocalPrediction) = 0;
  void SetBrain(std::unique_ptr<IPawnBrain> brain) { m_Brain = std::move(brain); }
  IPawnBrain* Brain() const { return m_Brain.get(); }

  void OnCommandTick(const GameTime& commandTime);

protected:
  void OnDestroying() override;

private:
  bool IsPauseable() const final { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) final { rbr.Set(this, true, 1000, -1, 1000); }
  void OnUpdate(float deltaTime) final;
  void OnLateUpdate(float deltaTime) final;

  std::unique_ptr<IPawnBrain> m_Brain;
};

}  // namespace Zanter
