#pragma once
#include <chrono>
#include <cstdint>
#include <string_view>
#include <unordered_map>

namespace Engine {

class StackTrace;

/// Counts repeated errors, so that an error in every frame neither fills the disk nor hides other entries. Not
/// thread-safe.
class RepeatedErrors {
public:
  using Date = std::chrono::system_clock::time_point;
  struct Occurrence {
    uint64_t m_count;  // how often the error has occurred, or 0 if this shouldn't be logged
    bool m_isNew;      // the error has never occurred before; its stack only has to be logged now
  };

  /// Counts an error that occurred at the given date. It should be logged the first time, then at 10, 100, 1000 and so
  /// on. When it hasn't occurred for a second, the count begins anew.
  Occurrence Count(std::string_view text, const StackTrace& stack, Date date);

private:
  struct Error {
    uint64_t m_count = 0;
    Date m_last;
  };
  std::unordered_map<size_t, Error> m_errors;  // keys are hashes of text and stack
};

}  // namespace Engine
