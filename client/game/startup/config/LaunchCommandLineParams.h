#pragma once
#include "base/logging/Logs.h"
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"
#include "shared/online/GameType.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Quenridge {
struct ReportAdditions;
}

namespace Zanter {

/// The launch options: local servers, fixed playlists, logging and other settings for developers and testers. Boot owns
/// the only instance, and all other code only reads it. Texts that weren't given are empty.
///
/// A launch text has the form `-option value value -option …`. LaunchCommandLineParams.cpp has the table of all
/// options; those without a description have no effect. The text may contain passwords, so it can't be read back;
/// MaskedArgs returns it without them.
class LaunchCommandLineParams {
public:
  LaunchCommandLineParams() = default;
  LaunchCommandLineParams(const LaunchCommandLineParams&) = delete;
  ~LaunchCommandLineParams();

  // Source of the text

  /// Takes the arguments of the program, without its own name.
  void InitCommandLineArgsPC(std::span<const std::string> arguments) { m_Args = JoinCommandLineArgs(arguments); }
  /// On a phone, the text comes from the launch link. If this isn't called, the text stays as it is.
  void SetMobileCommandLineParams(std::string text) { m_MobileCommandLineArgs = std::move(text); }
  const std::optional<std::string>& GetMobileCommandLineParams() const { return m_MobileCommandLineArgs; }
  /// Call this when the platform has delivered its link. From then on, bug reports contain the masked launch text.
  void InitCommandLineArgs();
  void SetArgs(std::string text) { m_Args = std::move(text); }
  std::string MaskedArgs() const;

  /// Parses the text. Invalid values are logged and ignored.
  void ParseCommandLineArgs();

  /// Splits a launch text into words at spaces and quotes. Everything between two quotes is one word, even between the
  /// end of one quoted part and the beginning of the next.
  static std::vector<std::string_view> SplitCommandLineArgs(std::string_view text);
  /// Returns the text that SplitCommandLineArgs splits into these words. From the first word that needs quotes to the
  /// last one, words are separated by quotes and not by spaces: `-local -username "Ann B"-key"my key" -afk`. Quotes
  /// inside a word can't be represented and are removed.
  static std::string JoinCommandLineArgs(std::span<const std::string> words);
  /// Returns whether a word is the name of an option, in any case.
  static bool IsOption(std::string_view word);
  /// Returns a list of all options, formatted for a terminal.
  static std::string ListOptions();

  // Build

  std::string m_BuildId, m_BuildVersion, m_BranchName;  // if set, replace the values of the version stamp
  bool m_ForceUat = false;

  // Sign-in and online services

  std::string m_UserName, m_Userpassword;
  bool m_Offline = false;
  std::vector<std::string> m_DisabledModules;  // class names of online modules
  bool m_EnableQorservicesDebug = false;
  bool m_LocalPlayerProfile = false;
  bool m_LocalConfiguration = false;  // read the local configuration file
  std::string m_ProxyAddress, m_ProxyUsername, m_ProxyPassword;
  uint16_t m_ProxyPort = 0;
  std::string m_Provider, m_LdmHostIp;  // no option sets these four
  uint16_t m_LdmHostPort = 0;
  bool m_Disposable = false;
  std::string m_RedirectionOverride;  // replaces the build's own space in the online services
  void OverrideRedirection(std::string redirection) { m_RedirectionOverride = std::move(redirection); }
  std::string m_Key;               // only players with the same key meet in matchmaking; "local": no matchmaking
  std::string m_LocationOverride;  // replaces the location that the services report

  // Match

  std::string m_PlaylistId;
  GameType m_PlaylistGameType = GameType::None;  // these four only apply to playlists in development
  GameModeType m_PlaylistGameMode = GameModeType::Empty;
  BotSpawnMode m_PlaylistBotMode = BotSpawnMode::Disabled;
  std::string m_PlaylistMap;

  bool m_Local = false;  // matches ignore the name and class chosen in the menus
  std::string m_LocalServerIp;
  uint16_t m_LocalServerPort = 0;  // 0: not given
  uint8_t m_LocalTeam = 255;       // 255: not given
  std::optional<std::string> m_LocalPlayerName;
  std::optional<int> m_LocalPlayersCount;
  std::string m_LocalScene, m_LocalGameMode;
  bool m_ClientAutoStartMatch = false;
  bool m_AITrainingServerOnly = false;

  std::string m_BotSpawnMode, m_ForcedBotDescriptor;
  bool m_DisplayBotDifficulty = false;
  bool m_EnableEndlessGameMode = false;
  bool m_EnableMovementInterpolation = true;

  // Network

  bool m_NoTimeouts = false;
  std::optional<int> m_SimulatedLatency;
  float m_SimulatedPacketLossPercent = 0;  // a ratio from 0 to below 1

  // Logs

  bool m_EnableGameLog = true;
  bool m_EnableJXLogger = true;
  bool m_EnableJournal = false;
  bool m_EnableEngineLogExclusion = false;
  std::vector<std::pair<Logs::Cat, Logs::Level>> m_LogLevelOverrides;

  // Shortcuts and tools

  bool m_DevMenuFlow = false;
  bool m_SkipOnBoarding = false;
  bool m_EnableAfk = false;
  bool m_EnableMonkeyMode = false;
  bool m_EnableStrictPoolValidation = false;
  bool m_Profiler = false;
  int m_ProfilerAuto = -1;
  bool m_NoGraphics = false;
  bool m_NoSounds = false;
  float m_AdditionalIntroTime = 0;

private:
  friend class Boot;  // passes the text to the editor of launch options
  void OnQuenridgeReportSent(Quenridge::ReportAdditions& report);

  std::string m_Args;
  std::optional<std::string> m_MobileCommandLineArgs;
};

}  // namespace Zanter
