#include "base/results/ScopedErrorCollector.h"

namespace Zanter {

void ScopedErrorCollector::OnLog(const LogEntry& entry) {
  if (entry.m_kind == LogKind::Warning || entry.m_kind == LogKind::Message) return;
  const std::lock_guard lock(m_lock);
  m_errors.push_back(entry.m_text);
}

}  // namespace Zanter
