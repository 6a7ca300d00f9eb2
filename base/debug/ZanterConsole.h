#pragma once
#include "base/settings/ParseValue.h"
#include "engine/event/Event.h"
#include "engine/math/Colour.h"
#include "engine/text/Format.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace ZanterDevConsole {

/// The developers' console. It runs the client's commands from text: `ZanterConsole::Execute("SetLogCatLevel GS
/// INFO")`. Commands are plain functions that print their results with Log and similar functions. Main thread only.
class ZanterConsole {
public:
  struct Entry {
    enum class Kind { Plain, Warning, Error };
    Kind m_kind;
    std::string m_text;
    std::optional<Engine::Colour> m_colour;  // null: the default colour of its kind
  };
  struct Command {
    std::string_view m_name;
    std::vector<std::string_view> m_arguments;  // kind of each argument, such as "number"
    size_t m_shown;
    /// Runs the command. Returns false if a word can't be converted to the type of its argument.
    std::function<bool(std::span<const std::string>)> m_call;
  };

  /// Registers a command. Its arguments may be texts, numbers, flags and enumerators, and it is called with exactly
  /// that many words. The typed line appears in the echo, the history and the log, but without the arguments after the
  /// first `shown`.
  template <class... A> static void Add(std::string_view name, void (*command)(A...), size_t shown = sizeof...(A)) {
    AddCommand({name, {KindOf<A>()...}, shown, [command](std::span<const std::string> words) {
                  return Call(command, words, std::index_sequence_for<A...>());
                }});
  }
  /// All commands, sorted by name.
  static const std::vector<Command>& Commands() { return s_commands; }
  /// Runs a command. Words are separated by spaces. A word that contains spaces is put in quotes.
  static void Execute(std::string_view line);
  /// The last hundred lines that were typed, newest last.
  static const std::vector<std::string>& History() { return s_history; }

  // These take a text, or any other value that Format accepts.
  template <class T> static void Log(const T& value) { Write(Entry::Kind::Plain, value); }
  template <class T> static void Log(const T& value, Engine::Colour colour) {
    Write(Entry::Kind::Plain, value, colour);
  }
  /// Prints a text in cyan, and any other value in the default colour.
  template <class T> static void LogInfo(const T& value) {
    std::convertible_to<const T&, std::string_view> ? Log(value, {0, 1, 1}) : Log(value);
  }
  template <class T> static void LogWarning(const T& value) { Write(Entry::Kind::Warning, value); }
  template <class T> static void LogError(const T& value) { Write(Entry::Kind::Error, value); }
  /// Raised for each entry. The overlay that shows the console listens to it.
  static inline Engine::Event<const Entry&> Written;

  /// Whether a key opens the console. Main sets it.
  static inline bool s_hasOpenKey = false;

private:
  template <class T> static constexpr std::string_view KindOf() {
    if (std::same_as<T, bool>) return "true|false";
    return std::same_as<T, std::string> ? "text" : std::is_enum_v<T> ? "name" : "number";
  }
  template <class T> static std::optional<T> Read(const std::string& word) {
    if constexpr (std::same_as<T, std::string>) {
      return word;
    } else if constexpr (std::same_as<T, bool>) {
      return Zanter::ParseFlag(word);
    } else if constexpr (std::is_enum_v<T>) {
      return Zanter::ParseEnum<T>(word);
    } else {
      return Zanter::ParseNumber<T>(word);
    }
  }
  template <class... A, size_t... I>
  static bool Call(void (*command)(A...), [[maybe_unused]] std::span<const std::string> words,
                   std::index_sequence<I...>) {
    [[maybe_unused]] const std::tuple<std::optional<A>...> arguments = {Read<A>(words[I])...};
    if (!(std::get<I>(arguments) && ...)) return false;
    command(*std::get<I>(arguments)...);
    return true;
  }

  static void AddCommand(Command command);
  static std::optional<Command> Find(std::string_view name);
  static void Echo(const std::string& line);
  static void Write(Entry::Kind kind, const Engine::FormatArgument& value, std::optional<Engine::Colour> colour = {});

  static inline std::vector<Command> s_commands;
  static inline std::vector<std::string> s_history;
};

}  // namespace ZanterDevConsole
