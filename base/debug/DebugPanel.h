#pragma once
#include "engine/event/Event.h"
#include "engine/text/Format.h"

#include <map>
#include <string>

namespace Zanter {

/// The values in the developers' overlay: the latest text for each category and name. Any code on the main thread may
/// log values. While logging is off, a call costs one test.
class DebugPanel {
public:
  class Field {
  public:
    explicit Field(std::string_view trace) : m_trace(trace) {}

    void SetValueInt(uint64_t frame, int32_t value) { SetValue(frame, value); }
    void SetValueString(uint64_t frame, std::string_view text) { SetValue(frame, text); }
    /// The logged value in the form "[updates][frame]:value".
    const std::string& GetValue() const { return m_value; }

    int m_updates = 0;    // number of logs since the overlay last showed the value
    std::string m_trace;  // trace text of the first log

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

  /// Whether logging is on. Check this before computing a value only for the panel.
  static bool Enabled() { return s_DebugToPanel; }
  static void ToggleLogging();
  /// Raised with the new state when logging is switched on or off.
  static inline Engine::Event<bool> LoggingToggled;

  /// The value can have any type that Format accepts.
  template <class T>
  static void Log(std::string_view name, std::string_view category, std::string_view trace, const T& value) {
    if (s_DebugToPanel) [[unlikely]]
      Record(name, category, trace, value);
  }
  template <class T> static void Log(std::string_view name, std::string_view category, const T& value) {
    Log(name, category, "", value);
  }
  /// Logs into the category without a name, which is never shown.
  template <class T> static void Log(std::string_view name, const T& value) { Log(name, "", value); }
  template <class T> static void LogWithStack(std::string_view name, std::string_view category, const T& value) {
    Log(name, category, value);
  }
  static void LogInt(std::string_view name, std::string_view category, int32_t value) { Log(name, category, value); }

  /// Returns the field with this name, or null if there is none.
  static Field* GetField(std::string_view category, std::string_view name);
  static void Clear() { s_categories.clear(); }
  static void TurnAll(bool show);
  /// If `ignore` is true, leaves out the engine's errors and warnings, and removes those that are already recorded.
  static void IgnoreDefLog(bool ignore);
  static bool IsIgnoringDefLog() { return s_ignoreDefLog; }
  static bool IsDeflog(std::string_view name) { return name == "Error" || name == "Warning"; }

  static inline Categories s_categories;
  /// The engine's frame number. The component of the overlay updates it.
  static inline uint64_t s_frame = 0;

private:
  static void Record(std::string_view name, std::string_view category, std::string_view trace,
                     const Engine::FormatArgument& value);

  static inline bool s_DebugToPanel = false;
  static inline bool s_ignoreDefLog = false;
};

}  // namespace Zanter
