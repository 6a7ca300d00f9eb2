#pragma once
#include "base/core/Flags.h"
#include "engine/event/Event.h"
#include "shared/netcode/ticks/ControlInputClass.h"
#include "shared/netcode/ticks/GameTime.h"

namespace Zanter {

class BrainBase;

/// Identifies the kinds of services. A brain has at most one of each kind.
enum class BrainServiceID : int32_t {
  AbilityLauncher,
  SwipePad,
  PadControls,
  BillboardTargeting,
  AIAwareness,
  AIBehavior,
  MonkeyBehavior,
  AINavigation,
  LocalAwareness,
  AILookAt,
  AIAbility,
  Count,
};

/// The passes in which a service is called.
enum class BrainServiceUpdateType : int32_t { None = 0, PreUpdate = 1, Update = 2, PostUpdate = 4, CommandTick = 8 };
constexpr bool EnableBitOperators(BrainServiceUpdateType) { return true; }

struct BrainServiceContext {
  ControlInputClass& m_InputToFill;
  float m_DeltaTime;  // seconds
};

/// A part of a brain with a single task, such as locking on to a target. It writes its part of the command.
class BrainServiceBase {
public:
  BrainServiceBase() = default;
  BrainServiceBase(const BrainServiceBase&) = delete;
  virtual ~BrainServiceBase() = default;

  virtual BrainServiceID GetServiceID() const = 0;
  virtual BrainServiceUpdateType GetUpdateType() const = 0;

  virtual void PreUpdate(const BrainServiceContext&) {}  // called before the brain reads the devices
  virtual void Update(const BrainServiceContext&) {}
  virtual void PostUpdate(const BrainServiceContext&) {}
  virtual void CommandTick(const BrainServiceContext&) {}

  bool IsActive() const { return m_OwnerBrain != nullptr; }
  bool IsPaused() const { return m_IsPaused; }
  /// Pauses or resumes the service. What that means depends on the service; its passes are still called.
  void SetPaused(bool isPaused);

  // These add and remove a callback, which is called once per frame when the command is complete.
  BrainServiceBase& RegisterCallbackForPostUpdate(const Event<>::Listener& action);
  BrainServiceBase& UnregisterCallbackForPostUpdate(const Event<>::Listener& action);
  void InvokeDelegates() const { m_DelegatesToCall.Raise(); }

  bool m_ShouldUpdate = true;  // if false, the service isn't called in any pass

protected:
  // m_OwnerBrain is valid in both OnInitialize and OnShutdown.
  virtual void OnInitialize() {}
  virtual void OnShutdown() {}
  virtual void OnPause() {}
  virtual void OnResume() {}

  BrainBase* m_OwnerBrain = nullptr;

private:
  friend class BrainBase;

  Event<> m_DelegatesToCall;
  bool m_IsPaused = false;
};

}  // namespace Zanter
