#pragma once
#include "client/startup/settings/ParseValue.h"
#include "engine/event/Event.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace ZanterDevConsole {

/// Runs the client's commands by text, for developers: `ZanterConsole::Execute("SetLogCatLevel GS INFO")`. Commands are
/// plain functions that answer through Log, LogInfo and LogError. Main thread only.
class ZanterConsole {
public:
  enum class Kind { Plain, Info, Error };

  /// A command is called with as many words as it takes arguments: texts, numbers, flags, enumerators. The text comes
  /// back as it was typed, in the echo, the history and the log, but for what follows the first `shown` arguments.
  template <class... A> static void Add(std::string_view name, void (*command)(A...), size_t shown = sizeof...(A)) {
    AddCommand({name, sizeof...(A), shown, [command](std::span<const std::string> words) {
                  return Call(command, words, std::index_sequence_for<A...>());
                }});
  }
  /// Words are parted by spaces; one that has spaces stands in quotes.
  static void Execute(std::string_view line);

  static void Log(const std::string& text) { Written.Raise(Kind::Plain, text); }
  static void LogInfo(const std::string& text) { Written.Raise(Kind::Info, text); }
  static void LogError(const std::string& text) { Written.Raise(Kind::Error, text); }
  /// Whoever shows the console listens.
  static inline Engine::Event<Kind, const std::string&> Written;
  static const std::vector<std::string>& History() { return s_history; }

  /// Whether a key opens the console. Main decides it.
  static inline bool s_hasOpenKey = false;

private:
  struct Command {
    std::string_view m_name;
    size_t m_arguments, m_shown;
    /// False when a word isn't what the command takes.
    std::function<bool(std::span<const std::string>)> m_call;
  };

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
  static const Command* Find(std::string_view name);

  static inline std::vector<Command> s_commands;
  static inline std::vector<std::string> s_history;
};

}  // namespace ZanterDevConsole
