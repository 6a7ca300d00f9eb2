#pragma once
#include <cstdint>
#include <string_view>
#include <unordered_map>

namespace Engine {

class Stack;

/// Counts errors that come again, so that a fault in every frame neither fills the disk nor buries the other lines. Not
/// thread-safe.
class RepeatedErrors {
public:
  /// How often this error has come by now, if that is worth a line: the first ten times, then at 20, 30, …, 100, 200
  /// and so on. Otherwise 0. Only the first line needs the stack.
  uint64_t Count(std::string_view text, const Stack& stack);

private:
  std::unordered_map<size_t, uint64_t> m_counts;  // by hash
};

}  // namespace Engine
