#include "client/startup/logging/JXLogger.h"

#include "client/startup/logging/LogQueue.h"
#include "client/startup/logging/UnObfuscator.h"
#include "engine/text/LocalTime.h"

#include <algorithm>

namespace Zanter {
namespace {

char KindOf(const LogLine& line) {
  if (line.m_isException) return 'X';
  return "AEWIV"[size_t(line.m_level)];
}

bool IsControl(char c) { return uint8_t(c) < ' '; }

bool HasControls(std::string_view text) {
  bool found = false;  // no early return: this way the compiler looks at many at once
  for (const char c : text) found |= IsControl(c);
  return found;
}

}  // namespace

JXLogger::JXLogger(const std::string& folder, int32_t id) : m_file(folder, Format("TamskLogGame_{0}", id)) {
  m_lines.reserve(LogQueue::MostBytes);  // after a crash memory may not be had
}

void JXLogger::Add(const LogLine& line) {
  if (!line.m_toJXLogger) return;
  m_lines += KindOf(line);
  AddStamp(line);
  m_lines += PrefixOf(line.m_category);
  m_lines += " - ";
  AddText(line.m_text);
  m_lines += '\n';
  AddStack(line.m_stack);
}

void JXLogger::AddStamp(const LogLine& line) {
  const auto date = std::chrono::floor<Hundredths>(line.m_date);
  if (m_stampLength == 0 || date != m_stampDate || line.m_frame != m_stampFrame) {
    m_stampDate = date;
    m_stampFrame = line.m_frame;
    m_stampLength =
        FormatTo(m_stamp, " {0:yyyy-MM-dd hh-mm-ss-ff} {1:00000} ", ToLocalTime(line.m_date), line.m_frame).size();
  }
  m_lines.append(m_stamp, m_stampLength);
}

/// Other people's texts must not pass for lines of ours, or steer a terminal: further lines are indented, and other
/// control characters left out.
void JXLogger::AddText(std::string_view text) {
  if (!HasControls(text)) return UnObfuscator::Translate(text, m_lines);
  while (!text.empty()) {
    const auto control = std::find_if(text.begin(), text.end(), IsControl);
    UnObfuscator::Translate({text.begin(), control}, m_lines);
    if (control == text.end()) return;
    if (*control == '\n') m_lines += "\n  ";
    if (*control == '\t') m_lines += '\t';
    text = {control + 1, text.end()};
  }
}

void JXLogger::AddStack(std::string_view stack) {
  while (!stack.empty()) {
    const std::string_view function = stack.substr(0, stack.find_first_of("\r\n"));
    stack.remove_prefix(std::min(function.size() + 1, stack.size()));
    if (!function.empty()) m_lines.append("S ").append(function) += '\n';
  }
}

std::string JXLogger::Write() {
  std::string failure = m_file.Append(m_lines);
  m_lines.clear();
  return failure;
}

}  // namespace Zanter
