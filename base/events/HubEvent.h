#pragma once
#include "base/events/HubSubscriber.h"
#include "engine/event/Event.h"

namespace Zanter {
using namespace Engine;

/// One event of the hub (EventsContainer). Subscribe when you come to life, unsubscribe with the same method in the
/// tear-down that mirrors it:
///
///     EventsContainer::Gameplay::ZoneCaptured.Subscribe<&Minimap::OnZoneCaptured>(this);
///
/// Handlers run at once, in the order of their subscription, on the firer's thread. Who subscribes or leaves during a
/// firing does so for the next one. An error in a handler goes to the firer, and the handlers after it aren't called.
/// Any thread may subscribe and unsubscribe.
///
/// A scene object is skipped once it is gone. A plain object derives from HubSubscriber and unsubscribes itself.
template <class... A> class HubEvent {
public:
  template <auto Method, class T> void Subscribe(T* object) {
    CheckSubscriber<T>();
    if constexpr (std::derived_from<T, HubSubscriber>) object->Joined();
    m_event.Add(Bind<Method>(object));
  }
  /// Removes the last subscription of that method of that object.
  template <auto Method, class T> void Unsubscribe(T* object) {
    CheckSubscriber<T>();
    [[maybe_unused]] const bool removed = m_event.Remove(Bind<Method>(object));
    if constexpr (std::derived_from<T, HubSubscriber>) {
      if (removed) object->Left(m_firing);
    }
  }
  void Subscribe(void (*function)(A...)) { m_event.Add(function); }
  void Unsubscribe(void (*function)(A...)) { m_event.Remove(Call<void(A...)>(function)); }

  /// Only the hub's Fire… operations call this.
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
