#pragma once
#include "base/events/HubSubscriber.h"
#include "engine/event/Event.h"

namespace Zanter {
using namespace Engine;

/// One event of the hub (EventsContainer). A ZanterBehaviour subscribes with Listen, other objects with a
/// HubSubscriptions member. Both unsubscribe by themselves:
///
///     Listen<&Minimap::OnZoneCaptured>(EventsContainer::Gameplay::ZoneCaptured);
///
/// Fire calls the handlers immediately on the caller's thread, in the order of their subscription. Subscribing or
/// unsubscribing inside a handler takes effect from the next Fire. An exception in a handler reaches the caller of
/// Fire, and the remaining handlers aren't called. Any thread may subscribe and unsubscribe.
///
/// A scene object is skipped once it is destroyed. A plain object must also derive from HubSubscriber.
template <class... A> class HubEvent {
public:
  template <auto Method, class T> void Subscribe(T* object) {
    CheckSubscriber<T>();
    if constexpr (std::derived_from<T, HubSubscriber>) object->OnSubscribed();
    m_event.Add(Bind<Method>(object));
  }
  /// Removes the latest subscription of this method and object.
  template <auto Method, class T> void Unsubscribe(T* object) {
    CheckSubscriber<T>();
    [[maybe_unused]] const bool removed = m_event.Remove(Bind<Method>(object));
    if constexpr (std::derived_from<T, HubSubscriber>) {
      if (removed) object->OnUnsubscribed(m_firing);
    }
  }
  void Subscribe(void (*function)(A...)) { m_event.Add(function); }
  void Unsubscribe(void (*function)(A...)) { m_event.Remove(Callback<void(A...)>(function)); }

  /// Raises the event. Only the hub's Fire… functions call this.
  void Fire(A... arguments) const {
    const HubFiring::Scope firing(m_firing);
    m_event.RaiseThrough(arguments...);
  }

private:
  template <class T> static constexpr void CheckSubscriber() {
    static_assert(std::derived_from<T, Object> || std::derived_from<T, HubSubscriber>,
                  "a plain object that listens to the hub derives from HubSubscriber");
  }

  Event<A...> m_event;
  [[no_unique_address]] mutable HubFiring m_firing;
};

}  // namespace Zanter
