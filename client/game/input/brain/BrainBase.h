#pragma once
#include "client/game/input/brain/BrainServiceBase.h"
#include "shared/pawn/core/IPawnBrain.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Time;
}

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

  BrainBase(PawnBase& pawn, const Engine::Time& time);
  BrainBase(const BrainBase&) = delete;
  ~BrainBase() override { ShutDownServices(); }

  void RegisterService(std::unique_ptr<BrainServiceBase> service, ServiceStatus status = ServiceStatus::Inactive);
  void ActivateService(BrainServiceID id);
  void DeactivateService(BrainServiceID id);
  /// None when it wasn't registered.
  BrainServiceBase* GetService(BrainServiceID id) const final;
  BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) final;
  void UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) final;

  void OnUpdate(float deltaTime) final;
  void OnCommandTick(const GameTime& commandTime) final;

  PawnBase& Pawn() const { return m_PawnBase; }
  /// None when the pawn is no skater.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto; }
  const ControlInputClass& NewInput() const { return m_newInput; }
  ControlInputClass& NewInput() { return m_newInput; }
  bool CanBePaused() const;
  /// Of the goal in a running match with a ball; else zero.
  static Vec3 GetGoalPosition();
  /// For logs.
  std::string ToString() const;

  // Since the pawn got its last command. For buttons of both kinds.
  template <class Button> bool HasJustBeenPressed(Button button) const { return IsNew(button, true); }
  template <class Button> bool HasJustBeenReleased(Button button) const { return IsNew(button, false); }
  /// Seconds since it was last seen going down; since the game began when it never was.
  double GetTimeButtonHeld(ButtonType button) const;

protected:
  // Each comes after the services of its pass. The first one is the time to read devices; here it notes what was
  // pressed since the pawn got its last command.
  virtual void PreUpdateInternal(float deltaTime);
  virtual void UpdateInternal(float /*deltaTime*/) {}
  virtual void PostUpdateInternal(float /*deltaTime*/) {}

  virtual void PreCommandTickInternal(const GameTime& /*commandTime*/) {}  // before the services
  virtual void CommandTickInternal(const GameTime& /*commandTime*/) {}
  virtual void PostCommandTickInternal(const GameTime& /*commandTime*/) {}

  void ShutDownServices();

  ControlInputClass m_newInput;

private:
  using ServiceList = std::vector<BrainServiceBase*>;

  /// Visits the lists that the service is on while it is active.
  template <class F> void EachListOf(const BrainServiceBase& service, F visit);
  template <auto Pass> void RunServices(const ServiceList& services, float deltaTime);
  template <class Button> bool IsNew(Button button, bool isPressed) const {
    return m_newInput.IsButtonPressed(button) == isPressed && PawnsInput().IsButtonPressed(button) != isPressed;
  }
  const ControlInputClass& PawnsInput() const;

  const Engine::Time& m_time;
  PawnBase& m_PawnBase;
  Zanter::PawnProto* const m_PawnProto;
  std::vector<std::unique_ptr<BrainServiceBase>> m_RegisteredBrainServices;
  // In the order of their activation: all of them, and those of each pass
  ServiceList m_ActiveServices;
  ServiceList m_ServicePreUpdateList, m_ServiceUpdateList, m_ServicePostUpdateList, m_ServiceCommandTickList;
  std::array<double, size_t(ButtonType::Count)> m_buttonTimeButtonPressed{};
};

}  // namespace Zanter
