#include "base/logging/StructuredFileLogger.h"

#include "base/logging/LogQueue.h"
#include "engine/type/JsonWriter.h"

namespace Zanter {
namespace {

constexpr uint64_t MaxBytes = 1 << 30;

/// Ids for the two types of events: without and with a stack.
constexpr std::string_view EventId = "5c1e0f57", EventIdWithStack = "b0a9d3e2";

std::string_view LevelOf(const LogLine& line) {
  if (line.m_isException) return "Fatal";
  constexpr std::string_view names[] = {"", "Error", "Warning", "", "Verbose"};  // the level INFO is left out
  return names[size_t(line.m_level)];
}

}  // namespace

StructuredFileLogger::StructuredFileLogger(const std::string& folder, int32_t id)
    : m_file(folder, Format("TamskLogGame_renderedcompactjson_{0}", id), MaxBytes) {
  m_lines.reserve(2 * LogQueue::MaxBytes);  // allocated now, because that may be impossible after a crash
}

void StructuredFileLogger::AddRecord(const LogLine& line) {
  if (!line.m_toJournal) return;
  m_message.assign(PrefixOf(line.m_category)).append(" - ").append(line.m_text);
  if (!line.m_stack.empty()) m_message.append("\n").append(line.m_stack);

  char date[40];
  JsonWriter json(m_lines);
  json.BeginObject();
  json.Key("@t").Write(FormatTo(date, "{0:yyyy-MM-ddTHH:mm:ss.fffffffZ}", line.m_date));
  json.Key("@m").Write(m_message);
  json.Key("@i").Write(line.m_stack.empty() ? EventId : EventIdWithStack);
  if (const auto level = LevelOf(line); !level.empty()) json.Key("@l").Write(level);
  json.Key("Category").Write(PrefixOf(line.m_category));
  json.Key("Message").Write(line.m_text);
  if (!line.m_stack.empty()) json.Key("StackTrace").Write(line.m_stack);
  json.End();
  m_lines += '\n';
}

std::string StructuredFileLogger::Write() {
  std::string failure = m_file.Append(m_lines);
  m_lines.clear();
  return failure;
}

}  // namespace Zanter
