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

/// Controls one pawn. It owns the next command of the pawn. Its services write the command, in the order of their
/// activation.
///
/// A derived class registers its services in its constructor. Services may use the derived class until they are shut
/// down, so its destructor must call ShutDownServices first.
class BrainBase : public IPawnBrain {
public:
  enum class ServiceStatus : int32_t { Active, Inactive };

  BrainBase(PawnBase& pawn, const Engine::Time& time);
  BrainBase(const BrainBase&) = delete;
  ~BrainBase() override { ShutDownServices(); }

  void RegisterService(std::unique_ptr<BrainServiceBase> service, ServiceStatus status = ServiceStatus::Inactive);
  void ActivateService(BrainServiceID id);
  void DeactivateService(BrainServiceID id);
  /// Returns a registered service, or null if there is none with this id.
  BrainServiceBase* GetService(BrainServiceID id) const final;
  BrainServiceBase* RegisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) final;
  void UnregisterToBrainServiceCallback(BrainServiceID id, const Event<>::Listener& action) final;

  void OnUpdate(float deltaTime) final;
  void OnCommandTick(const GameTime& commandTime) final;

  PawnBase& Pawn() const { return m_PawnBase; }
  /// The pawn as a skater, or null if it isn't one.
  Zanter::PawnProto* PawnProto() const { return m_PawnProto; }
  const ControlInputClass& NewInput() const { return m_newInput; }
  ControlInputClass& NewInput() { return m_newInput; }
  bool CanBePaused() const;
  /// Position of the goal in a running match with a ball, otherwise zero.
  static Vec3 GetGoalPosition();
  /// Returns a description for logs.
  std::string ToString() const;

  // These compare with the last command that the pawn got. They accept both types of buttons.
  template <class Button> bool HasJustBeenPressed(Button button) const { return IsNew(button, true); }
  template <class Button> bool HasJustBeenReleased(Button button) const { return IsNew(button, false); }
  /// Seconds since the button was last pressed, or since the game started if it never was.
  double GetTimeButtonHeld(ButtonType button) const;

protected:
  // These are called after the services of their pass, except PreCommandTickInternal. The first one is the right place
  // to read input devices. Its base version records which buttons were pressed since the last command.
  virtual void PreUpdateInternal(float deltaTime);
  virtual void UpdateInternal(float /*deltaTime*/) {}
  virtual void PostUpdateInternal(float /*deltaTime*/) {}

  virtual void PreCommandTickInternal(const GameTime& /*commandTime*/) {}  // called before the services
  virtual void CommandTickInternal(const GameTime& /*commandTime*/) {}
  virtual void PostCommandTickInternal(const GameTime& /*commandTime*/) {}

  void ShutDownServices();

  ControlInputClass m_newInput;

private:
  using ServiceList = std::vector<BrainServiceBase*>;

  /// Calls `visit` for the lists that contain the service while it is active.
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
  // In the order of their activation: all active services, and those of each pass.
  ServiceList m_ActiveServices;
  ServiceList m_ServicePreUpdateList, m_ServiceUpdateList, m_ServicePostUpdateList, m_ServiceCommandTickList;
  std::array<double, size_t(ButtonType::Count)> m_buttonTimeButtonPressed{};
};

}  // namespace Zanter
