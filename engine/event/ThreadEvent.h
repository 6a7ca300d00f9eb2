#pragma once
#include "engine/event/Callback.h"
#include "engine/log/Log.h"

#include <algorithm>
#include <atomic>
#include <memory>
#include <mutex>
#include <shared_mutex>
#include <vector>

namespace Engine {

/// An event that can be raised, and its listeners added and removed, on any thread. Listeners run on the thread that
/// raises the event, possibly on several threads at the same time. An exception in one listener is logged and doesn't
/// affect the others. Remove waits until calls on other threads have returned, so that the listener's owner can be
/// destroyed safely. (Inside a listener, Remove doesn't wait.)
template <class... A> class ThreadEvent {
public:
  using Listener = Callback<void(A...)>;

  void Add(const Listener& listener) {
    Change([&](Subscriptions& subscriptions) { subscriptions.push_back(std::make_shared<Subscription>(listener)); });
  }
  /// Removes the last listener that equals this one.
  void Remove(const Listener& listener) {
    std::shared_ptr<Subscription> removed;
    Change([&](Subscriptions& subscriptions) {
      const auto found = std::find_if(subscriptions.rbegin(), subscriptions.rend(),
                                      [&](auto& subscription) { return subscription->m_listener == listener; });
      if (found == subscriptions.rend()) return;
      removed = *found;
      subscriptions.erase(std::next(found).base());
    });
    if (!removed) return;
    removed->m_isRemoved = true;
    if (s_depth == 0) std::unique_lock waitForCalls(removed->m_calls);
  }
  /// True if the calling thread is inside a listener of an event of this type.
  static bool IsInListener() { return s_depth > 0; }
  bool HasListeners() const { return m_hasSubscriptions.load(std::memory_order_relaxed); }

  void Raise(A... a) const {
    if (!HasListeners()) return;
    const auto subscriptions = Current();
    for (const auto& subscription : *subscriptions) {
      std::shared_lock call(subscription->m_calls);
      if (subscription->m_isRemoved) continue;
      ++s_depth;
      try {
        subscription->m_listener(a...);
      } catch (...) { LogCurrentException(); }
      --s_depth;
    }
  }

private:
  struct Subscription {
    explicit Subscription(const Listener& listener) : m_listener(listener) {}
    const Listener m_listener;
    std::shared_mutex m_calls;
    std::atomic<bool> m_isRemoved = false;
  };
  using Subscriptions = std::vector<std::shared_ptr<Subscription>>;

  std::shared_ptr<const Subscriptions> Current() const {
    std::lock_guard lock(m_lock);
    return m_subscriptions;
  }
  /// Replaces the list by a changed copy, as other threads may be iterating over the old one.
  template <class F> void Change(F change) {
    std::lock_guard lock(m_lock);
    auto next = std::make_shared<Subscriptions>(*m_subscriptions);
    change(*next);
    m_hasSubscriptions = !next->empty();
    m_subscriptions = std::move(next);
  }

  static inline thread_local int s_depth = 0;  // number of nested listener calls on this thread
  mutable std::mutex m_lock;
  std::shared_ptr<const Subscriptions> m_subscriptions = std::make_shared<Subscriptions>();
  std::atomic<bool> m_hasSubscriptions = false;
};

}  // namespace Engine
