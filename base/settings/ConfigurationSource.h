#pragma once
#include "base/json/JsonValue.h"

#include <optional>
#include <string>
#include <unordered_map>

namespace Engine {
class Files;
}

namespace Zanter {

/// The value as a flag, int, uint32_t, float or text; none when it can't be one. Decimals are rounded, halves to the
/// even neighbour.
template <class T> std::optional<T> ConvertTo(const Quillon::JsonValue& value);

/// The values that replace built-in defaults, by name. They come from a file that whoever runs the client may put into
/// its data folder, from the online services, and from the program itself, in this order of weight. Main thread only.
class ConfigurationSource {
public:
  static constexpr std::string_view LocalFile = "local/configuration_client.json";

  ConfigurationSource() = default;
  ConfigurationSource(const ConfigurationSource&) = delete;
  ~ConfigurationSource() { SetRunning(false); }

  /// The one that OnlineConfigurationValue asks. Without it everything has its default.
  static const ConfigurationSource* Running() { return s_running; }
  void SetRunning(bool running);

  /// A missing file counts as an empty one. False when it isn't a JSON object.
  bool LoadLocalFile(const Engine::Files& dataFolder);
  /// The members of an object: "MatchMaxInactiveSeconds" of the group "Afk" becomes "Afk_MatchMaxInactiveSeconds".
  void SetOnlineValues(std::string_view group, const Quillon::JsonValue& values);

  /// A default of this program's own, for all sources.
  static void SetProgramValue(std::string_view name, Quillon::JsonValue value);

  /// None when no value has exactly that name.
  const Quillon::JsonValue* GetValue(std::string_view name) const;

private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  static inline constinit const ConfigurationSource* s_running = nullptr;

  using Values = std::unordered_map<std::string, Quillon::JsonValue, Hash, std::equal_to<>>;
  static inline Values s_programValues;
  Values m_fileValues, m_onlineValues;
};

}  // namespace Zanter
