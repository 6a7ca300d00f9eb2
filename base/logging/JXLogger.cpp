#include "base/logging/JXLogger.h"

#include "base/logging/LogQueue.h"
#include "base/logging/UnObfuscator.h"
#include "engine/log/Log.h"
#include "engine/text/LocalTime.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

namespace Zanter {
namespace {

char KindOf(const LogLine& line) {
  if (line.m_isException) return 'X';
  return "AEWIV"[size_t(line.m_level)];
}

bool IsControl(char c) { return uint8_t(c) < ' '; }

bool HasControls(std::string_view text) {
  bool found = false;  // without an early return, the compiler can check many characters at the same time
  for (const char c : text) found |= IsControl(c);
  return found;
}

struct StackFilters {
  std::mutex m_lock;
  std::vector<std::string> m_classes = {"JXLogger", "Logs"};
};
/// Never destroyed, because other threads may log while the process ends.
StackFilters& Filters() {
  static StackFilters& filters = *new StackFilters;
  return filters;
}

/// Returns whether a line of a stack is a call of this class. "void Zanter::Door::Open<int>(int) (at …)" is one of
/// "Door".
bool IsCallOf(std::string_view call, const std::string& typeName) {
  const std::string_view name = call.substr(0, call.find_first_of("(<"));
  const std::string_view scoped = name.substr(name.rfind(' ') + 1);
  return scoped.starts_with(typeName + "::") || scoped.starts_with("Zanter::" + typeName + "::");
}

/// Returns the position of the last `mark` that isn't inside brackets.
size_t FindOutermost(std::string_view text, std::string_view mark) {
  size_t found = text.npos;
  int depth = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    if (depth == 0 && text.substr(i).starts_with(mark)) found = i;
    if (text[i] == '(' || text[i] == '<' || text[i] == '{') ++depth;
    if (text[i] == ')' || text[i] == '>' || text[i] == '}') --depth;
  }
  return found;
}

}  // namespace

void JXLogger::Queue(MSGTYPE type, std::string_view text, std::initializer_list<FormatArgument> arguments,
                     std::string_view stack) {
  using enum Logs::Level;
  constexpr Logs::Level levels[] = {VERBOSE, INFO, WARNING, ERROR, ERROR, ALWAYS};
  Logs::AddToTextFile({.m_level = levels[size_t(type)],
                       .m_isException = type == MSGTYPE::EXCEPTION,
                       .m_stack = stack,
                       .m_hasCategory = false},
                      text, arguments);
}

void JXLogger::AddStackFilter(std::string typeName) {
  const std::lock_guard lock(Filters().m_lock);
  Filters().m_classes.push_back(std::move(typeName));
}

std::string JXLogger::FilterStack(std::string stack) {
  const std::lock_guard lock(Filters().m_lock);
  const auto isFirst = [&](const std::string& typeName) {
    return IsCallOf(std::string_view(stack).substr(0, stack.find('\n')), typeName);
  };
  while (stack.find('\n') != stack.npos && std::ranges::any_of(Filters().m_classes, isFirst))
    stack.erase(0, stack.find('\n') + 1);
  return stack;
}

bool JXLogger::MakeDirectory(const std::string& path) {
  std::error_code error;
  std::filesystem::create_directories(path, error);
  if (error) Log(LogKind::Error, Format("MakeDirectory problem {0}.  Exception: {1}", path, error.message()));
  return !error;
}

JXLogger::JXLogger(const std::string& folder, int32_t id) : m_file(folder, Format("TamskLogGame_{0}", id)) {
  m_lines.reserve(LogQueue::MaxBytes);  // allocated now, because that may be impossible after a crash
}

void JXLogger::Add(const LogLine& line) {
  if (!line.m_toJXLogger) return;
  m_lines += KindOf(line);
  AddStamp(line);
  if (line.m_hasCategory) m_lines.append(PrefixOf(line.m_category)) += " - ";
  AddText(line.m_text);
  m_lines += '\n';
  AddStack(line);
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

/// Texts from other people must not look like separate lines of the log, or control a terminal. So further lines are
/// indented, and other control characters are removed.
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

/// Writes "Door::Open(int) (at Door.cpp:42)" as "Door.Open (42,0) - Door.cpp". The column is always 0, because it is
/// unknown.
void JXLogger::AddCapturedCall(std::string_view call) {
  constexpr std::string_view at = " (at ";
  std::string_view file, line = "0";
  if (const size_t location = call.rfind(at), colon = call.rfind(':');
      location != call.npos && colon != call.npos && colon > location) {
    file = call.substr(location + at.size(), colon - location - at.size());
    line = call.substr(colon + 1, call.size() - colon - 2);
    call = call.substr(0, location);
  }
  if (const size_t parameters = FindOutermost(call, "("); parameters > 0) call = call.substr(0, parameters);
  if (const size_t scope = FindOutermost(call, "::"); scope != call.npos) {
    m_lines.append(call.substr(0, scope)) += '.';
    call.remove_prefix(scope + 2);
  }
  m_lines.append(call).append(" (").append(line).append(",0) - ").append(file);
}

void JXLogger::AddStack(const LogLine& line) {
  if (!line.m_toJXLogger) return;
  for (std::string_view stack = line.m_stack; !stack.empty();) {
    const std::string_view function = stack.substr(0, stack.find_first_of("\r\n"));
    stack.remove_prefix(std::min(function.size() + 1, stack.size()));
    if (function.empty()) continue;
    m_lines += "S ";
    if (line.m_isStackCaptured) {
      AddCapturedCall(function);
    } else {
      m_lines += function;
    }
    m_lines += '\n';
  }
}

std::string JXLogger::Write() {
  std::string failure = m_file.Append(m_lines);
  m_lines.clear();
  return failure;
}

}  // namespace Zanter
