#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>

namespace Zanter {

/// A value as JSON knows it.
using ConfigurationValue = std::variant<bool, int64_t, double, std::string>;

/// The value as a flag, int, uint32_t, float or text; none when it can't be one. Decimals are rounded, halves to the
/// even neighbour.
template <class T> std::optional<T> ConvertTo(const ConfigurationValue& value);

/// The values that replace built-in defaults, by name. Main thread only.
class ConfigurationSource {
public:
  ConfigurationSource() = default;
  ConfigurationSource(const ConfigurationSource&) = delete;
  ~ConfigurationSource() { SetRunning(false); }

  /// The one that OnlineConfigurationValue asks. Without it everything has its default.
  static const ConfigurationSource* Running() { return s_running; }
  void SetRunning(bool running);

  void SetValue(std::string name, ConfigurationValue value) {
    m_values.insert_or_assign(std::move(name), std::move(value));
  }
  /// None when no value has exactly that name.
  const ConfigurationValue* GetValue(std::string_view name) const;

private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  static inline constinit const ConfigurationSource* s_running = nullptr;

  std::unordered_map<std::string, ConfigurationValue, Hash, std::equal_to<>> m_values;
};

}  // namespace Zanter
