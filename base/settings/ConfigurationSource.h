#pragma once
#include "base/json/JsonValue.h"

#include <optional>
#include <string>
#include <unordered_map>

namespace Engine {
class Files;
}

namespace Zanter {

/// Converts the value to a bool, int, uint32_t, float or text. Returns nullopt if that isn't possible. Decimals are
/// rounded, halves to the even neighbour.
template <class T> std::optional<T> ConvertTo(const Quillon::JsonValue& value);

/// Values that replace built-in defaults, by name. They come from three sources, the most important first: a file that
/// users can put into the data folder, the online services, and the program itself. Main thread only.
class ConfigurationSource {
public:
  static constexpr std::string_view LocalFile = "local/configuration_client.json";

  ConfigurationSource() = default;
  ConfigurationSource(const ConfigurationSource&) = delete;
  ~ConfigurationSource() { SetRunning(false); }

  /// The source that OnlineConfigurationValue reads from. While it is null, all values have their defaults.
  static const ConfigurationSource* Running() { return s_running; }
  void SetRunning(bool running);

  /// A missing file counts as empty. Returns false if the file isn't a JSON object.
  bool LoadLocalFile(const Engine::Files& dataFolder);
  /// Takes the members of an object. "MatchMaxInactiveSeconds" in the group "Afk" becomes
  /// "Afk_MatchMaxInactiveSeconds".
  void SetOnlineValues(std::string_view group, const Quillon::JsonValue& values);

  /// Sets a default of this program. It applies to all sources.
  static void SetProgramValue(std::string_view name, Quillon::JsonValue value);

  /// Returns the value with exactly this name, or null if there is none.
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
