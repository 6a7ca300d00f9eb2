#pragma once
#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>

namespace QorServices {

/// What came of a call.
template <class T> struct Outcome {
  std::optional<std::conditional_t<std::is_void_v<T>, std::monostate, T>> Result;  // none: it failed
  std::string Error;
};

/// What stands behind an Async. Any thread may ask, and every call ends at some time.
template <class T> class IOperation {
public:
  virtual ~IOperation() = default;
  /// None while the call is under way. With `wait` it is over when this returns.
  virtual const Outcome<T>* Finished(bool wait) = 0;
};

/// The answer to a call that takes its time: `if (!stats.Processing() && stats.Succeeded()) Show(stats.Result());`
/// Copies share it, and it may outlive the session. Any thread.
template <class T> class Async {
public:
  /// A call that couldn't even begin has failed.
  Async() = default;
  explicit Async(std::shared_ptr<IOperation<T>> operation) : m_operation(std::move(operation)) {}
  /// A call that is over at once.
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
  /// An empty one unless the call has succeeded.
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
  /// The same call, but it has failed with that error as soon as `isTooLate` says so.
  Async Until(std::function<bool()> isTooLate, std::string error) const {
    struct Limited : IOperation<T> {
      const Outcome<T>* Finished(bool wait) override {
        if (m_isOver) return &m_late;
        const Outcome<T>* outcome = m_operation->Finished(wait);
        return outcome || !(m_isOver = m_isTooLate()) ? outcome : &m_late;
      }
      std::shared_ptr<IOperation<T>> m_operation;
      std::function<bool()> m_isTooLate;
      Outcome<T> m_late;
      std::atomic<bool> m_isOver = false;
    };
    if (!m_operation) return {};
    const auto limited = std::make_shared<Limited>();
    limited->m_operation = m_operation;
    limited->m_isTooLate = std::move(isTooLate);
    limited->m_late.Error = std::move(error);
    return Async(limited);
  }

private:
  const Outcome<T>* Finished() const { return m_operation ? m_operation->Finished(false) : nullptr; }

  std::shared_ptr<IOperation<T>> m_operation;
};

}  // namespace QorServices
