#pragma once
#include <cstdint>
#include <string_view>
#include <unordered_map>

namespace Engine {

class StackTrace;

/// Counts repeated errors, so that an error in every frame neither fills the disk nor hides other entries. Not
/// thread-safe.
class RepeatedErrors {
public:
  /// Counts an error. Returns how often it has occurred if this should be logged: the first time, then at 10, 100, 1000
  /// and so on. Otherwise returns 0. The stack only has to be logged the first time.
  uint64_t Count(std::string_view text, const StackTrace& stack);

private:
  std::unordered_map<size_t, uint64_t> m_counts;  // keys are hashes of text and stack
};

}  // namespace Engine
