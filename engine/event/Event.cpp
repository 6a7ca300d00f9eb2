#include "engine/event/Event.h"

#include <algorithm>
#include <bit>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

struct EventBase::Stored : List {
  std::vector<CallbackBase> m_listeners;
  size_t m_fromFile = 0;     // number of listeners at the beginning that come from a content file
  Stored* m_next = nullptr;  // next list among the replaced or the spare ones

  /// Returns an empty list with this capacity. Call this and Recycle only while holding s_changes.
  static Stored* Take(size_t count) {
    const size_t room = std::bit_ceil(count);
    if (FreeList* freeList = FreeListFor(room); freeList && freeList->m_first) {
      --freeList->m_count;
      return std::exchange(freeList->m_first, freeList->m_first->m_next);
    }
    auto list = std::make_unique<Stored>();
    list->m_listeners.reserve(room);
    return list.release();
  }
  static void Recycle(Stored* emptied) {
    FreeList* freeList = FreeListFor(emptied->m_listeners.capacity());
    if (!freeList || freeList->m_count == MaxFree) return delete emptied;
    ++freeList->m_count;
    emptied->m_next = std::exchange(freeList->m_first, emptied);
  }

  static inline constinit Stored* s_replaced = nullptr;  // lists that may still be in use by a loop

private:
  /// Lists for reuse, so that adding and removing listeners during a match doesn't allocate.
  struct FreeList {
    Stored* m_first;
    int m_count;
  };
  static constexpr int MaxFree = 32;  // maximum number of spare lists of each size
  static FreeList* FreeListFor(size_t room) {
    static constinit FreeList bySize[10] = {};
    const size_t size = size_t(std::countr_zero(room));
    return size < std::size(bySize) ? &bySize[size] : nullptr;
  }
};

namespace {

constinit std::mutex s_changes;  // changes are rare and short, so all events share one lock
const std::thread::id s_mainThread = std::this_thread::get_id();

}  // namespace

void EventBase::FreeReplaced() {
  if (s_raising) return;
  std::unique_lock lock(s_changes);
  while (Stored* list = Stored::s_replaced) {
    Stored::s_replaced = list->m_next;
    lock.unlock();
    list->m_listeners.clear();  // the lock is released, as the destructor of a captured object may change events
    lock.lock();
    Stored::Recycle(list);
  }
}

/// Replaces the list by a copy that `change` has modified. `change` may add at most one listener.
template <class F> void EventBase::Change(F change) {
  {
    std::lock_guard lock(s_changes);
    auto* old = static_cast<Stored*>(const_cast<List*>(m_list.load(std::memory_order_relaxed)));
    const size_t count = old ? old->m_listeners.size() : 0;
    Stored* next = Stored::Take(count + 1);
    next->m_fromFile = old ? old->m_fromFile : 0;
    if (old) next->m_listeners = old->m_listeners;
    change(*next);
    s_listeners += ptrdiff_t(next->m_listeners.size()) - ptrdiff_t(count);
    next->m_begin = next->m_listeners.data();
    next->m_end = next->m_begin + next->m_listeners.size();
    m_list.store(next->m_listeners.empty() ? nullptr : next, std::memory_order_release);
    if (next->m_listeners.empty()) Stored::Recycle(next);
    if (old) old->m_next = std::exchange(Stored::s_replaced, old);
  }
  if (std::this_thread::get_id() == s_mainThread) FreeReplaced();
}

void EventBase::AddListener(const CallbackBase& listener, bool fromFile) {
  if (!listener) return;
  Change([&](Stored& list) {
    if (fromFile) {
      list.m_listeners.insert(list.m_listeners.begin() + ptrdiff_t(list.m_fromFile++), listener);
    } else {
      list.m_listeners.push_back(listener);
    }
  });
}

bool EventBase::RemoveListener(const CallbackBase& listener) {
  bool removed = false;
  Change([&](Stored& list) {
    for (size_t i = list.m_listeners.size(); i-- > list.m_fromFile && !removed;) {
      if (!(list.m_listeners[i] == listener)) continue;
      list.m_listeners.erase(list.m_listeners.begin() + ptrdiff_t(i));
      removed = true;
    }
  });
  return removed;
}

void EventBase::RemoveListenersOf(const void* owner) {
  Change([&](Stored& list) {
    const auto begin = list.m_listeners.begin() + ptrdiff_t(list.m_fromFile);
    list.m_listeners.erase(std::remove_if(begin, list.m_listeners.end(),
                                          [&](const CallbackBase& listener) { return listener.Target() == owner; }),
                           list.m_listeners.end());
  });
}

void EventBase::Clear() {
  if (m_list.load(std::memory_order_relaxed)) Change([](Stored& list) { list.m_listeners.resize(list.m_fromFile); });
}

EventBase::~EventBase() {
  if (m_list.load(std::memory_order_relaxed)) Change([](Stored& list) { list.m_listeners.clear(); });
}

size_t EventBase::Count() const {
  Snapshot listeners(*this);
  return size_t(listeners.end() - listeners.begin());
}

}  // namespace Engine
