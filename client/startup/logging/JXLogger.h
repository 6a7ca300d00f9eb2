#pragma once
#include "client/startup/logging/LogFile.h"
#include "client/startup/logging/LogLine.h"

namespace Zanter {

/// The text file, for people. A line tells its kind (V I W E X A), local time, frame, category and message; errors are
/// followed by their stack in lines that begin with S:
///
///     E 2024-05-17 01-05-09-47 00042 ONLINE - No answer from the service
class JXLogger : public ILogOutput {
public:
  JXLogger(const std::string& folder, int32_t id);

  const std::string& FileName() const { return m_file.Path(); }

  void Add(const LogLine& line) override;
  std::string Write() override;

private:
  using Hundredths = std::chrono::duration<int64_t, std::centi>;

  void AddStamp(const LogLine& line);
  void AddText(std::string_view text);
  void AddStack(std::string_view stack);

  LogFile m_file;
  std::string m_lines;
  // Date and frame as text, which many lines share.
  char m_stamp[64];
  size_t m_stampLength = 0;
  std::chrono::sys_time<Hundredths> m_stampDate;
  int32_t m_stampFrame = 0;
};

}  // namespace Zanter
