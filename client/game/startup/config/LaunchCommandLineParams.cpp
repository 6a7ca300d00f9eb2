#include "client/game/startup/config/LaunchCommandLineParams.h"

#include "base/settings/ParseValue.h"
#include "base/settings/Settings.h"
#include "client/game/startup/config/MaskCredentials.h"
#include "client/game/startup/reports/QuenridgeEngineClient.h"
#include "shared/online/Playlist.h"

#include <algorithm>
#include <array>

namespace Zanter {
namespace {

using Params = LaunchCommandLineParams;

/// An option as it stands in the launch text.
struct Given {
  std::string_view m_name;  // as the table writes it
  std::vector<std::string_view> m_values;

  std::string_view First() const { return m_values.front(); }
};

// How options are read ------------------------------------------------------------------------------------------------

// Each function answers false when the first value is worth an error line.

template <auto Field> bool Set(Params& params, const Given&) {
  params.*Field = true;
  return true;
}
template <auto Field> bool Clear(Params& params, const Given&) {
  params.*Field = false;
  return true;
}
/// For what only works on a local server.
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
  const int most = std::max(1, Settings::NetworkFlow::MaxConnections.Value());
  if (count) params.m_LocalPlayersCount = std::clamp(*count, 1, most);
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

/// Playlists in development say themselves what is played: `-playlist dev_5 ranked domination fillteams Map_Yard`.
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
    const std::string_view name = value.substr(value.find_last_of(".:") + 1);  // without its namespace
    if (std::ranges::count(modules, name)) params.m_DisabledModules.emplace_back(name);
  }
  return true;
}

/// For `-qc` and `-redirection_qc`.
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

/// A category or level of the logs; what isn't one gives an error line.
template <class E> std::optional<E> ParseForLogs(std::string_view text, std::string_view kind) {
  const auto value = ParseEnum<E>(text);
  if (value && !NameOf(*value).empty()) return value;
  Logs::LogError(Logs::Cat::SYSTEM, "Unable to convert ({0}) to a log {1}.", text, kind);
  return {};
}

/// One level for all categories but METRICS, or pairs of a category and its level.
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

// The options ---------------------------------------------------------------------------------------------------------

struct Option {
  std::string_view m_name;
  bool (*m_read)(Params&, const Given&);
  enum { Alone, WithValue } m_form = WithValue;  // one that needs a value and has none is ignored
  std::string_view m_expected = {};              // ends the error line about a wrong value
};

