#include "engine/log/RepeatedErrors.h"

#include "engine/log/StackTrace.h"

namespace Engine {

uint64_t RepeatedErrors::Count(std::string_view text, const StackTrace& stack) {
  constexpr size_t MaxErrors = 10'000;  // limits the memory, as texts can contain numbers that are never repeated
  if (m_counts.size() >= MaxErrors) m_counts.clear();
  const uint64_t count = ++m_counts[std::hash<std::string_view>()(text) ^ stack.Hash()];
  uint64_t leading = count;
  while (leading % 10 == 0) leading /= 10;
  return leading == 1 ? count : 0;
}

}  // namespace Engine
