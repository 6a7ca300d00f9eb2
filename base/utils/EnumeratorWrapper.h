#pragma once
#include <exception>
#include <functional>
#include <optional>
#include <utility>

namespace Zanter {

template <class T> struct EnumeratorResult {
  T Data{};  // the last element that came
  std::exception_ptr Exception;
};

/// Goes through something that may fail on the way, and keeps the error instead of passing it on. The child is a
/// function that gives the next element, or none at the end.
template <class T> class EnumeratorWrapper {
public:
  using Child = std::function<std::optional<T>()>;
  explicit EnumeratorWrapper(Child childEnumerator)
      : m_atBeginning(childEnumerator), m_childEnumerator(std::move(childEnumerator)) {}

  /// False at the end and after an error.
  bool MoveNext() {
    if (!m_childEnumerator) return false;
    try {
      std::optional<T> next = m_childEnumerator();
      if (next) Result.Data = std::move(*next);
      return next.has_value();
    } catch (...) { Result.Exception = std::current_exception(); }
    return false;
  }

  /// The child begins again, with what it had captured by value at first.
  void Reset() { m_childEnumerator = m_atBeginning; }
  /// Lets go of the child: nothing more comes.
  void Dispose() { m_childEnumerator = m_atBeginning = nullptr; }

  EnumeratorResult<T> Result;

private:
  Child m_atBeginning, m_childEnumerator;
};

}  // namespace Zanter
