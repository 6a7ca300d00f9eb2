#pragma once
#include "engine/log/LogListener.h"

#include <mutex>
#include <string>
#include <vector>

namespace Zanter {

using namespace Engine;

/// Collects the texts of all errors, failed assertions and exceptions that any thread writes to the engine's log during
/// its lifetime. Call Dispose before reading the errors.
class ScopedErrorCollector {
public:
  ScopedErrorCollector() { AddLogListener(Bind<&ScopedErrorCollector::OnLog>(this)); }
  ScopedErrorCollector(const ScopedErrorCollector&) = delete;
  ~ScopedErrorCollector() { Dispose(); }

  void Dispose() { RemoveLogListener(Bind<&ScopedErrorCollector::OnLog>(this)); }
  const std::vector<std::string>& Errors() const { return m_errors; }

private:
  void OnLog(const LogEntry& entry);

  std::mutex m_lock;
  std::vector<std::string> m_errors;
};

}  // namespace Zanter
