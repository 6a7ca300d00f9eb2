#include "engine/content/Preferences.h"

#include "engine/content/Files.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/type/JsonDocument.h"
#include "engine/type/JsonWriter.h"

#include <cmath>
#include <limits>
#include <utility>

namespace Engine {

Preferences::Preferences(const Files& files, std::string file) : m_files(files), m_file(std::move(file)) { Load(); }

void Preferences::Load() {
  Files::Contents contents = m_files.Read(m_file);
  if (contents.m_isMissing) return;
  const JsonDocument json(std::move(contents.m_bytes));
  std::string error = contents ? json.Error() : contents.m_error;
  if (error.empty() && json.Root().GetKind() != Json::Object) error = "the file doesn't contain an object";
  if (!error.empty()) {
    m_isLeftAlone = !m_files.PrepareOverwrite(m_file, contents);
    Log(LogKind::Error, Format("{0} can't be read, and is {1}: {2}", m_file,
                               m_isLeftAlone ? "neither used nor written" : "set aside", error));
    return;
  }
  for (const auto& [key, value] : json.Root().Entries()) {
    if (value.GetKind() == Json::String) {
      m_values.emplace(key, std::string(value.AsString()));
    } else if (value.GetKind() == Json::Integer && std::in_range<int>(value.AsInteger())) {
      m_values.emplace(key, int(value.AsInteger()));
    } else if (value.IsNumber() && std::abs(value.AsNumber()) <= std::numeric_limits<float>::max()) {
      m_values.emplace(key, float(value.AsNumber()));
    }
  }
}

int Preferences::Get(std::string_view key, int defaultValue) const {
  const auto found = m_values.find(key);
  const int* value = found == m_values.end() ? nullptr : std::get_if<int>(&found->second);
  return value ? *value : defaultValue;
}

float Preferences::Get(std::string_view key, float defaultValue) const {
  const auto found = m_values.find(key);
  if (found == m_values.end()) return defaultValue;
  if (const int* integer = std::get_if<int>(&found->second)) return float(*integer);
  const float* value = std::get_if<float>(&found->second);
  return value ? *value : defaultValue;
}

std::string Preferences::Get(std::string_view key, std::string_view defaultValue) const {
  const auto found = m_values.find(key);
  const std::string* value = found == m_values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(defaultValue);
}

void Preferences::Change(std::string_view key, Value value) {
  const auto found = m_values.find(key);
  if (found != m_values.end() && found->second == value) return;
  m_values.insert_or_assign(std::string(key), std::move(value));
  m_hasChanged = true;
}

void Preferences::Remove(std::string_view key) {
  const auto found = m_values.find(key);
  if (found == m_values.end()) return;
  m_values.erase(found);
  m_hasChanged = true;
}

bool Preferences::Save() {
  if (!m_hasChanged) return true;
  if (m_isLeftAlone) return false;
  std::string text;
  JsonWriter json(text);
  json.BeginObject();
  for (const auto& [key, value] : m_values) {
    json.Key(key);
    std::visit([&](const auto& v) { json.Write(v); }, value);
  }
  json.End();
  const Files::Result result = m_files.WriteAtomically(m_file, text);
  if (!result) Log(LogKind::Error, Format("{0} can't be written: {1}", m_file, result.m_error));
  m_hasChanged = !result;
  return bool(result);
}

}  // namespace Engine