/// In the order in which they are read, wherever they stand in the text: `-local` comes before what only works with it,
/// and of several that set the same thing the last one here holds.
constexpr Option s_options[] = {
    {"-buildid", Text<&Params::m_BuildId>},
    {"-buildversion", Text<&Params::m_BuildVersion>},
    {"-branch", Text<&Params::m_BranchName>},
    {"-username", Text<&Params::m_UserName>},
    {"-userpassword", Text<&Params::m_Userpassword>},
    {"-debugGS", SwitchOn<Logs::Cat::GS>, Option::Alone},
    {"-debugCCC", SwitchOn<Logs::Cat::CCC>, Option::Alone},
    {"-notimeouts", Set<&Params::m_NoTimeouts>, Option::Alone},
    {"-afk", Set<&Params::m_EnableAfk>, Option::Alone},
    {"-devmenuflow", Set<&Params::m_DevMenuFlow>, Option::Alone},
    {"-playlist", Playlist},
    {"-disablemodules", DisableModules},
    {"-localServerIp", Text<&Params::m_LocalServerIp>},
    {"-localServerPort", LocalServerPort},
    {"-localTeam", Number<&Params::m_LocalTeam>, Option::WithValue, " (Must be a byte)"},
    {"-localPlayerName", LocalPlayerName, Option::Alone},
    {"-localPlayersCount", LocalPlayersCount, Option::WithValue, " (Must be between 1 and 7)"},
    {"-simulatedLatency", SimulatedLatency, Option::WithValue, " (Must be a positive integer)"},
    {"-packetLoss", PacketLoss, Option::WithValue, " (Must be a float between 0 and 1)"},
    {"-localScene", Text<&Params::m_LocalScene>},
    {"-localGameMode", Text<&Params::m_LocalGameMode>},
    {"-local", Set<&Params::m_Local>, Option::Alone},
    {"-offline", Set<&Params::m_Offline>, Option::Alone},
    {"-proxyaddress", Text<&Params::m_ProxyAddress>},
    {"-proxyport", Number<&Params::m_ProxyPort>},
    {"-proxyusername", Text<&Params::m_ProxyUsername>},
    {"-proxypassword", Text<&Params::m_ProxyPassword>},
    {"-endlessgamemode", OnOrOff<&Params::m_EnableEndlessGameMode>},
    {"-strictPools", Set<&Params::m_EnableStrictPoolValidation>, Option::Alone},
    {"-redirection_local", RedirectionByName, Option::Alone},
    {"-redirection_elevator", RedirectionByName, Option::Alone},
    {"-redirection_qc", RedirectionByName, Option::Alone},
    {"-redirection_integration", RedirectionByName, Option::Alone},
    {"-redirection_ap", RedirectionByName, Option::Alone},
    {"-redirection_staging", RedirectionByName, Option::Alone},
    {"-redirection_live", RedirectionByName, Option::Alone},
    {"-qc", RedirectionByName, Option::Alone},
    {"-redirection", Redirection},
    {"-uat", Set<&Params::m_ForceUat>, Option::Alone},
    {"-key", Text<&Params::m_Key>},
    {"-location", Text<&Params::m_LocationOverride>},
    {"-profilelocal", Set<&Params::m_LocalPlayerProfile>, Option::Alone},
    {"-configurationlocal", Set<&Params::m_LocalConfiguration>, Option::Alone},
    {"-log", OnOrOff<&Params::m_EnableGameLog>},
    {"-jxlogger", OnOrOff<&Params::m_EnableJXLogger>},
    {"-journal", OnOrOff<&Params::m_EnableJournal>},
    {"-disableEngineLogExclusion", Clear<&Params::m_EnableEngineLogExclusion>, Option::Alone},
    {"-enableEngineLogExclusion", Set<&Params::m_EnableEngineLogExclusion>, Option::Alone},
    {"-displayBotDifficulty", Set<&Params::m_DisplayBotDifficulty>, Option::Alone},
    {"-loglevel", LogLevel},
    {"-profiler", OnOrOff<&Params::m_Profiler>},
    {"-profilerauto", ProfilerAuto},
    {"-qsdebug", Set<&Params::m_EnableQorservicesDebug>, Option::Alone},
    {"-nographics", Set<&Params::m_NoGraphics>, Option::Alone},
    {"-nosounds", Set<&Params::m_NoSounds>, Option::Alone},
    {"-additionalintrotime", AdditionalIntroTime},
    {"-clientautostartmatch", SetIfLocal<&Params::m_ClientAutoStartMatch>, Option::Alone},
    {"-botspawnmode", Text<&Params::m_BotSpawnMode>},
    {"-forcebot", Text<&Params::m_ForcedBotDescriptor>},
    {"-monkeymode", Set<&Params::m_EnableMonkeyMode>, Option::Alone},
    {"-aitrainingserveronly", SetIfLocal<&Params::m_AITrainingServerOnly>, Option::Alone},
    {"-skiponboarding", Set<&Params::m_SkipOnBoarding>, Option::Alone},
    {"-naiveReplicaMovement", Clear<&Params::m_EnableMovementInterpolation>, Option::Alone},
};

/// The number of options for a word that is none.
size_t IndexOf(std::string_view name) {
  const auto isIt = [&](const Option& option) { return EqualsIgnoringCase(option.m_name, name); };
  return size_t(std::ranges::find_if(s_options, isIt) - s_options);
}

}  // namespace

bool LaunchCommandLineParams::IsOption(std::string_view word) { return IndexOf(word) < std::size(s_options); }

std::string LaunchCommandLineParams::ListOptions() {
  constexpr size_t width = 100;
  std::string text, line = " ";
  for (const Option& option : s_options) {
    const std::string entry = " " + std::string(option.m_name) + (option.m_form == Option::WithValue ? " VALUE " : " ");
    if (line.size() + entry.size() > width) text += std::exchange(line, " ") + "\n";
    line += entry;
  }
  return text + line + "\n";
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
  std::array<std::optional<Given>, std::size(s_options)> all;
  Given* current = nullptr;
  for (const std::string_view word : SplitCommandLineArgs(m_Args)) {
    if (word.starts_with('-')) {
      const size_t index = IndexOf(word);
      current = index < all.size() ? &all[index].emplace(Given{s_options[index].m_name, {}}) : nullptr;
    } else if (current) {
      current->m_values.push_back(word);
      // Quotes in the wrong place can hide the name of a password option in here. Then its value must not become part
      // of another option, whose error lines would tell it.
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
  if (m_MobileCommandLineArgs) m_Args = TrimBlanks(*m_MobileCommandLineArgs);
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
