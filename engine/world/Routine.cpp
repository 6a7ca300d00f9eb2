#include "engine/world/Routine.h"

#include "engine/data/SmallObjectPool.h"
#include "engine/log/Log.h"
#include "engine/world/Clock.h"
#include "engine/world/ThreadPool.h"
#include "engine/world/World.h"

#include <algorithm>
#include <latch>

namespace Engine {

/// The state of a routine: its coroutine frame and what it waits for. Exists as long as a shared_ptr refers to it; the
/// frame is destroyed when the routine ends.
struct Routine::Task : std::enable_shared_from_this<Task> {
  ~Task() { Free(); }

  bool HasEnded() const { return !m_frame; }
  /// Returns whether the object whose method this is has been destroyed. Its memory is still valid then.
  bool HasLostItsObject() const {
    const promise_type& promise = m_frame.promise();
    return promise.m_hasSelf && !promise.m_self;
  }
  void Await(Wait::Kind kind, double seconds = 0);
  void Resume();
  void Stop();
  void Free() {
    if (auto frame = std::exchange(m_frame, nullptr)) frame.destroy();
  }

  std::coroutine_handle<promise_type> m_frame;
  World* m_world = nullptr;  // null until the routine is run
  Component* m_component = nullptr;
  Wait::Kind m_awaits = Wait::Woken;
  double m_due = 0;
  uint64_t m_since = 0;  // number of the frame in which the wait began
  uint32_t m_waits = 0;  // counts the waits, so that a late result of an earlier wait doesn't end the current one
  bool m_running = false, m_stopped = false;
  std::exception_ptr m_error;
  std::vector<std::weak_ptr<Task>> m_waiting;  // routines that await this one
  std::shared_ptr<Task> m_child;               // a routine that was started by awaiting it, and so ends with this one

private:
  void End();
};

void Routine::Task::Await(Wait::Kind kind, double seconds) {
  const Time& time = m_world->GetTime();
  ++m_waits;
  m_awaits = kind;
  m_since = time.Frame();
  m_due = (kind == Wait::Time ? time.Total() : time.RealTotal()) + seconds;
}

void Routine::Task::Resume() {
  if (HasLostItsObject()) return Stop();
  const auto keep = shared_from_this();
  m_running = true;
  m_frame.resume();
  m_running = false;
  if (m_frame.done() || m_stopped) End();
}

void Routine::Task::Stop() {
  if (HasEnded()) return;
  m_stopped = true;
  if (!m_running) End();
}

void Routine::Task::End() {
  const auto keep = shared_from_this();
  Free();
  if (const auto child = std::exchange(m_child, nullptr)) child->Stop();
  bool isHandled = false;
  for (const auto& waiting : std::exchange(m_waiting, {})) {
    const auto task = waiting.lock();
    if (!task || task->HasEnded() || task->m_stopped) continue;
    isHandled = true;
    task->m_child = nullptr;
    if (!task->m_running) task->Resume();  // a running one has just started this one, and continues by itself
  }
  if (!m_error || isHandled) return;
  try {
    std::rethrow_exception(m_error);
  } catch (...) { LogCurrentException(); }
}

void* Routine::promise_type::operator new(size_t size) { return SmallObjectPool()->allocate(size); }
void Routine::promise_type::operator delete(void* frame, size_t size) { SmallObjectPool()->deallocate(frame, size); }

Routine::promise_type::promise_type() = default;

Routine Routine::promise_type::get_return_object() {
  auto task = std::allocate_shared<Task>(std::pmr::polymorphic_allocator<Task>(SmallObjectPool()));
  task->m_frame = std::coroutine_handle<promise_type>::from_promise(*this);
  m_task = task.get();
  return Routine(std::move(task));
}

void Routine::promise_type::unhandled_exception() { m_task->m_error = std::current_exception(); }

void Wait::await_suspend(std::coroutine_handle<Routine::promise_type> waiting) const {
  waiting.promise().m_task->Await(m_kind, m_seconds);
}

bool Routine::Awaiter::await_ready() const { return !m_awaited || m_awaited->HasEnded(); }

bool Routine::Awaiter::await_suspend(std::coroutine_handle<promise_type> waiting) {
  Task& task = *waiting.promise().m_task;
  task.Await(Wait::Woken);
  m_awaited->m_waiting.push_back(task.weak_from_this());
  if (task.m_stopped || m_awaited->m_world) return true;
  task.m_child = m_awaited;
  task.m_world->Run(Routine(m_awaited), task.m_component);
  return !m_awaited->HasEnded() || task.m_stopped;  // false if it ended without waiting: continue immediately
}

void Routine::Awaiter::await_resume() const {
  if (m_awaited && m_awaited->m_error) std::rethrow_exception(m_awaited->m_error);
}

RoutineHandle::operator bool() const { return m_task && !m_task->HasEnded(); }

void RoutineHandle::Stop() {
  if (m_task) m_task->Stop();
}

World& WorldOf(std::coroutine_handle<Routine::promise_type> waiting) { return *waiting.promise().m_task->m_world; }

std::function<void()> ResumeLater(std::coroutine_handle<Routine::promise_type> waiting) {
  Routine::Task& task = *waiting.promise().m_task;
  task.Await(Wait::Woken);
  const auto resume = [task = task.weak_from_this(), wait = task.m_waits] {
    const auto alive = task.lock();
    if (alive && !alive->HasEnded() && alive->m_waits == wait) alive->Resume();
  };
  return [inbox = std::weak_ptr(task.m_world->m_inbox), resume] {
    if (const auto open = inbox.lock()) open->Post(resume);
  };
}

void RunOnWorker(std::coroutine_handle<Routine::promise_type> waiting, std::function<void()> work) {
  World& world = *waiting.promise().m_task->m_world;
  if (!world.m_workers) world.m_workers = std::make_unique<ThreadPool>(2);
  const auto done = std::make_shared<std::latch>(1);
  world.m_workers->Enqueue([work = std::move(work), resume = ResumeLater(waiting), done] {
    work();
    resume();
    done->count_down();
  });
  // With a stepped clock, waits for the worker, so that the frame in which the routine resumes doesn't depend on the
  // speed of threads.
  if (dynamic_cast<SteppedClock*>(&world.GetClock())) done->wait();
}

// Running routines in a world

RoutineHandle World::Run(Routine routine, Component* on) {
  const auto task = std::move(routine.m_task);
  if (m_quitting || task->m_world) return RoutineHandle(task->m_world ? task : nullptr);
  task->m_world = this;
  task->m_component = on;
  if (on) on->m_hasRoutines = true;
  m_newRoutines.push_back(task);
  task->Resume();
  return RoutineHandle(task);
}

void World::StopRoutinesOf(const Component& component) {
  const auto each = [&](auto act) {
    for (auto* list : {&m_routines, &m_newRoutines}) {
      for (size_t i = 0; i < list->size(); ++i) {
        if (const auto task = (*list)[i]; task->m_component == &component) act(*task);
      }
    }
  };
  // All are marked first, as otherwise a routine would continue when one that it awaits ends.
  each([](Routine::Task& task) { task.m_stopped = true; });
  each([](Routine::Task& task) { task.Stop(); });
}

void World::Resume(bool atFrameEnd) {
  m_routines.insert(m_routines.end(), m_newRoutines.begin(), m_newRoutines.end());
  m_newRoutines.clear();
  const auto isDue = [&](const Routine::Task& task) {
    if (task.m_awaits == Wait::FrameEnd) return atFrameEnd;
    if (atFrameEnd || task.m_since == m_time.Frame()) return false;
    constexpr double RoundingError = 1e-9;
    switch (task.m_awaits) {
      case Wait::Frame: return true;
      case Wait::Time: return m_time.Total() >= task.m_due - RoundingError;
      case Wait::RealTime: return m_time.RealTotal() >= task.m_due - RoundingError;
      default: return false;
    }
  };
  for (size_t i = 0; i < m_routines.size(); ++i) {
    Routine::Task& task = *m_routines[i];
    if (task.HasEnded()) continue;
    if (task.HasLostItsObject()) {
      task.Stop();
    } else if (isDue(task)) {
      task.Resume();
    }
  }
  std::erase_if(m_routines, [](const auto& task) { return task->HasEnded(); });
}

size_t World::CountRoutines() const {
  size_t count = 0;
  for (auto* list : {&m_routines, &m_newRoutines}) {
    count += size_t(std::count_if(list->begin(), list->end(), [](auto& task) { return !task->HasEnded(); }));
  }
  return count;
}

static Routine CallAfter(double seconds, Callback<void()> call) {
  co_await Seconds(seconds);
  call();
}

static Routine CallEvery(double seconds, Callback<void()> call) {
  while (true) {
    co_await Seconds(seconds);
    call();
  }
}

RoutineHandle World::After(double seconds, Callback<void()> call) { return Run(CallAfter(seconds, std::move(call))); }
RoutineHandle World::Every(double seconds, Callback<void()> call) { return Run(CallEvery(seconds, std::move(call))); }
RoutineHandle Component::After(double seconds, Callback<void()> call) {
  return Run(CallAfter(seconds, std::move(call)));
}
RoutineHandle Component::Every(double seconds, Callback<void()> call) {
  return Run(CallEvery(seconds, std::move(call)));
}

}  // namespace Engine
