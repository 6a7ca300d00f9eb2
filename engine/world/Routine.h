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

/// Work that takes more than one frame, written as one function:
///
///     Routine Hud::Flash(std::string text, float seconds) {      // arguments are values: the caller moves on
///       m_line->SetText(text);
///       co_await Seconds(seconds);
///       auto work = Background([text] { return Translate(text); });   // what is awaited has a name,
///       auto answer = co_await work;                                  // and so has its result
///       m_line->SetText(answer);
///     }
///     Running m_flash = Run(Flash("Captured", 2));                     // m_flash.Stop()
///
/// A routine begins when somebody runs or awaits it, and then runs at once up to its first wait. Routines that are due
/// go on in the order in which they were started. One ends when the component that ran it is disabled, or when the
/// object whose method it is has been destroyed; the destructors of its locals run. An error goes to the routine that
/// waits for it, else to the log.
class [[nodiscard]] Routine {
public:
  struct Task;
  struct promise_type;
  /// Waits for another routine.
  struct Awaiter {
    std::shared_ptr<Task> m_awaited;
    bool await_ready() const;
    bool await_suspend(std::coroutine_handle<promise_type> waiting);
    void await_resume() const;
  };
  Awaiter operator co_await() const { return {m_task}; }

private:
  friend class World;
  friend class Running;
  explicit Routine(std::shared_ptr<Task> task) : m_task(std::move(task)) {}
  std::shared_ptr<Task> m_task;
};

/// A routine under way. Letting go of it doesn't stop it.
class Running {
public:
  Running() = default;
  /// True until it has ended.
  explicit operator bool() const;
  /// Ends it at once; one that stops itself ends at its next wait.
  void Stop();
  Routine::Awaiter operator co_await() const { return {m_task}; }

private:
  friend class World;
  explicit Running(std::shared_ptr<Routine::Task> task) : m_task(std::move(task)) {}
  std::shared_ptr<Routine::Task> m_task;
};

/// What the waits for time and frames give.
struct Wait {
  enum Kind : uint8_t { Time, RealTime, Frame, FrameEnd, Woken };
  Kind m_kind;
  double m_seconds = 0;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<Routine::promise_type> waiting) const;
  void await_resume() const {}
};
/// Never shorter than until the next frame.
inline Wait Seconds(double seconds) { return {Wait::Time, seconds}; }
/// Goes on while the game's time stands still.
inline Wait RealSeconds(double seconds) { return {Wait::RealTime, seconds}; }
inline Wait NextFrame() { return {Wait::Frame}; }
/// After drawing, when destroyed objects are gone.
inline Wait EndOfFrame() { return {Wait::FrameEnd}; }

/// For awaitables of other modules: the world in which a routine runs.
World& WorldOf(std::coroutine_handle<Routine::promise_type> waiting);
/// For awaitables of other modules: how to go on with a routine that waits for something from outside. The callback may
/// be called from any thread and at any time, also when the routine has ended; the routine goes on with the next inbox.
std::function<void()> ResumeLater(std::coroutine_handle<Routine::promise_type> waiting);
/// Runs work on one of the world's worker threads.
void RunOnWorker(std::coroutine_handle<Routine::promise_type> waiting, std::function<void()> work);

/// What `Background` gives: awaiting it gives what the function returned, or throws what it threw.
template <class F> struct BackgroundWork {
  using Result = std::invoke_result_t<F&>;
  struct Shared {
    explicit Shared(F work) : m_work(std::move(work)) {}
    F m_work;
    std::optional<Result> m_result;
    std::exception_ptr m_error;
  };
  std::shared_ptr<Shared> m_shared;  // outlives a stopped routine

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
/// Runs a function that returns something on another thread. It must touch nothing of the world.
template <class F> BackgroundWork<F> Background(F work) {
  return {std::make_shared<typename BackgroundWork<F>::Shared>(std::move(work))};
}

struct Routine::promise_type {
  /// Starting a routine allocates nothing, once one of its size has ended.
  static void* operator new(size_t size);
  static void operator delete(void* frame, size_t size);

  promise_type();
  /// A method's routine knows its object, so that it can end with it.
  template <class Self, class... A> explicit promise_type(Self& self, A&...) : promise_type() {
    if constexpr (std::derived_from<std::remove_reference_t<Self>, Object>) {  // g++ 12 takes Self for a reference
      m_self.SetRaw(nullptr, self);
      m_hasSelf = true;
    }
  }
  /// g++ 12 destroys closures and {…} twice when they are made inside a co_await expression. Only the waits for time
  /// and frames are harmless, so everything else needs a name.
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
