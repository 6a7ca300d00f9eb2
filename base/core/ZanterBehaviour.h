#pragma once
#include "base/events/HubSubscriptions.h"
#include "engine/object/Component.h"

namespace Zanter {
using namespace Engine;

class ZanterBehaviour;

/// How a behaviour takes part in the update loop. Smaller priorities run earlier, and a negative one leaves the
/// behaviour out of that phase. The usual priority is 1000; screens have 1.
struct ZanterBehaviourRegister {
  Ref<ZanterBehaviour> RBObject;
  bool NeedStart = false;
  int UpdatePrio = -1, FixedUpdatePrio = -1, LateUpdatePrio = -1;

  void Set(ZanterBehaviour* o, bool needstart = false, int updatePrio = -1, int fixedupdatePrio = -1,
           int lateupdatePrio = -1);
  void CopyTo(ZanterBehaviourRegister& other) const { other = *this; }
};

/// Base of all game components. They are called by the game's own loop in the order of their priorities, not by the
/// engine. So the order of updates is known, and the whole match can be paused.
class ZanterBehaviour : public Component {
public:
  /// True if the behaviour is skipped in all phases while the match is paused.
  virtual bool IsPauseable() const { return false; }

  /// Fills in the phases that the behaviour takes part in: `rbr.Set(this, true, 1000);`
  virtual void OnAwake(ZanterBehaviourRegister& rbr) = 0;
  virtual void OnDestroying() = 0;
  /// Called once, before the first call of any phase.
  virtual void OnStart() {}
  virtual void OnUpdate(float /*deltatime*/) {}
  virtual void OnFixedUpdate(float /*deltatime*/) {}
  virtual void OnLateUpdate(float /*deltatime*/) {}
  virtual void OnPause() {}
  virtual void OnUnpause() {}

  void Register(ZanterBehaviourRegister& rbr);
  void UnRegister();
  void OnStartInternal();

protected:
  /// Calls the method whenever the hub event fires, until this behaviour is destroyed:
  /// `Listen<&SpawnDoor::OnMatchStarted>(EventsContainer::Gameplay::MatchStarted)`
  template <auto Method, class HubEventType> void Listen(HubEventType& event) {
    m_hub.Add<Method>(event, OwnerOf(Method));
  }
  /// Ends all subscriptions that were made with Listen.
  void StopListening() { m_hub.Clear(); }

  void AwakeInternal();
  void OnDestroyInternal();
  void WhenEnabled() override;
  void WhenDisabled() override;

private:
  friend class ZanterBehaviourManager;
  void WhenWoken() override { AwakeInternal(); }
  void WhenDestroyed() override { OnDestroyInternal(); }
  template <class T, class R, class... A> T* OwnerOf(R (T::*)(A...)) { return static_cast<T*>(this); }
  template <class T, class R, class... A> const T* OwnerOf(R (T::*)(A...) const) { return static_cast<T*>(this); }

  HubSubscriptions m_hub;
  ZanterBehaviourRegister m_ZanterBehaviourRegister;
  bool m_IsRegistered = false;
  bool m_IsAwake = false;
};

/// Base of the components that take part in rendering.
class ZanterBehaviourEditor : public ZanterBehaviour {};

}  // namespace Zanter
