#pragma once
#include "engine/text/Format.h"

#include <cstdint>
#include <string_view>

namespace Zanter {

using namespace Engine;

/// Where the whole client logs, from any thread: `Logs::LogInfo(Logs::Cat::NETWORK, "{0} joined", name)`. Placeholders
/// are those of engine/text/Format.h; a text without arguments stays as it is, braces included. What a line's category
/// or level filters out costs a nanosecond, as its arguments aren't looked at.
class Logs {
public:
  enum class Cat : int32_t {
    ABILITIES,
    ANALYTICS,
    CCC,
    TRANSPORTNETWORKING,
    GAMEMANAGER,
    GS,
    INPUTMANAGER,
    ONLINE,
    METRICS,
    NETWORK,
    NETWORKFLOW,
    NETWORKNOTIFICATIONS,
    NETWORKSETTINGS,
    NETWORKOBJECTS,
    PAWN,
    PREDICTION,
    SYSTEM,
    SOUND,
    GAMEPLAY,
    AI,
    FEEDBACK,
    BOLT,
    DEBUGONLY,
    TWITCH,
    VFX,
    ENGINE,
    UI,
    CUTSCENES,
    CAMERA,
  };
  /// From the most to the least important. ALWAYS passes every category that is switched on.
  enum class Level : int32_t { ALWAYS, ERROR, WARNING, INFO, VERBOSE };

  template <class... A> static void Log(Cat category, Level level, std::string_view format, const A&... arguments) {
    if (!IsLogLevelActive(category, level)) return;
    const std::initializer_list<FormatArgument> all = {arguments...};
    InternalLog(category, level, format, all);
  }
  template <class... A> static void LogAlways(Cat category, std::string_view format, const A&... arguments) {
    Log(category, Level::ALWAYS, format, arguments...);
  }
  template <class... A> static void LogError(Cat category, std::string_view format, const A&... arguments) {
    Log(category, Level::ERROR, format, arguments...);
  }
  template <class... A> static void LogWarning(Cat category, std::string_view format, const A&... arguments) {
    Log(category, Level::WARNING, format, arguments...);
  }
  template <class... A> static void LogInfo(Cat category, std::string_view format, const A&... arguments) {
    Log(category, Level::INFO, format, arguments...);
  }
  template <class... A> static void LogVerbose(Cat category, std::string_view format, const A&... arguments) {
    Log(category, Level::VERBOSE, format, arguments...);
  }

  /// Whether such a line would pass, for callers whose message is costly to build.
  static bool IsLogLevelActive(Cat category, Level level) { return level <= s_levels[size_t(category)]; }

private:
  static void InternalLog(Cat category, Level level, std::string_view format,
                          std::span<const FormatArgument> arguments);

  static Level s_levels[29];
};

}  // namespace Zanter
