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
    Change([&](Members& members) { members.push_back(std::make_shared<Member>(listener)); });
  }
  /// Removes the last listener that equals this one.
  void Remove(const Listener& listener) {
    std::shared_ptr<Member> left;
    Change([&](Members& members) {
      const auto found =
          std::find_if(members.rbegin(), members.rend(), [&](auto& member) { return member->m_listener == listener; });
      if (found == members.rend()) return;
      left = *found;
      members.erase(std::next(found).base());
    });
    if (!left) return;
    left->m_hasLeft = true;
    if (s_depth == 0) std::unique_lock waitForCalls(left->m_calls);
  }
  /// True if the calling thread is inside a listener of an event of this type.
  static bool IsInListener() { return s_depth > 0; }
  bool HasListeners() const { return m_hasMembers.load(std::memory_order_relaxed); }

  void Raise(A... a) const {
    if (!HasListeners()) return;
    const auto members = Current();
    for (const auto& member : *members) {
      std::shared_lock call(member->m_calls);
      if (member->m_hasLeft) continue;
      ++s_depth;
      try {
        member->m_listener(a...);
      } catch (...) { LogCurrentException(); }
      --s_depth;
    }
  }

private:
  struct Member {
    explicit Member(const Listener& listener) : m_listener(listener) {}
    const Listener m_listener;
    std::shared_mutex m_calls;
    std::atomic<bool> m_hasLeft = false;
  };
  using Members = std::vector<std::shared_ptr<Member>>;

  std::shared_ptr<const Members> Current() const {
    std::lock_guard lock(m_lock);
    return m_members;
  }
  /// Replaces the list by a changed copy, as other threads may be iterating over the old one.
  template <class F> void Change(F change) {
    std::lock_guard lock(m_lock);
    auto next = std::make_shared<Members>(*m_members);
    change(*next);
    m_hasMembers = !next->empty();
    m_members = std::move(next);
  }

  static inline thread_local int s_depth = 0;  // number of nested listener calls on this thread
  mutable std::mutex m_lock;
  std::shared_ptr<const Members> m_members = std::make_shared<Members>();
  std::atomic<bool> m_hasMembers = false;
};

}  // namespace Engine
