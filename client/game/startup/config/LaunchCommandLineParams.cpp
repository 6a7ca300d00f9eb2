#include "client/game/startup/config/LaunchCommandLineParams.h"

#include "base/settings/ParseValue.h"
#include "base/settings/Settings.h"
#include "client/game/startup/config/MaskCredentials.h"
#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "shared/online/Playlist.h"

#include <algorithm>
#include <array>

namespace Zanter {
namespace {

using Params = LaunchCommandLineParams;

/// An option in the launch text.
struct Given {
  std::string_view m_name;  // in the spelling of the table below
  std::vector<std::string_view> m_values;

  std::string_view First() const { return m_values.front(); }
};

// Functions that read options

// Each returns false if an error about the first value should be logged.

template <auto Field> bool Set(Params& params, const Given&) {
  params.*Field = true;
  return true;
}
template <auto Field> bool Clear(Params& params, const Given&) {
  params.*Field = false;
  return true;
}
/// For options that only have an effect with a local server.
template <auto Field> bool SetIfLocal(Params& params, const Given&) {
  if (params.m_Local) params.*Field = true;
  return true;
}

template <auto Field> bool OnOrOff(Params& params, const Given& given) {
  if (given.First() == "on") params.*Field = true;
  if (given.First() == "off") params.*Field = false;
  return true;
}

template <auto Field> bool Text(Params& params, const Given& given) {
  params.*Field = std::string(given.First());
  return true;
}

template <auto Field> bool Number(Params& params, const Given& given) {
  const auto number = ParseNumber<std::remove_reference_t<decltype(params.*Field)>>(given.First());
  if (number) params.*Field = *number;
  return bool(number);
}

bool LocalServerPort(Params& params, const Given& given) {
  return given.First().empty() || Number<&Params::m_LocalServerPort>(params, given);
}

bool LocalPlayerName(Params& params, const Given& given) {
  params.m_LocalPlayerName = given.m_values.empty() ? std::string() : std::string(given.First());
  return true;
}

bool LocalPlayersCount(Params& params, const Given& given) {
  const auto count = ParseNumber<int>(given.First());
  const int max = std::max(1, Settings::NetworkFlow::MaxConnections.Value());
  if (count) params.m_LocalPlayersCount = std::clamp(*count, 1, max);
  return bool(count);
}

bool SimulatedLatency(Params& params, const Given& given) {
  const auto latency = ParseNumber<int>(given.First());
  if (!latency || *latency < 0) return false;
  params.m_SimulatedLatency = latency;
  return true;
}

bool PacketLoss(Params& params, const Given& given) {
  const auto share = ParseNumber<float>(given.First());
  if (!share || *share < 0 || *share >= 1) return false;
  params.m_SimulatedPacketLossPercent = *share;
  return true;
}

bool ProfilerAuto(Params& params, const Given& given) {
  params.m_ProfilerAuto = ParseNumber<int>(given.First()).value_or(params.m_ProfilerAuto);
  return true;
}

bool AdditionalIntroTime(Params& params, const Given& given) {
  if (const auto seconds = ParseNumber<int>(given.First())) params.m_AdditionalIntroTime = float(*seconds);
  return true;
}

/// Playlists in development are followed by a description of the match: `-playlist dev_5 ranked domination fillteams
/// Map_Yard`.
bool Playlist(Params& params, const Given& given) {
  params.m_PlaylistId = given.First();
  if (!Playlist::IsDevPlaylist(given.First()) || given.m_values.size() == 1) return true;
  params.m_PlaylistMap.clear();
  params.m_PlaylistGameType = GameType::QuickMatch;
  params.m_PlaylistGameMode = GameModeType::Domination;
  for (const std::string_view value : std::span(given.m_values).subspan(1)) {
    if (const auto type = ParseEnum<GameType>(value)) {
      params.m_PlaylistGameType = *type;
    } else if (const auto mode = ParseEnum<GameModeType>(value)) {
      params.m_PlaylistGameMode = *mode;
    } else if (const auto bots = ParseEnum<BotSpawnMode>(value)) {
      params.m_PlaylistBotMode = *bots;
    } else if (params.m_PlaylistMap.empty()) {
      params.m_PlaylistMap = value;
    }
  }
  return true;
}

bool DisableModules(Params& params, const Given& given) {
  static constexpr std::string_view modules[] = {
      "ConfigurationModule", "LoggerModule",     "MainModule",   "QorservicesModule",
      "ParametersModule",    "VersionModule",    "PlayerModule", "PlaylistModule",
      "GeolocationModule",   "GroupModule",      "StatsModule",  "PlayerSlotModule",
      "AnalyticsModule",     "ModerationModule", "NewsModule",   "MatchmakingModule",
  };
  for (const std::string_view value : given.m_values) {
    const std::string_view name = value.substr(value.find_last_of(".:") + 1);  // removes the namespace
    if (std::ranges::count(modules, name)) params.m_DisabledModules.emplace_back(name);
  }
  return true;
}

/// Reads the space from the option's own name: `-qc` and `-redirection_qc`.
bool RedirectionByName(Params& params, const Given& given) {
  params.OverrideRedirection(std::string(given.m_name.substr(given.m_name.find_last_of("-_") + 1)));
  return true;
}
bool Redirection(Params& params, const Given& given) {
  params.OverrideRedirection(std::string(given.First()));
  return true;
}

template <Logs::Cat Category> bool SwitchOn(Params&, const Given&) {
  Logs::SetLogCatActive(Category, true);
  return true;
}

/// Parses a category or level of the logs. Logs an error if it is invalid.
template <class E> std::optional<E> ParseForLogs(std::string_view text, std::string_view kind) {
  const auto value = ParseEnum<E>(text);
  if (value && !NameOf(*value).empty()) return value;
  Logs::LogError(Logs::Cat::SYSTEM, "Unable to convert ({0}) to a log {1}.", text, kind);
  return {};
}

/// Accepts one level for all categories except METRICS, or pairs of a category and a level.
bool LogLevel(Params& params, const Given& given) {
  if (given.m_values.size() == 1) {
    const auto level = ParseForLogs<Logs::Level>(given.First(), "level");
    for (const auto& entry : EnumNamesOf<Logs::Cat>()) {
      const Logs::Cat category = Logs::Cat(entry.m_value);
      if (level && category != Logs::Cat::METRICS) params.m_LogLevelOverrides.emplace_back(category, *level);
    }
    return true;
  }
  if (given.m_values.size() % 2) {
    Logs::LogError(Logs::Cat::SYSTEM,
                   "-loglevel expects a single argument (log level) OR an even number of arguments in the form of "
                   "<Category> <Level>");
    return true;
  }
  for (size_t i = 0; i < given.m_values.size(); i += 2) {
    const auto category = ParseForLogs<Logs::Cat>(given.m_values[i], "category");
    const auto level = ParseForLogs<Logs::Level>(given.m_values[i + 1], "level");
    if (category && level) params.m_LogLevelOverrides.emplace_back(*category, *level);
  }
  return true;
}

// Table of options

struct Option {
  std::string_view m_name;
  std::string_view m_about;  // the text for --help; empty for options without an effect
  bool (*m_read)(Params&, const Given&);
  enum { Flag, WithValue } m_form = WithValue;  // an option is ignored if its value is missing
  std::string_view m_expected = {};             // added to the error message about an invalid value
};

/// Options are read in this order, regardless of their order in the text. `-local` comes before the options that depend
/// on it. If several options set the same value, the last one in this table wins.
constexpr Option s_options[] = {
    {"-buildid", "build id that the game reports", Text<&Params::m_BuildId>},
    {"-buildversion", "build version that the game reports", Text<&Params::m_BuildVersion>},
    {"-branch", "branch name that the game reports", Text<&Params::m_BranchName>},
    {"-username", "e-mail address of the account to sign in to", Text<&Params::m_UserName>},
    {"-userpassword", "password of that account", Text<&Params::m_Userpassword>},
    {"-debugGS", "", SwitchOn<Logs::Cat::GS>, Option::Flag},
    {"-debugCCC", "", SwitchOn<Logs::Cat::CCC>, Option::Flag},
    {"-notimeouts", "connections to game servers never time out", Set<&Params::m_NoTimeouts>, Option::Flag},
    {"-afk", "idle players leave after Afk_MatchMaxInactiveSeconds, as in the release build", Set<&Params::m_EnableAfk>,
     Option::Flag},
    {"-devmenuflow", "opens the developers' match menu instead of the main menu", Set<&Params::m_DevMenuFlow>,
     Option::Flag},
    {"-playlist", "what to play: a playlist, or `dev_local MODE MAP ...`", Playlist},
    {"-disablemodules", "online modules that must not start, by their class names", DisableModules},
    {"-localServerIp", "address of a running game server; needs -key local", Text<&Params::m_LocalServerIp>},
    {"-localServerPort", "its port, usually 7777", LocalServerPort},
    {"-localTeam", "team chosen in the developers' match menu", Number<&Params::m_LocalTeam>, Option::WithValue,
     " (Must be a byte)"},
    {"-localPlayerName", "name filled in there", LocalPlayerName, Option::Flag},
    {"-localPlayersCount", "", LocalPlayersCount, Option::WithValue, " (Must be between 1 and 7)"},
    {"-simulatedLatency", "", SimulatedLatency, Option::WithValue, " (Must be a positive integer)"},
    {"-packetLoss", "share of packets to lose, from 0 to 1", PacketLoss, Option::WithValue,
     " (Must be a float between 0 and 1)"},
    {"-localScene", "", Text<&Params::m_LocalScene>},
    {"-localGameMode", "", Text<&Params::m_LocalGameMode>},
    {"-local", "ignores the name and class chosen in the menus", Set<&Params::m_Local>, Option::Flag},
    {"-offline", "makes the sign-in fail, and shows the message for that error", Set<&Params::m_Offline>, Option::Flag},
    {"-proxyaddress", "", Text<&Params::m_ProxyAddress>},
    {"-proxyport", "", Number<&Params::m_ProxyPort>},
    {"-proxyusername", "", Text<&Params::m_ProxyUsername>},
    {"-proxypassword", "", Text<&Params::m_ProxyPassword>},
    {"-endlessgamemode", "", OnOrOff<&Params::m_EnableEndlessGameMode>},
    {"-strictPools", "logs each time that an object pool grows", Set<&Params::m_EnableStrictPoolValidation>,
     Option::Flag},
    {"-redirection_local", "space of the online services to use: \"local\"", RedirectionByName, Option::Flag},
    {"-redirection_elevator", "the same: \"elevator\"", RedirectionByName, Option::Flag},
    {"-redirection_qc", "the same: \"qc\"", RedirectionByName, Option::Flag},
    {"-redirection_integration", "the same: \"integration\"", RedirectionByName, Option::Flag},
    {"-redirection_ap", "the same: \"ap\"", RedirectionByName, Option::Flag},
    {"-redirection_staging", "the same: \"staging\"", RedirectionByName, Option::Flag},
    {"-redirection_live", "the same: \"live\"", RedirectionByName, Option::Flag},
    {"-qc", "the same as -redirection_qc", RedirectionByName, Option::Flag},
    {"-redirection", "any other space of the online services", Redirection},
    {"-uat", "marks the build id as one for acceptance tests", Set<&Params::m_ForceUat>, Option::Flag},
    {"-key", "only players with the same key meet; \"local\": no matchmaking", Text<&Params::m_Key>},
    {"-location", "region for matchmaking", Text<&Params::m_LocationOverride>},
    {"-profilelocal", "", Set<&Params::m_LocalPlayerProfile>, Option::Flag},
    {"-configurationlocal", "reads the configuration file in the data folder", Set<&Params::m_LocalConfiguration>,
     Option::Flag},
    {"-log", "on or off: the log", OnOrOff<&Params::m_EnableGameLog>},
    {"-jxlogger", "on or off: the log's text file", OnOrOff<&Params::m_EnableJXLogger>},
    {"-journal", "on or off: the log's JSON file", OnOrOff<&Params::m_EnableJournal>},
    {"-disableEngineLogExclusion", "logs every message of the engine", Clear<&Params::m_EnableEngineLogExclusion>,
     Option::Flag},
    {"-enableEngineLogExclusion", "leaves out the engine's messages on the exclusion list",
     Set<&Params::m_EnableEngineLogExclusion>, Option::Flag},
    {"-displayBotDifficulty", "", Set<&Params::m_DisplayBotDifficulty>, Option::Flag},
    {"-loglevel", "minimum level that is logged: LEVEL, or pairs CATEGORY LEVEL", LogLevel},
    {"-profiler", "", OnOrOff<&Params::m_Profiler>},
    {"-profilerauto", "", ProfilerAuto},
    {"-qsdebug", "detailed log of the online services", Set<&Params::m_EnableQorservicesDebug>, Option::Flag},
    {"-nographics", "", Set<&Params::m_NoGraphics>, Option::Flag},
    {"-nosounds", "no sound", Set<&Params::m_NoSounds>, Option::Flag},
    {"-additionalintrotime", "", AdditionalIntroTime},
    {"-clientautostartmatch", "with -local: one match after the other, without menus",
     SetIfLocal<&Params::m_ClientAutoStartMatch>, Option::Flag},
    {"-botspawnmode", "choice in the developers' bot menu", Text<&Params::m_BotSpawnMode>},
    {"-forcebot", "", Text<&Params::m_ForcedBotDescriptor>},
    {"-monkeymode", "", Set<&Params::m_EnableMonkeyMode>, Option::Flag},
    {"-aitrainingserveronly", "", SetIfLocal<&Params::m_AITrainingServerOnly>, Option::Flag},
    {"-skiponboarding", "begins with the main menu", Set<&Params::m_SkipOnBoarding>, Option::Flag},
    {"-naiveReplicaMovement", "other players move without interpolation", Clear<&Params::m_EnableMovementInterpolation>,
     Option::Flag},
};

/// Options that the programs read themselves.
constexpr std::string_view s_optionsOfPrograms[] = {"-screen", "-breakonstart"};

/// Returns the index of an option, or the number of options if the word isn't one.
size_t IndexOf(std::string_view name) {
  const auto isIt = [&](const Option& option) { return EqualsIgnoringCase(option.m_name, name); };
  return size_t(std::ranges::find_if(s_options, isIt) - s_options);
}

/// Reports mistyped options on the terminal, because the log file isn't open yet. The text must not contain passwords.
void LogUnknownOptions(const std::string& maskedText) {
  for (const std::string_view word : Params::SplitCommandLineArgs(maskedText)) {
    if (!word.starts_with('-') || Params::IsOption(word) || std::ranges::count(s_optionsOfPrograms, word)) continue;
    Engine::Log(Engine::LogKind::Warning, Format("There is no launch option {0}; --help lists them.", word));
  }
}

}  // namespace

bool LaunchCommandLineParams::IsOption(std::string_view word) { return IndexOf(word) < std::size(s_options); }

std::string LaunchCommandLineParams::ListOptions() {
  constexpr size_t width = 30;
  std::string text;
  for (const Option& option : s_options) {
    if (option.m_about.empty()) continue;
    std::string line = "  " + std::string(option.m_name) + (option.m_form == Option::WithValue ? " VALUE" : "");
    line.resize(std::max(width, line.size() + 1), ' ');
    text += line + std::string(option.m_about) + "\n";
  }
  return text;
}

std::vector<std::string_view> LaunchCommandLineParams::SplitCommandLineArgs(std::string_view text) {
  std::vector<std::string_view> words;
  size_t at = 0;
  while (at < text.size()) {
    size_t end = at > 0 && text[at - 1] == '"' ? text.find('"', at) : text.npos;
    const bool isQuoted = end != text.npos;
    if (!isQuoted) end = std::min(text.find_first_of("\" ", at), text.size());
    if (isQuoted || end > at) words.push_back(text.substr(at, end - at));
    at = std::max(end, at + 1);
  }
  return words;
}

std::string LaunchCommandLineParams::JoinCommandLineArgs(std::span<const std::string> words) {
  const auto needsQuotes = [](const std::string& word) { return word.empty() || word.find(' ') != word.npos; };
  const auto first = std::ranges::find_if(words, needsQuotes);
  const auto last = std::find_if(words.rbegin(), words.rend(), needsQuotes).base();
  std::string text;
  for (auto word = words.begin(); word != words.end(); ++word) {
    if (!text.empty() && (word <= first || word >= last)) text += ' ';
    if (word >= first && word < last) text += '"';
    std::ranges::remove_copy(*word, std::back_inserter(text), '"');
    if (word + 1 == last) text += '"';
  }
  return text;
}

void LaunchCommandLineParams::ParseCommandLineArgs() {
  LogUnknownOptions(MaskedArgs());
  std::array<std::optional<Given>, std::size(s_options)> all;
  Given* current = nullptr;
  for (const std::string_view word : SplitCommandLineArgs(m_Args)) {
    if (word.starts_with('-')) {
      const size_t index = IndexOf(word);
      current = index < all.size() ? &all[index].emplace(Given{s_options[index].m_name, {}}) : nullptr;
    } else if (current) {
      current->m_values.push_back(word);
      // Misplaced quotes can hide the name of a password option in this word. The password after it must not become a
      // value of another option, whose error messages would reveal it.
      if (EndOfPasswordWord(word) != word.npos) current = nullptr;
    }
  }

  for (size_t i = 0; i < all.size(); ++i) {
    const Option& option = s_options[i];
    if (!all[i] || (option.m_form == Option::WithValue && all[i]->m_values.empty())) continue;
    if (option.m_read(*this, *all[i])) continue;
    Logs::LogError(Logs::Cat::SYSTEM, "{0}: Invalid value {1}{2}", option.m_name, all[i]->First(), option.m_expected);
  }
}

void LaunchCommandLineParams::InitCommandLineArgs() {
  if (m_MobileCommandLineArgs) m_Args = Engine::Trimmed(*m_MobileCommandLineArgs);
  Quenridge::QuenridgeEngineClient::OnReportSent.Add(Bind<&LaunchCommandLineParams::OnQuenridgeReportSent>(this));
}

LaunchCommandLineParams::~LaunchCommandLineParams() {
  Quenridge::QuenridgeEngineClient::OnReportSent.RemoveAllOf(this);
}

void LaunchCommandLineParams::OnQuenridgeReportSent(Quenridge::ReportAdditions& report) {
  report.m_customData["CommandLine"] = MaskedArgs();
}

std::string LaunchCommandLineParams::MaskedArgs() const { return MaskCredentials(m_Args); }

}  // namespace Zanter
