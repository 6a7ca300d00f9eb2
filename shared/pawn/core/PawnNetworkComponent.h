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

/// Connects a pawn to its node, to the update loop and to the match. Skaters and the drones of spectators have
/// different subclasses.
///
/// Only the pawn of the local player has a brain. The brain is updated before the pawn, so that its commands take
/// effect immediately.
class PawnNetworkComponent : public ZanterBehaviour {
public:
  /// Creates the pawn in the running match.
  virtual void InitializePawn(const SpawnInfoMessageData& spawnInfo) = 0;
  // These return null before InitializePawn and after the end of the match.
  virtual PawnBase* Pawn() const = 0;
  virtual PawnBlackboard* BlackBoard() const = 0;
  /// While suspended, neither the brain nor the pawn is updated.
  virtual bool Suspended() const { return !Pawn(); }
  void Suspend() { OnSuspend(); }
  void Unsuspend() { OnUnsuspend(); }

  /// Called when the local player gets control of the pawn. Destroys the previous brain. Set the new one only after
  /// this call, because both would listen to the same events.
  virtual void GiveControl(bool enableLocalPrediction) = 0;
  void SetBrain(std::unique_ptr<IPawnBrain> brain) { m_Brain = std::move(brain); }
  IPawnBrain* Brain() const { return m_Brain.get(); }
  /// Throws if GiveControl wasn't called.
  NetworkControlInputHandler& ControlInputHandler() { return m_networkControlInputHandler.value(); }

  void OnCommandTick(const GameTime& commandTime);

protected:
  void OnDestroying() override;
  virtual void OnSuspend() {}
  virtual void OnUnsuspend() {}

  std::optional<NetworkControlInputHandler> m_networkControlInputHandler;  // created by GiveControl

private:
  bool IsPauseable() const final { return true; }
  void OnAwake(ZanterBehaviourRegister& rbr) final { rbr.Set(this, true, 1000, -1, 1000); }
  void OnUpdate(float deltaTime) final;
  void OnLateUpdate(float deltaTime) final;

  std::unique_ptr<IPawnBrain> m_Brain;
};

}  // namespace Zanter
