/*
 * Keeps the latest text of each logged value in s_categories, a map of categories that each hold a
 * map of fields. Record creates missing entries, counts the log and rewrites the field's text,
 * while GetField only looks. The other functions switch logging, visibility and the engine's own
 * categories for the whole panel.
 */
#include "base/debug/DebugPanel.h"

namespace Zanter {
namespace {

/// Only allocates if the key is new.
template <class Map, class... A> auto& FindOrAdd(Map& map, std::string_view key, const A&... arguments) {
  // The maps compare with std::less<>, so this lookup takes the view itself, without building a
  // string.
  const auto found = map.find(key);
  return (found != map.end() ? found : map.try_emplace(std::string(key), arguments...).first)->second;
}

}  // namespace

void DebugPanel::Field::SetPrefix(uint64_t frame) {
  // The longest prefix has 36 characters: 11 for the int, 20 for the frame and 5 for the brackets
  // and colon.
  char prefix[48];
  m_value.reserve(256);  // allocates only at the first call
  m_value = Engine::FormatTo(prefix, "[{0}][{1}]:", m_updates, frame);
}

void DebugPanel::Field::SetValue(uint64_t frame, const Engine::FormatArgument& value) {
  char text[1024];  // longer than the overlay can show
  SetPrefix(frame);
  m_value += Engine::FormatAllTo(text, "{0}", {&value, 1});
}

void DebugPanel::ToggleLogging() {
  // Flipped before the event, so listeners that call Enabled see the new state. Recorded values
  // stay.
  s_DebugToPanel = !s_DebugToPanel;
  LoggingToggled.Raise(s_DebugToPanel);
}

void DebugPanel::Record(std::string_view name, std::string_view category, std::string_view trace,
                        const Engine::FormatArgument& value) {
  // The trace is used only to construct a new field, so later traces for the same name are
  // ignored.
  Field& field = FindOrAdd(FindOrAdd(s_categories, category).m_parameters, name, trace);
  // Counted before formatting: a first log of 42 in frame 500 reads "[1][500]:42".
  ++field.m_updates;
  field.SetValue(s_frame, value);
}

DebugPanel::Field* DebugPanel::GetField(std::string_view category, std::string_view name) {
  const auto log = s_categories.find(category);
  if (log == s_categories.end()) return nullptr;
  const auto field = log->second.m_parameters.find(name);
  return field == log->second.m_parameters.end() ? nullptr : &field->second;
}

// Affects only categories that exist now. One that is first logged later starts out shown, even
// after TurnAll(false).
void DebugPanel::TurnAll(bool show) {
  for (auto& [name, log] : s_categories) log.m_Shown = show;
}

// Erasing a category destroys its fields, so pointers to them from GetField become invalid.
// Passing false brings nothing back.
void DebugPanel::IgnoreDefLog(bool ignore) {
  s_ignoreDefLog = ignore;
  if (ignore)
    std::erase_if(s_categories, [](const auto& log) { return IsDeflog(log.first) || log.first == "Default Log"; });
}

}  // namespace Zanter
