#pragma once
#include "engine/object/Object.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

class Component;
class World;

/// A coroutine: work that takes more than one frame, written as one function.
///
///     Routine Hud::Flash(std::string text, float seconds) {      // arguments are values: the caller moves on
///       m_line->SetText(text);
///       co_await Seconds(seconds);
///       auto work = Background([text] { return Translate(text); });   // what is awaited has a name,
///       auto translation = co_await work;                             // and so has its result
///       m_line->SetText(translation);
///     }
///     RoutineHandle m_flash = Run(Flash("Captured", 2));               // m_flash.Stop()
///
/// A routine starts when it is passed to Run or awaited, and then runs immediately up to its first wait. Routines that
/// are due resume in the order in which they were started. A routine ends early when the component that ran it is
/// disabled, or when the object whose method it is has been destroyed; the destructors of its local variables run. An
/// exception goes to the routine that awaits this one, or to the log if there is none.
class [[nodiscard]] Routine {
public:
  struct Task;
  struct promise_type;
  /// Lets a routine wait until another one has ended.
  struct Awaiter {
    std::shared_ptr<Task> m_awaited;
    bool await_ready() const;
    bool await_suspend(std::coroutine_handle<promise_type> waiting);
    void await_resume() const;
  };
  Awaiter operator co_await() const { return {m_task}; }

private:
  friend class World;
  friend class RoutineHandle;
  explicit Routine(std::shared_ptr<Task> task) : m_task(std::move(task)) {}
  std::shared_ptr<Task> m_task;
};

/// A handle to a started routine. Destroying the handle doesn't stop the routine.
class RoutineHandle {
public:
  RoutineHandle() = default;
  /// True until the routine has ended.
  explicit operator bool() const;
  /// Ends the routine immediately. A routine that stops itself ends at its next wait.
  void Stop();
  Routine::Awaiter operator co_await() const { return {m_task}; }

private:
  friend class World;
  explicit RoutineHandle(std::shared_ptr<Routine::Task> task) : m_task(std::move(task)) {}
  std::shared_ptr<Routine::Task> m_task;
};

/// The awaitable that Seconds, RealSeconds, NextFrame and EndOfFrame return.
struct Wait {
  enum Kind : uint8_t { Time, RealTime, Frame, FrameEnd, Woken };
  Kind m_kind;
  double m_seconds = 0;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) const;
  void await_resume() const {}
};
/// Waits for scaled game time, at least until the next frame.
inline Wait Seconds(double seconds) { return {Wait::Time, seconds}; }
/// Waits for real time, also while the game is paused (a time scale of 0).
inline Wait RealSeconds(double seconds) { return {Wait::RealTime, seconds}; }
inline Wait NextFrame() { return {Wait::Frame}; }
/// Waits until this frame has been drawn and the objects marked by Destroy are gone.
inline Wait EndOfFrame() { return {Wait::FrameEnd}; }

/// Returns the world in which a routine runs. For awaitables that other modules define, such as Fetch.
World& WorldOf(std::coroutine_handle<Routine::promise_type> waiting);
/// Returns a function that resumes a routine which waits for something outside the world, such as the response of a
/// server. The function may be called from any thread and at any time, even after the routine has ended. The routine
/// resumes when the world's inbox is next delivered.
std::function<void()> ResumeLater(std::coroutine_handle<Routine::promise_type> waiting);
/// Runs a function on one of the world's worker threads, then resumes the routine.
void RunOnWorker(std::coroutine_handle<Routine::promise_type> waiting, std::function<void()> work);

/// The awaitable that Background returns. Awaiting it returns the function's result or rethrows its exception.
template <class F> struct BackgroundWork {
  using Result = std::invoke_result_t<F&>;
  struct Shared {
    explicit Shared(F work) : m_work(std::move(work)) {}
    F m_work;
    std::optional<Result> m_result;
    std::exception_ptr m_error;
  };
  std::shared_ptr<Shared> m_shared;  // outlives a stopped routine, as the worker may still use it

  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) {
    RunOnWorker(waiting, [shared = m_shared] {
      try {
        shared->m_result = shared->m_work();
      } catch (...) { shared->m_error = std::current_exception(); }
    });
  }
  Result await_resume() {
    if (m_shared->m_error) std::rethrow_exception(m_shared->m_error);
    return std::move(*m_shared->m_result);
  }
};
/// Runs a function with a result on a worker thread. The function must not touch the world or its objects.
template <class F> BackgroundWork<F> Background(F work) {
  return {std::make_shared<typename BackgroundWork<F>::Shared>(std::move(work))};
}

struct Routine::promise_type {
  /// Reuses the memory of ended routines of the same size, so that starting a routine usually allocates nothing.
  static void* operator new(size_t size);
  static void operator delete(void* frame, size_t size);

  promise_type();
  /// Keeps a reference to the object whose method the routine is, so that the routine ends with the object.
  template <class Self, class... A> explicit promise_type(Self& self, A&...) : promise_type() {
    if constexpr (std::derived_from<std::remove_reference_t<Self>, Object>) {  // g++ 12 takes Self for a reference
      m_self.SetRaw(nullptr, self);
      m_hasSelf = true;
    }
  }
  /// Accepts named awaitables only, except for the waits for time and frames. g++ 12 destroys closures and {…} twice
  /// when they are created inside a co_await expression, which is harmless only for those waits.
  template <class T> T& await_transform(T& named) { return named; }
  template <class T> T await_transform(T&& unnamed) {
    static_assert(std::is_trivially_destructible_v<T>, "name it first: auto work = Background(...); co_await work;");
    return unnamed;
  }
  Routine get_return_object();
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  Task* m_task = nullptr;
  RefBase m_self;
  bool m_hasSelf = false;
};

namespace Detail {

template <class T> constexpr bool IsLambda() {
  constexpr std::string_view name = __PRETTY_FUNCTION__;
  return name.find("<lambda(") != name.npos || name.find("(lambda at") != name.npos;
}
template <class T>
inline constexpr bool CanBeKept =
    !std::is_reference_v<T> && !std::is_pointer_v<T> && !std::same_as<std::remove_cv_t<T>, std::string_view>;

}  // namespace Detail
}  // namespace Engine

template <class First, class... A> struct std::coroutine_traits<Engine::Routine, First, A...> {
  static_assert(!Engine::Detail::IsLambda<std::remove_cvref_t<First>>(),
                "a routine can't be a lambda: its captures would be gone. Write a method.");
  static_assert((Engine::Detail::CanBeKept<A> && ...) &&
                    (std::is_lvalue_reference_v<First> ||
                     Engine::Detail::CanBeKept<First>)&&!std::same_as<First, const std::string&>,
                "a routine takes its arguments by value, and scene objects as Ref");
  using promise_type = Engine::Routine::promise_type;
};
