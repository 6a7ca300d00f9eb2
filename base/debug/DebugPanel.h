#pragma once
#include "engine/event/Event.h"
#include "engine/text/Format.h"

#include <map>
#include <string>

namespace Zanter {

/// The values of the developers' overlay: the latest text for each category and name. Anybody may log into it, on the
/// main thread; while logging is off, a call costs one test.
class DebugPanel {
public:
  class Field {
  public:
    explicit Field(std::string_view trace) : m_trace(trace) {}

    void SetValueInt(uint64_t frame, int32_t value) { SetValue(frame, value); }
    void SetValueString(uint64_t frame, std::string_view text) { SetValue(frame, text); }
    /// "[updates][frame]:value"
    const std::string& GetValue() const { return m_value; }

    int m_updates = 0;    // logs since the overlay last showed the value
    std::string m_trace;  // of the first log

  private:
    friend class DebugPanel;
    void SetPrefix(uint64_t frame);
    void SetValue(uint64_t frame, const Engine::FormatArgument& value);

    std::string m_value;
  };
  struct CategoryLog {
    bool m_Shown = true;
    std::map<std::string, Field, std::less<>> m_parameters;
  };
  using Categories = std::map<std::string, CategoryLog, std::less<>>;

  /// Test it before working out a value.
  static bool Enabled() { return s_DebugToPanel; }
  static void ToggleLogging();
  /// Raised with the new state.
  static inline Engine::Event<bool> LoggingToggled;

  /// The value is anything that Format takes.
  template <class T>
  static void Log(std::string_view name, std::string_view category, std::string_view trace, const T& value) {
    if (s_DebugToPanel) [[unlikely]]
      Record(name, category, trace, value);
  }
  template <class T> static void Log(std::string_view name, std::string_view category, const T& value) {
    Log(name, category, "", value);
  }
  /// In the category without a name, which is never shown.
  template <class T> static void Log(std::string_view name, const T& value) { Log(name, "", value); }
  template <class T> static void LogWithStack(std::string_view name, std::string_view category, const T& value) {
    Log(name, category, value);
  }
  static void LogInt(std::string_view name, std::string_view category, int32_t value) { Log(name, category, value); }

  /// None when there is no such field.
  static Field* GetField(std::string_view category, std::string_view name);
  static void Clear() { s_categories.clear(); }
  static void TurnAll(bool show);
  /// Whether the engine's errors and warnings are left out. Those that are there go.
  static void IgnoreDefLog(bool ignore);
  static bool IsIgnoringDefLog() { return s_ignoreDefLog; }
  static bool IsDeflog(std::string_view name) { return name == "Error" || name == "Warning"; }

  static inline Categories s_categories;
  /// The engine's frame number, which the overlay's component keeps up to date.
  static inline uint64_t s_frame = 0;

private:
  static void Record(std::string_view name, std::string_view category, std::string_view trace,
                     const Engine::FormatArgument& value);

  static inline bool s_DebugToPanel = false;
  static inline bool s_ignoreDefLog = false;
};

}  // namespace Zanter
