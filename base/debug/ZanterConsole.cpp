#include "base/debug/ZanterConsole.h"

#include "base/logging/Logs.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

namespace ZanterDevConsole {

using Engine::Format;
using Zanter::Logs;

namespace {

constexpr size_t MaxHistory = 100;

std::vector<std::string> SplitWords(std::string_view line) {
  std::vector<std::string> words;
  std::istringstream rest{std::string(line)};
  for (std::string word; rest >> std::quoted(word);) words.push_back(word);
  return words;
}

/// Returns the word as it has to be typed, in quotes if necessary.
std::string Spell(const std::string& word) {
  if (!word.empty() && word.find_first_of(" \t\r\n\v\f\"") == word.npos) return word;
  return (std::ostringstream() << std::quoted(word)).str();
}

}  // namespace

void ZanterConsole::AddCommand(Command command) {
  std::erase_if(s_commands, [&](const Command& other) { return other.m_name == command.m_name; });
  const auto position = std::ranges::lower_bound(s_commands, command.m_name, {}, &Command::m_name);
  s_commands.insert(position, std::move(command));
}

/// Returns a copy, because a command may add others.
std::optional<ZanterConsole::Command> ZanterConsole::Find(std::string_view name) {
  const auto found = std::ranges::find_if(
      s_commands, [&](const Command& command) { return Zanter::EqualsIgnoringCase(command.m_name, name); });
  return found == s_commands.end() ? std::nullopt : std::optional(*found);
}

void ZanterConsole::Execute(std::string_view line) {
  const std::vector<std::string> words = SplitWords(line);
  if (words.empty()) return;
  const std::span arguments = std::span(words).subspan(1);
  const std::optional<Command> command = Find(words[0]);
  const bool fits = command && arguments.size() == command->m_arguments.size();

  // If the arguments don't fit the command, one of them may be a misplaced password, so none of them is shown.
  const std::string name = words[0].substr(0, words[0].find_first_of(" \t"));  // a whole line may be in quotes
  std::string text = name;
  for (size_t i = 0; i < arguments.size(); ++i)
    text += " " + (fits && i < command->m_shown ? Spell(arguments[i]) : "***");
  Echo(text);

  if (!command) return LogError(Format("There is no command {0}.", name));
  try {
    if (!fits || !command->m_call(arguments)) {
      LogError(Format("{0} needs other arguments, {1} in all.", command->m_name, command->m_arguments.size()));
    }
  } catch (...) {
    Engine::LogCurrentException();
    LogError(Format("{0} has failed.", command->m_name));
  }
}

void ZanterConsole::Echo(const std::string& line) {
  if (s_history.size() == MaxHistory) s_history.erase(s_history.begin());
  s_history.push_back(line);
  Log("> " + line);
  Logs::LogInfo(Logs::Cat::SYSTEM, "Console command: {0}", line);
}

void ZanterConsole::Write(Entry::Kind kind, const Engine::FormatArgument& value, std::optional<Engine::Colour> colour) {
  Written.Raise({kind, Engine::FormatAll("{0}", {&value, 1}), colour});
}

}  // namespace ZanterDevConsole
