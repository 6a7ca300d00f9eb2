#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>

namespace QorServices {

/// The result of an asynchronous call.
template <class T> struct Outcome {
  std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> Result;  // nullopt if the call failed
  std::string Error;
};

/// The implementation behind an Async. It must be thread-safe, and every call must complete eventually.
template <class T> class IOperation {
public:
  virtual ~IOperation() = default;
  /// Returns null while the call is in progress. With `wait`, blocks until the call has completed.
  virtual const Outcome<T>* Finished(bool wait) = 0;
};

/// The result of an asynchronous call: `if (!stats.Processing() && stats.Succeeded()) Show(stats.Result());` Copies
/// refer to the same call. An Async may outlive the session. Thread-safe.
template <class T> class Async {
public:
  /// Creates a call that has already failed, because it couldn't be started.
  Async() = default;
  explicit Async(std::shared_ptr<IOperation<T>> operation) : m_operation(std::move(operation)) {}
  /// Creates a call that has already completed.
  static Async Done(Outcome<T> outcome) {
    struct Over : IOperation<T> {
      explicit Over(Outcome<T> outcome) : m_outcome(std::move(outcome)) {}
      const Outcome<T>* Finished(bool) override { return &m_outcome; }
      const Outcome<T> m_outcome;
    };
    return Async(std::make_shared<Over>(std::move(outcome)));
  }

  bool Processing() const { return m_operation && !m_operation->Finished(false); }
  bool Succeeded() const {
    const Outcome<T>* outcome = Finished();
    return outcome && outcome->Result;
  }
  /// Returns a default-constructed value unless the call has succeeded.
  T Result() const {
    if constexpr (!std::is_void_v<T>) return Succeeded() ? *Finished()->Result : T();
  }
  std::string Error() const {
    const Outcome<T>* outcome = Finished();
    return outcome ? outcome->Error : std::string();
  }
  void Wait() {
    if (m_operation) m_operation->Finished(true);
  }
  /// Returns the same call with a timeout: it fails with `error` as soon as `hasTimedOut` returns true.
  // NOLINTNEXTLINE(performance-unnecessary-value-param): both are moved
  Async WithTimeout(std::function<bool()> hasTimedOut, std::string error) const {
    struct Limited : IOperation<T> {
      const Outcome<T>* Finished(bool wait) override {
        if (m_isOver) return &m_late;
        const Outcome<T>* outcome = m_operation->Finished(wait);
        return outcome || !(m_isOver = m_hasTimedOut()) ? outcome : &m_late;
      }
      std::shared_ptr<IOperation<T>> m_operation;
      std::function<bool()> m_hasTimedOut;
      Outcome<T> m_late;
      std::atomic<bool> m_isOver = false;
    };
    if (!m_operation) return {};
    const auto limited = std::make_shared<Limited>();
    limited->m_operation = m_operation;
    limited->m_hasTimedOut = std::move(hasTimedOut);
    limited->m_late.Error = std::move(error);
    return Async(limited);
  }

private:
  const Outcome<T>* Finished() const { return m_operation ? m_operation->Finished(false) : nullptr; }

  std::shared_ptr<IOperation<T>> m_operation;
};

}  // namespace QorServices
