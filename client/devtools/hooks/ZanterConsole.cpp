/*
 * Keeps the console's commands and runs them from typed lines. Execute splits a line into words,
 * finds the command by the first, echoes the line with hidden parts masked, and only then calls
 * it. Echo, history and log get the same masked text.
 */
#include "client/devtools/hooks/ZanterConsole.h"

#include "client/startup/logging/Logs.h"
#include "engine/text/Format.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

namespace ZanterDevConsole {

using Engine::Format;
using Zanter::Logs;

namespace {

std::vector<std::string> SplitWords(std::string_view line) {
  std::vector<std::string> words;
  std::istringstream rest{std::string(line)};
  // Quotes keep a word together and are dropped: say "two words" gives the two entries say and two
  // words.
  for (std::string word; rest >> std::quoted(word);) words.push_back(word);
  return words;
}

}  // namespace

void ZanterConsole::AddCommand(Command command) {
  // Adding the same name again replaces the earlier command.
  std::erase_if(s_commands, [&](const Command& other) { return other.m_name == command.m_name; });
  s_commands.push_back(std::move(command));
}

const ZanterConsole::Command* ZanterConsole::Find(std::string_view name) {
  const auto found = std::ranges::find_if(
      s_commands, [&](const Command& command) { return Zanter::EqualsIgnoringCase(command.m_name, name); });
  return found == s_commands.end() ? nullptr : &*found;
}

void ZanterConsole::Execute(std::string_view line) {
  const std::vector<std::string> words = SplitWords(line);
  if (words.empty()) return;
  const std::span arguments = std::span(words).subspan(1);
  const Command* command = Find(words[0]);
  const bool fits = command && arguments.size() == command->m_arguments;

  // Arguments that don't fit may be anything, a password in the wrong place too, so they aren't shown at all.
  std::string text = words[0];
  // With two arguments of which one is shown, "join red secret" is echoed as "join red ***". With
  // a third argument nothing fits, and all three become stars.
  for (size_t i = 0; i < arguments.size(); ++i) text += " " + (fits && i < command->m_shown ? arguments[i] : "***");
  s_history.push_back(text);
  Log("> " + text);
  Logs::LogInfo(Logs::Cat::SYSTEM, "Console command: {0}", text);

  if (!command) return LogError(Format("There is no command {0}.", words[0]));
  try {
    // The count is tested first, because the call reads one word for each parameter and would run
    // past the end of a shorter span.
    if (!fits || !command->m_call(arguments)) {
      LogError(Format("{0} needs other arguments, {1} in all.", command->m_name, command->m_arguments));
    }
  } catch (...) {
    // A command that throws must not take the console down with it. The exception is reported in
    // here, while it is still the current one.
    Engine::ReportCaught();
    LogError(Format("{0} has failed.", command->m_name));
  }
}

}  // namespace ZanterDevConsole
