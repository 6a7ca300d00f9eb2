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
class StackTrace;
class Time;
struct LogEntry;
}  // namespace Engine

namespace Zanter {

using namespace Engine;

/// The log of the whole client, for any thread: `Logs::LogInfo(Logs::Cat::NETWORK, "{0} joined", name)`. Placeholders
/// are described in engine/text/Format.h. A text without arguments is logged unchanged, braces included. A line that
/// its category or level filters out costs about a nanosecond, because its arguments aren't read. Other lines are
/// formatted and written shortly afterwards on another thread, also when the process crashes.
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

  /// Logs a line that is marked as an exception.
  template <class... A>
  static void LogException(Cat category, Level level, std::string_view format, const A&... arguments) {
    if (Passes(category, level)) Accept({category, level, true}, format, arguments...);
  }
  /// For use in a catch block. The line gets the stack of the throw, but not the message of the exception.
  template <class... A>
  static void LogException(Cat category, const std::exception&, std::string_view format, const A&... arguments) {
    if (Passes(category, Level::ERROR)) Accept({category, Level::ERROR, true, true}, format, arguments...);
  }
  /// `context` is the object that the line is about. Only the engine's log shows it.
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

  /// Returns whether such a line would be logged. Check it before building an expensive message.
  static bool IsLogLevelActive(Cat category, Level level) {
    const LogCategory settings = Settings(category);
    return settings.m_IsEnabled && level <= settings.m_MinimumLevelOutput;
  }

  // The main thread may change these settings while other threads log.
  static bool IsLogCatActive(Cat category) { return Settings(category).m_IsEnabled; }
  static void SetLogCatActive(Cat category, bool active);
  static void ToggleLogCatActive(Cat category) { SetLogCatActive(category, !IsLogCatActive(category)); }
  static Level GetLogLevel(Cat category) { return Settings(category).m_MinimumLevelOutput; }
  static void SetLogLevel(Cat category, Level level);
  static constexpr Level GetDefaultLevel(Cat category) {
    return category == Cat::METRICS ? Level::INFO : Level::WARNING;
  }
  /// Sets the level of each of these categories, and resets its outputs to the default.
  static void ApplyOverrides(std::span<const std::pair<Cat, Level>> overrides);

  /// Raised for each logged line, in the form "GS     - text". The flag is true for exceptions. Lines that a listener
  /// logs itself are dropped. While there are listeners, a line costs more, because it is formatted immediately.
  static inline ThreadEvent<Cat, Level, const std::string&, bool> OnLogMessage;

  /// Sets which lines of the engine's log are left out of the category ENGINE: those that contain one of these texts,
  /// which are separated by CR LF. Exceptions are never left out. An empty string between separators matches every
  /// line.
  static void InitializeEngineLogExclusions(std::string_view texts);

  struct Options {
    bool m_enableLog = true;  // if false, nothing is logged at all
    bool m_enableJXLogger = true, m_enableJournal = false;
    int32_t m_id = 0;  // part of the names of the files
    std::string m_folder = ".";
    const Clock* m_clock = nullptr;  // null: the computer's clock
    const Time* m_time = nullptr;    // counts the frames of the thread that calls Init
  };
  /// Opens the files. Before that, lines only reach the listeners.
  static void Init(const Options& options);
  /// Writes everything that has been logged so far to the files before it returns.
  static void Flush();
  static void Teardown();
  /// Path of the text file, or empty if there is none. Call Flush before reading it. It only contains complete lines.
  static std::string TextFile();

private:
  friend class JXLogger;

  /// The settings of a category. They are small enough to be read and written atomically.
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
    std::string_view m_stack = {};        // if empty, an error gets the stack of the throw or of the caller
    const StackTrace* m_calls = nullptr;  // a stack that was captured before, or null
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
