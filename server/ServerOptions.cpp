#include "server/ServerOptions.h"

#include "base/settings/ParseValue.h"

#include <algorithm>

namespace Zanter::Server {
namespace {

/// Returns false if the text isn't a valid value of this type.
bool Read(std::string_view text, std::string& to) {
  to = text;
  return !to.empty();
}
template <class T>
requires std::is_arithmetic_v<T>
bool Read(std::string_view text, T& to) {
  const auto number = ParseNumber<T>(text);
  if (number) to = *number;
  return number && *number >= 0;
}
template <class T>
requires std::is_enum_v<T>
bool Read(std::string_view text, T& to) {
  const auto value = ParseEnum<T>(text);
  if (value) to = *value;
  return value && !NameOf(*value).empty();
}

using Reader = bool (*)(std::string_view value, ServerOptions& options);
template <auto Field> constexpr Reader Order() {
  return [](std::string_view value, ServerOptions& options) { return Read(value, options.m_order.*Field); };
}

constexpr std::pair<std::string_view, Reader> s_options[] = {
    {"--port", [](std::string_view value, ServerOptions& options) { return Read(value, options.m_port); }},
    {"--encrypt", [](std::string_view value, ServerOptions& options) { return Read(value, options.m_client); }},
    {"--players",
     [](std::string_view value, ServerOptions& options) {
       uint8_t count = 0;
       if (!Read(value, count) || count < 1) return false;
       options.m_order.m_Players.resize(count);
       return true;
     }},
    {"--spectators", Order<&MatchOrder::m_Spectators>()},
    {"--arena", Order<&MatchOrder::m_Arena>()},
    {"--mode", Order<&MatchOrder::m_Mode>()},
    {"--bots", Order<&MatchOrder::m_Bots>()},
    {"--difficulty", Order<&MatchOrder::m_Difficulty>()},
    {"--simulate", Order<&MatchOrder::m_SimulationLevel>()},
    {"--pace", Order<&MatchOrder::m_Pace>()},
    {"--seconds", Order<&MatchOrder::m_GameDuration>()},
    {"--seed", Order<&MatchOrder::m_Seed>()},
};

}  // namespace

const char* const ServerOptions::Help = R"(usage: game-server [OPTION ...]

Plays one match after the other. Type a fault into the terminal to simulate it, such as "disconnect 614"; see
docs/game-server.md.

  --port 7777          0 selects a free port
  --players 1          number of players for whom a match waits
  --spectators 0       number of seats for spectators
  --arena Map_Yard
  --mode Domination
  --bots FillTeams     Disabled for none
  --difficulty Easy    of the bots
  --simulate Match     how much of the game: Protocol, Movement or Match
  --pace Play          how long the phases of a match last
  --seconds 300        of the fight
  --seed 1             of the random numbers in the first match; increases by one with each match
  --encrypt FOLDER     encrypt packets; the client with that data folder is configured to trust this server
  --order              for programs: read a match order from the input, print "ready PORT", run the match and exit
  --help               show this and end
  --version            show the version and end
)";

ServerOptions ServerOptions::Parse(std::span<const char* const> arguments) {
  ServerOptions options;
  options.m_order.m_Arena = "Map_Yard";
  options.m_order.m_Players.resize(1);
  for (size_t i = 0; i < arguments.size() && options.m_error.empty(); ++i) {
    const std::string_view name = arguments[i];
    if (name == "--help" || name == "--version") {
      (name == "--help" ? options.m_wantsHelp : options.m_wantsVersion) = true;
      continue;
    }
    if (name == "--order") {
      options.m_readsOrder = true;
      options.m_port = 0;
      continue;
    }
    const auto* option = std::ranges::find(s_options, name, [](const auto& each) { return each.first; });
    if (option == std::end(s_options)) {
      options.m_error = "There is no option " + std::string(name) + "; --help lists them.";
    } else if (++i == arguments.size() || !option->second(arguments[i], options)) {
      options.m_error = std::string(name) + " needs another value";
    }
  }
  return options;
}

}  // namespace Zanter::Server
