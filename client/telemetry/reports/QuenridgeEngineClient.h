#pragma once
#include "engine/event/Event.h"

#include <cstddef>
#include <map>
#include <string>
#include <vector>

namespace Quenridge {

/// What others put into a bug report before it goes out, each under a name.
struct ReportAdditions {
  std::map<std::string, std::string> m_customData;
  std::map<std::string, std::string> m_customFilePaths;
  std::map<std::string, std::vector<std::byte>> m_customFileData;
};

/// Where the game meets the bug reporter.
class QuenridgeEngineClient {
public:
  /// Raised on the main thread before a report is queued; whoever has something to tell adds it.
  static inline Engine::Event<ReportAdditions&> OnReportSent;
};

}  // namespace Quenridge
