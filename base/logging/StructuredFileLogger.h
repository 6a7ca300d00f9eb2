#pragma once
#include "base/logging/LogFile.h"
#include "base/logging/LogLine.h"

namespace Zanter {

/// The journal, for programs: one JSON record in each line, with the keys that viewers of structured logs know. It ends
/// at 1 GiB.
class StructuredFileLogger : public ILogOutput {
public:
  StructuredFileLogger(const std::string& folder, int32_t id);

  void Add(const LogLine& line) override;
  std::string Write() override;

private:
  LogFile m_file;
  std::string m_lines;
  std::string m_message;  // kept for its memory
};

}  // namespace Zanter
