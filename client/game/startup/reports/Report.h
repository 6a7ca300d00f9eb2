#pragma once
#include "engine/data/Bytes.h"
#include "engine/log/StackTrace.h"

#include <map>
#include <optional>
#include <string>

namespace Quenridge {

/// Named data that other code adds to a bug report before it is sent.
struct ReportAdditions {
  std::map<std::string, std::string> m_customData;
  std::map<std::string, std::string> m_customFilePaths;
  std::map<std::string, std::vector<std::byte>> m_customFileData;  // the key is the file name
};

/// A Warning is a logged error. A Flag is a report that a player has written.
enum class ReportType : int32_t { None, Assert, Exception, Warning, Flag };

struct Report {
  ReportType m_type = ReportType::None;
  std::string m_message;
  std::string m_stackTrace;
  int32_t m_reproRate = 0;  // only for flags: in how many of 5 attempts the fault appears
  std::optional<std::string> m_description;
  Engine::Buffer m_screenshot;  // JPEG; may be empty
  ReportAdditions m_additions;
  Engine::StackTrace m_calls;  // converted to m_stackTrace before the report is sent
};

/// The build and the computer that reports come from.
struct ReportOrigin {
  std::string m_projectName, m_deviceName;
  std::string m_gameVersion, m_branch, m_branchRoot, m_projectFolder;
  int32_t m_perforceChangelist = 0;
  std::string m_perforceServer, m_jiraUser;
};

}  // namespace Quenridge
