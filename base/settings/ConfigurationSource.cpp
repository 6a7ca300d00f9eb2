#include "base/settings/ConfigurationSource.h"

#include "base/json/Json.h"
#include "base/logging/Logs.h"
#include "base/settings/ParseValue.h"
#include "engine/content/Files.h"

#include <cmath>
#include <limits>

namespace Zanter {

using Quillon::JsonValue;

template <class T> std::optional<T> ConvertTo(const JsonValue& value) {
  const bool isText = value.GetKind() == JsonValue::Kind::String;
  const bool isFlag = value.GetKind() == JsonValue::Kind::Bool;
  if constexpr (std::same_as<T, std::string>) {
    if (isText) return std::string(value.AsString());
    if (isFlag) return Format("{0}", value.AsBool());
    if (value.IsNumber()) return Quillon::Json::SerializeJsonObject(value);
  } else if constexpr (std::same_as<T, bool>) {
    if (isText) return ParseFlag(value.AsString());
    if (isFlag) return value.AsBool();
  } else {
    if (isText) return ParseNumber<T>(value.AsString());
    if (!value.IsNumber()) return {};
    const double number = std::is_integral_v<T> ? std::nearbyint(value.AsNumber()) : value.AsNumber();
    if (number >= double(std::numeric_limits<T>::lowest()) && number <= double(std::numeric_limits<T>::max())) {
      return T(number);
    }
  }
  return {};
}
template std::optional<bool> ConvertTo(const JsonValue&);
template std::optional<int> ConvertTo(const JsonValue&);
template std::optional<uint32_t> ConvertTo(const JsonValue&);
template std::optional<float> ConvertTo(const JsonValue&);
template std::optional<std::string> ConvertTo(const JsonValue&);

void ConfigurationSource::SetRunning(bool running) {
  if (running) s_running = this;
  if (!running && s_running == this) s_running = nullptr;
}

bool ConfigurationSource::LoadLocalFile(const Files& dataFolder) {
  const Files::Contents file = dataFolder.Read(LocalFile);
  if (!file) {
    Logs::LogWarning(Logs::Cat::ONLINE, "Local file '{0}' is not found or unreadable. Using the default value: '{1}'",
                     dataFolder.PathOf(LocalFile), "{}");
    return true;
  }
  const JsonValue values = Quillon::Json::DeserializeJsonObject(file.m_bytes);
  if (values.GetKind() != JsonValue::Kind::Object) {
    Logs::LogError(Logs::Cat::ONLINE, "Local configuration could not be loaded from file.");
    return false;
  }
  std::string names;
  for (const auto& [name, value] : values.Members()) {
    m_fileValues.insert_or_assign(std::string(name.AsString()), value);
    names += (names.empty() ? "" : ", ") + std::string(name.AsString());
  }
  // Only the names are logged, because values may be keys and passwords.
  Logs::LogInfo(Logs::Cat::ONLINE, "Local configuration loaded: {0}", names);
  return true;
}

void ConfigurationSource::SetOnlineValues(std::string_view group, const JsonValue& values) {
  for (const auto& [name, value] : values.Members()) {
    m_onlineValues.insert_or_assign(std::string(group) + "_" + std::string(name.AsString()), value);
  }
}

void ConfigurationSource::SetProgramValue(std::string_view name, JsonValue value) {
  s_programValues.insert_or_assign(std::string(name), std::move(value));
}

const JsonValue* ConfigurationSource::GetValue(std::string_view name) const {
  for (const Values* values : {&m_fileValues, &m_onlineValues, &std::as_const(s_programValues)}) {
    if (const auto found = values->find(name); found != values->end()) return &found->second;
  }
  return nullptr;
}

}  // namespace Zanter
