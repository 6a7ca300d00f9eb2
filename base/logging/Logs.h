#pragma once
#include "engine/event/ThreadEvent.h"
#include "engine/text/Format.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace Engine {
class Clock;
class Object;
class Stack;
class Time;
struct LogEntry;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// Where the whole client logs, from any thread: `Logs::LogInfo(Logs::Cat::NETWORK, "{0} joined", name)`. Placeholders
/// are those of engine/text/Format.h; a text without arguments stays as it is, braces included. What a line's category
/// or level filters out costs a nanosecond, as its arguments aren't looked at. Other lines are formatted and written on
/// another thread, soon after, and also when the process crashes.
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
    if (Passes(category, level)) Accept({category, level}, format, arguments...);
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

  /// Marked as an exception.
  template <class... A>
  static void LogException(Cat category, Level level, std::string_view format, const A&... arguments) {
    if (Passes(category, level)) Accept({category, level, true}, format, arguments...);
  }
  /// For a catch block: the line gets the stack of the throw. What the exception says isn't added.
  template <class... A>
  static void LogException(Cat category, const std::exception&, std::string_view format, const A&... arguments) {
    if (Passes(category, Level::ERROR)) Accept({category, Level::ERROR, true, true}, format, arguments...);
  }
  /// `context` is the object that the line is about. Only the engine's log tells it.
  template <class... A>
  static void LogObject(const Object* context, Cat category, Level level, std::string_view format,
                        const A&... arguments) {
    if (Passes(category, level)) Accept({category, level, false, false, context}, format, arguments...);
  }

  template <class... A> static void LogObjectAlways(const Object* context, Cat category, const A&... line) {
    LogObject(context, category, Level::ALWAYS, line...);
  }
  template <class... A> static void LogObjectError(const Object* context, Cat category, const A&... line) {
    LogObject(context, category, Level::ERROR, line...);
  }
  template <class... A> static void LogObjectWarning(const Object* context, Cat category, const A&... line) {
    LogObject(context, category, Level::WARNING, line...);
  }
  template <class... A> static void LogObjectInfo(const Object* context, Cat category, const A&... line) {
    LogObject(context, category, Level::INFO, line...);
  }
  template <class... A> static void LogObjectVerbose(const Object* context, Cat category, const A&... line) {
    LogObject(context, category, Level::VERBOSE, line...);
  }

  /// Whether such a line passes, for callers whose message is costly to build.
  static bool IsLogLevelActive(Cat category, Level level) {
    const LogCategory settings = Settings(category);
    return settings.m_IsEnabled && level <= settings.m_MinimumLevelOutput;
  }

  // The main thread changes the settings while others log.
  static bool IsLogCatActive(Cat category) { return Settings(category).m_IsEnabled; }
  static void SetLogCatActive(Cat category, bool active);
  static void ToggleLogCatActive(Cat category) { SetLogCatActive(category, !IsLogCatActive(category)); }
  static Level GetLogLevel(Cat category) { return Settings(category).m_MinimumLevelOutput; }
  static void SetLogLevel(Cat category, Level level);
  static constexpr Level GetDefaultLevel(Cat category) {
    return category == Cat::METRICS ? Level::INFO : Level::WARNING;
  }
  /// Sets each of these categories up anew with its level, outputs included.
  static void ApplyOverrides(std::span<const std::pair<Cat, Level>> overrides);

  /// Every line that passes, as "GS     - text"; the flag tells exceptions. What a listener logs itself is dropped. A
  /// line costs more while somebody listens, as it is formatted at once.
  static inline ThreadEvent<Cat, Level, const std::string&, bool> OnLogMessage;

  /// What the engine logs is filed under ENGINE. These texts, each ended by CR LF but the last, leave out what contains
  /// one of them; exceptions are never left out. An empty text leaves out everything else.
  static void InitializeEngineLogExclusions(std::string_view texts);

  struct Options {
    bool m_enableLog = true;  // without it nothing is logged at all
    bool m_enableJXLogger = true, m_enableJournal = false;
    int32_t m_id = 0;  // part of the files' names
    std::string m_folder = ".";
    const Clock* m_clock = nullptr;  // the computer's, when there is none
    const Time* m_time = nullptr;    // numbers the frames of the thread that calls Init
  };
  /// Opens the files. Until then lines only reach who listens.
  static void Init(const Options& options);
  /// Everything logged so far is in the files when this returns.
  static void Flush();
  static void Teardown();
  /// Empty when there is none. Whoever reads it calls Flush before; there are only whole lines in it.
  static std::string TextFile();

private:
  friend class JXLogger;

  /// Small enough to be read and replaced as a whole.
  struct alignas(8) LogCategory {
    Level m_MinimumLevelOutput;
    bool m_IsEnabled;
    bool m_LogToJXlogger, m_LogToJournal, m_LogToConsole;
  };
  using Categories = std::array<std::atomic<LogCategory>, size_t(Cat::CAMERA) + 1>;
  struct Message {
    Cat m_category;
    Level m_level;
    bool m_isException = false, m_isCaught = false;
    const Object* m_context = nullptr;
    std::string_view m_stack = {};   // errors without one get that of the throw or the caller
    const Stack* m_calls = nullptr;  // a stack that was taken already
    bool m_hasCategory = true;
  };

  static constexpr LogCategory InitCategory(Level level) { return {level, true, true, true, false}; }
  template <size_t... I> static constexpr Categories FirstCategories(std::index_sequence<I...>);
  static bool Passes(Cat category, Level level) {
    return s_enable.load(std::memory_order_relaxed) && IsLogLevelActive(category, level);
  }
  static LogCategory Settings(Cat category) { return s_Categories[size_t(category)].load(std::memory_order_relaxed); }

  template <class... A> static void Accept(const Message& message, std::string_view format, const A&... arguments) {
    const std::initializer_list<FormatArgument> all = {arguments...};
    InternalLog(message, format, all);
  }
  static void InternalLog(const Message& message, std::string_view format, std::span<const FormatArgument> arguments);
  static void HandleEngineLog(const LogEntry& entry);
  static bool IsMainThread();
  static int32_t FrameCount();
  static void AddToTextFile(const Message& message, std::string_view format, std::span<const FormatArgument> arguments);
  static void AddToFiles(const Message& message, const LogCategory& outputs, std::string_view format,
                         std::span<const FormatArgument> arguments);

  static Categories s_Categories;
  static std::atomic<bool> s_enable;
};

}  // namespace Zanter
