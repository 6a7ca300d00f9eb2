#include "engine/event/Event.h"

#include <algorithm>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

struct EventBase::Stored : List {
  std::vector<CallBase> m_calls;
  size_t m_fromFile = 0;  // so many calls at the beginning come from a file
};

namespace {

/// Changes are rare and short: one lock serves all events. It also guards the lists that somebody may still be walking.
struct Changes {
  std::mutex m_lock;
  std::vector<std::shared_ptr<const void>> m_replaced;
};
Changes& AllChanges() {
  static Changes& changes = *new Changes;  // events of static storage may outlive everything else
  return changes;
}

const std::thread::id s_mainThread = std::this_thread::get_id();

}  // namespace

void EventBase::FreeReplaced() {
  if (s_raising) return;
  std::vector<std::shared_ptr<const void>> free;  // goes after the lock: a capture's destructor may change events
  std::lock_guard lock(AllChanges().m_lock);
  free.swap(AllChanges().m_replaced);
}

template <class F> void EventBase::Change(F change) {
  {
    std::lock_guard lock(AllChanges().m_lock);
    auto* old = static_cast<const Stored*>(m_list.load(std::memory_order_relaxed));
    auto next = old ? std::make_unique<Stored>(*old) : std::make_unique<Stored>();
    change(*next);
    s_calls += ptrdiff_t(next->m_calls.size()) - ptrdiff_t(old ? old->m_calls.size() : 0);
    next->m_begin = next->m_calls.data();
    next->m_end = next->m_begin + next->m_calls.size();
    m_list.store(next->m_calls.empty() ? nullptr : next.release(), std::memory_order_release);
    if (old) AllChanges().m_replaced.emplace_back(old, [](const Stored* list) { delete list; });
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
