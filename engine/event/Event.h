#pragma once
#include "engine/event/Callback.h"
#include "engine/log/Log.h"

#include <algorithm>
#include <atomic>

namespace Engine {

/// The listeners of an event, in an immutable list. Listeners can be added and removed on any thread, which creates a
/// new list. Events are raised on the main thread, without a lock or an allocation. Replaced lists are freed only while
/// no event is being raised, so a listener may even destroy the event that called it.
class EventBase {
public:
  EventBase() = default;
  EventBase(const EventBase&) {}  // listeners are not copied
  EventBase& operator=(const EventBase&) { return *this; }
  ~EventBase();

  /// Removes the listeners that were added by code. Those that a content file lists stay.
  void Clear();
  /// Removes every listener that belongs to the object.
  template <class T> void RemoveAllOf(const T* target) { RemoveListenersOf(CallbackBase::MostDerived(target)); }
  size_t Count() const;
  /// Number of listeners of all events together.
  static size_t CountAll() { return size_t(s_listeners.load(std::memory_order_relaxed)); }

  /// Adds a listener that a content file lists. Such listeners run before all others and can't be removed.
  void AddFromFile(const CallbackBase& listener) { AddListener(listener, true); }

  /// Frees lists that have been replaced. Call once a frame on the main thread.
  static void FreeReplaced();

protected:
  struct List {
    const CallbackBase *m_begin, *m_end;
  };
  /// The list as it was when raising the event began.
  class Snapshot {
  public:
    explicit Snapshot(const EventBase& event) : m_list(event.m_list.load(std::memory_order_acquire)) { ++s_raising; }
    ~Snapshot() { --s_raising; }
    const CallbackBase* begin() const { return m_list ? m_list->m_begin : nullptr; }
    const CallbackBase* end() const { return m_list ? m_list->m_end : nullptr; }

  private:
    const List* m_list;
  };

  void AddListener(const CallbackBase& listener, bool fromFile = false);
  bool RemoveListener(const CallbackBase& listener);
  void RemoveListenersOf(const void* owner);

private:
  struct Stored;
  template <class F> void Change(F change);

  static inline constinit int s_raising = 0;  // main thread only
  static inline constinit std::atomic<ptrdiff_t> s_listeners = 0;
  std::atomic<const List*> m_list = nullptr;
};

/// An event with listeners: `Event<int, float> m_scored;`. Raising it calls the listeners immediately, in the order in
/// which they were added. Adding or removing listeners during the call takes effect the next time. Listeners of a
/// destroyed scene object are skipped; plain objects must remove theirs themselves.
template <class... A> class Event : public EventBase {
public:
  using Listener = Callback<void(A...)>;

  void Add(const Listener& listener) { AddListener(listener); }
  template <class F>
  requires(!std::derived_from<F, CallbackBase>) void Add(F f) {
    static_assert(std::is_convertible_v<F, void (*)(A...)>,
                  "a lambda with captures may outlive what it captured: Add(Bind(this, lambda))");
    AddListener(Listener(f));
  }
  /// Removes the last listener that equals this one. Returns false if there is none.
  bool Remove(const Listener& listener) { return RemoveListener(listener); }
  bool Has(const Listener& listener) const {
    const Snapshot listeners(*this);
    return std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
  }

  /// Calls the listeners. An exception in one is logged, and the next one runs.
  void Raise(A... a) const {
    for (Snapshot listeners(*this); const CallbackBase& listener : listeners) {
      try {
        static_cast<const Listener&>(listener).Invoke(a...);
      } catch (...) { LogCurrentException(); }
    }
  }
  /// Calls the listeners. An exception in one is passed to the caller, and the remaining ones don't run.
  void RaiseThrough(A... a) const {
    const Snapshot listeners(*this);
#pragma GCC unroll 2  // a fifth faster with short listeners
    for (const CallbackBase& listener : listeners) static_cast<const Listener&>(listener).Invoke(a...);
  }
};

}  // namespace Engine
