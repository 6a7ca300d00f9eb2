#pragma once
#include "client/input/BrainServiceBase.h"
#include "client/pawn/IPawnBrain.h"

#include <memory>
#include <vector>

namespace Zanter {

class PawnBase;
class PawnProto;

/// Controls one pawn. It owns the command that the pawn gets next, and has it filled by its services, in the order in
/// which they became active.
///
/// A derived class registers its services when it is made. Services may use it until they are shut down, so its
/// destructor begins with ShutDownServices.
class BrainBase : public IPawnBrain {
public:
  enum class ServiceStatus : int32_t { Active, Inactive };

  explicit BrainBase(PawnBase& pawn);
  BrainBase(const BrainBase&) = delete;
  ~BrainBase() override { ShutDownServices(); }

  void RegisterService(std::unique_ptr<BrainServiceBase> service, ServiceStatus status = ServiceStatus::Inactive);
  void ActivateService(BrainServiceID id);
  void DeactivateService(BrainServiceID id);
  /// None when it wasn't registered.
  BrainServiceBase* GetService(BrainServiceID id) const;

  void OnUpdate(float deltaTime) final;
  void OnCommandTick(const GameTime& commandTime) final;

  PawnBase& Pawn() const { return m_PawnBase; }
  /// None when the pawn is no skater.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto; }
  const ControlInputClass& NewInput() const { return m_newInput; }

  // Since the pawn got its last command. For buttons of both kinds.
  template <class Button> bool HasJustBeenPressed(Button button) const { return IsNew(button, true); }
  template <class Button> bool HasJustBeenReleased(Button button) const { return IsNew(button, false); }

protected:
  /// Between the services of the first pass and all others: the time to read devices.
  virtual void PreUpdateInternal(float /*deltaTime*/) {}
  /// After the services.
  virtual void CommandTickInternal(const GameTime& /*commandTime*/) {}

  void ShutDownServices();

  ControlInputClass m_newInput;

private:
  template <auto Pass> void RunServices(BrainServiceUpdateType type, float deltaTime);
  template <class Button> bool IsNew(Button button, bool isPressed) const {
    return m_newInput.IsButtonPressed(button) == isPressed && PawnsInput().IsButtonPressed(button) != isPressed;
  }
  const ControlInputClass& PawnsInput() const;

  PawnBase& m_PawnBase;
  Zanter::PawnProto* const m_PawnProto;
  std::vector<std::unique_ptr<BrainServiceBase>> m_RegisteredBrainServices;
  std::vector<BrainServiceBase*> m_ActiveServices;  // in the order of their activation
};

}  // namespace Zanter
