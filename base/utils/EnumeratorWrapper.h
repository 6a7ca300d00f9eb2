#pragma once
#include <exception>
#include <functional>
#include <optional>
#include <utility>

namespace Zanter {

template <class T> struct EnumeratorResult {
  T Data{};  // the latest element
  std::exception_ptr Exception;
};

/// Steps through a sequence that may throw, and keeps the exception instead of passing it on. The sequence is a
/// function that returns the next element, or nullopt at the end.
template <class T> class EnumeratorWrapper {
public:
  using Child = std::function<std::optional<T>()>;
  explicit EnumeratorWrapper(Child childEnumerator)
      : m_atBeginning(childEnumerator), m_childEnumerator(std::move(childEnumerator)) {}

  /// Advances to the next element. Returns false at the end and after an exception.
  bool MoveNext() {
    if (!m_childEnumerator) return false;
    try {
      std::optional<T> next = m_childEnumerator();
      if (next) Result.Data = std::move(*next);
      return next.has_value();
    } catch (...) { Result.Exception = std::current_exception(); }
    return false;
  }

  /// Starts the sequence again, from a copy of the function as it was at the beginning.
  void Reset() { m_childEnumerator = m_atBeginning; }
  /// Releases the function. MoveNext returns false from then on.
  void Dispose() { m_childEnumerator = m_atBeginning = nullptr; }

  EnumeratorResult<T> Result;

private:
  Child m_atBeginning, m_childEnumerator;
};

}  // namespace Zanter
