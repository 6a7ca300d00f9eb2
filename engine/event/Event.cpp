#include "engine/event/Event.h"

#include <algorithm>
#include <bit>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

struct EventBase::Stored : List {
  std::vector<CallBase> m_calls;
  size_t m_fromFile = 0;     // so many calls at the beginning come from a file
  Stored* m_next = nullptr;  // among the replaced or the spare ones

  /// One with room for so many calls. These two are called with the lock.
  static Stored* Take(size_t count) {
    const size_t room = std::bit_ceil(count);
    if (Spares* spares = SparesFor(room); spares && spares->m_first) {
      --spares->m_count;
      return std::exchange(spares->m_first, spares->m_first->m_next);
    }
    auto list = std::make_unique<Stored>();
    list->m_calls.reserve(room);
    return list.release();
  }
  static void GiveBack(Stored* emptied) {
    Spares* spares = SparesFor(emptied->m_calls.capacity());
    if (!spares || spares->m_count == MostSpares) return delete emptied;
    ++spares->m_count;
    emptied->m_next = std::exchange(spares->m_first, emptied);
  }

  static inline constinit Stored* s_replaced = nullptr;  // somebody may still be walking these

private:
  /// Lists are used again, so that who joins and leaves during a match allocates nothing.
  struct Spares {
    Stored* m_first;
    int m_count;
  };
  static constexpr int MostSpares = 32;  // of each size
  static Spares* SparesFor(size_t room) {
    static constinit Spares bySize[10] = {};
    const size_t size = size_t(std::countr_zero(room));
    return size < std::size(bySize) ? &bySize[size] : nullptr;
  }
};

namespace {

constinit std::mutex s_changes;  // they are rare and short: one lock serves all events
const std::thread::id s_mainThread = std::this_thread::get_id();

}  // namespace

void EventBase::FreeReplaced() {
  if (s_raising) return;
  std::unique_lock lock(s_changes);
  while (Stored* list = Stored::s_replaced) {
    Stored::s_replaced = list->m_next;
    lock.unlock();
    list->m_calls.clear();  // a capture's destructor may change events
    lock.lock();
    Stored::GiveBack(list);
  }
}

/// `change` adds one call at most.
template <class F> void EventBase::Change(F change) {
  {
    std::lock_guard lock(s_changes);
    auto* old = static_cast<Stored*>(const_cast<List*>(m_list.load(std::memory_order_relaxed)));
    const size_t count = old ? old->m_calls.size() : 0;
    Stored* next = Stored::Take(count + 1);
    next->m_fromFile = old ? old->m_fromFile : 0;
    if (old) next->m_calls = old->m_calls;
    change(*next);
    s_calls += ptrdiff_t(next->m_calls.size()) - ptrdiff_t(count);
    next->m_begin = next->m_calls.data();
    next->m_end = next->m_begin + next->m_calls.size();
    m_list.store(next->m_calls.empty() ? nullptr : next, std::memory_order_release);
    if (next->m_calls.empty()) Stored::GiveBack(next);
    if (old) old->m_next = std::exchange(Stored::s_replaced, old);
  }
  if (std::this_thread::get_id() == s_mainThread) FreeReplaced();
}

void EventBase::AddCall(const CallBase& call, bool fromFile) {
  if (!call) return;
  Change([&](Stored& list) {
    if (fromFile) {
      list.m_calls.insert(list.m_calls.begin() + ptrdiff_t(list.m_fromFile++), call);
    } else {
      list.m_calls.push_back(call);
    }
  });
}

bool EventBase::RemoveCall(const CallBase& call) {
  bool removed = false;
  Change([&](Stored& list) {
    for (size_t i = list.m_calls.size(); i-- > list.m_fromFile && !removed;) {
      if (!(list.m_calls[i] == call)) continue;
      list.m_calls.erase(list.m_calls.begin() + ptrdiff_t(i));
      removed = true;
    }
  });
  return removed;
}

void EventBase::RemoveCallsOf(const void* owner) {
  Change([&](Stored& list) {
    const auto begin = list.m_calls.begin() + ptrdiff_t(list.m_fromFile);
    list.m_calls.erase(
        std::remove_if(begin, list.m_calls.end(), [&](const CallBase& call) { return call.Target() == owner; }),
        list.m_calls.end());
  });
}

void EventBase::Clear() {
  if (m_list.load(std::memory_order_relaxed)) Change([](Stored& list) { list.m_calls.resize(list.m_fromFile); });
}

EventBase::~EventBase() {
  if (m_list.load(std::memory_order_relaxed)) Change([](Stored& list) { list.m_calls.clear(); });
}

size_t EventBase::Count() const {
  Reading listeners(*this);
  return size_t(listeners.end() - listeners.begin());
}

}  // namespace Engine
