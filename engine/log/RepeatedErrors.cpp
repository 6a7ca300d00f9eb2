#include "engine/log/RepeatedErrors.h"

#include "engine/log/StackTrace.h"

namespace Engine {

RepeatedErrors::Occurrence RepeatedErrors::Count(std::string_view text, const StackTrace& stack, Date date) {
  constexpr size_t MaxErrors = 10'000;  // limits the memory, as texts can contain numbers that are never repeated
  if (m_errors.size() >= MaxErrors) m_errors.clear();
  Error& error = m_errors[std::hash<std::string_view>()(text) ^ stack.Hash()];
  const bool isNew = error.m_count == 0;
  if (date - error.m_last > std::chrono::seconds(1)) error.m_count = 0;
  error.m_last = date;
  uint64_t leading = ++error.m_count;
  while (leading % 10 == 0) leading /= 10;
  return {leading == 1 ? error.m_count : 0, isNew};
}

}  // namespace Engine
