#pragma once
#include "base/settings/ConfigurationSource.h"

namespace Zanter {

/// A named value with a built-in default, which the online services or a local file can replace:
/// `Settings::Online::PingIntervalInSeconds.Value()`. It is looked up at each read, so it may change while the client
/// runs. If it is missing or invalid, the default is returned. T is a bool, a number or a text.
template <class T> class OnlineConfigurationValue {
public:
  using Default = std::conditional_t<std::same_as<T, std::string>, std::string_view, T>;
  constexpr OnlineConfigurationValue(std::string_view name, Default defaultValue)
      : m_name(name), m_default(defaultValue) {}

  /// Creates a value with a valid range. Configured numbers outside it are ignored.
  constexpr OnlineConfigurationValue(std::string_view name, Default defaultValue, Default min, Default max)
      : m_name(name), m_default(defaultValue), m_range({min, max}) {}

  T Value() const { return GetValue(m_default); }
  T GetValue(Default defaultValue) const {
    const ConfigurationSource* source = ConfigurationSource::Running();
    const Quillon::JsonValue* value = source ? source->GetValue(m_name) : nullptr;
    const std::optional<T> given = value ? ConvertTo<T>(*value) : std::nullopt;
    return given && (!m_range || (*given >= m_range->first && *given <= m_range->second)) ? *given : T(defaultValue);
  }
  constexpr std::string_view Name() const { return m_name; }
  // Texts aren't copied, so they must outlive this object.
  constexpr void SetName(std::string_view name) { m_name = name; }
  constexpr void SetDefault(Default defaultValue) { m_default = defaultValue; }

private:
  std::string_view m_name;
  Default m_default;
  std::optional<std::pair<Default, Default>> m_range;
};

}  // namespace Zanter
