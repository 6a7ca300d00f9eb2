#include "client/game/telemetry/events/AnalyticsReporter.h"

#include "base/debug/ZanterConsole.h"
#include "base/utils/Utils.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/online/profile/PlayerSlot.h"
#include "client/game/online/profile/StatsModule.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/game/telemetry/analytics/AnalyticsModule.h"
#include "engine/device/Device.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <sys/stat.h>
#include <cstring>

namespace Zanter {
namespace {

AnalyticsCore::Payload PlayerStartPayload(const ReportedValues& values) {
  const double loadTime = values.Online().Context().m_world.GetTime().RealTotal();
  return {{"loadtime", float(loadTime)}, {"multiplayerAllowd", true}};
}

}  // namespace

AnalyticsReporter* AnalyticsReporter::Current() {
  const AnalyticsModule* module = OnlineManager::Current() ? OnlineManager::Current()->AnalyticsModule() : nullptr;
  return module ? module->Reporter() : nullptr;
}

void AnalyticsReporter::Send(AnalyticsCore::AnalyticsEvent& event) {
  static const AnalyticsCore::EventKey dropped[] = {AnalyticsEventID::Unknown, AnalyticsEventID::PlayerInfo,
                                                    AnalyticsEventID::SessionStart, AnalyticsEventID::SessionStop,
                                                    AnalyticsEventId::None};
  if (!std::ranges::count(dropped, event.m_ID)) AnalyticsCore::AnalyticsReporter::Send(event);
}

// Session

AnalyticsReporter::Payload AnalyticsReporter::GetGameStartEventPayload(const ReportedValues& values) {
  if (!values.HasAllManagers()) return {};
  const OnlineContext& program = values.Online().Context();
  const VersionStampData& stamp = program.m_versionStamp;
  const DeviceInfo& device = program.m_world.Get<Device>()->Info();
  return {{"internalVersion", stamp.BuildVersion()},
          {"redirection", OnlineUtils::Redirection()},
          {"commandline", program.m_launchOptions.MaskedArgs()},
          {"defines", Utils::GetDefineString()},
          {"branch", stamp.BranchName()},
          {"watermark", Format("{0}", stamp.NeedVisualWatermark())},
          {"namespace", OnlineUtils::Namespace()},
          {"osVersion", device.m_system},
          {"hardware", device.m_model},
          {"playerconnection", values.ConnectionType()},
          {"DeviceRam", device.m_memoryMegabytes},
          {"DeviceProcessor", device.m_processor},
          {"installDate", GetInstallDate()},
          {"providerAuth", "?"}};
}

/// Returns the date on which the program's file was written.
std::string AnalyticsReporter::GetInstallDate() {
  struct stat program;
  std::tm utc;
  if (stat("/proc/self/exe", &program) != 0 || !gmtime_r(&program.st_mtime, &utc)) {
    Logs::LogError(Logs::Cat::ANALYTICS, "Failed to get install time - {0}", std::strerror(errno));
    return "?";
  }
  char text[32];
  return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &utc)};
}

std::string AnalyticsReporter::GetGameStartEventPayloadString(const ReportedValues& values) {
  return AnalyticsEvent::ConvertToJson(GetGameStartEventPayload(values));
}
std::string AnalyticsReporter::GetPlayerStartEventPayloadString(const ReportedValues& values) {
  return AnalyticsEvent::ConvertToJson(PlayerStartPayload(values));
}

bool AnalyticsReporter::SendGameStart() {
  SendNew(AnalyticsEvent(AnalyticsEventID::GameStart, GetGameStartEventPayload(m_values)));
  return true;
}

bool AnalyticsReporter::SendPlayerStart() {
  SendNew(AnalyticsEvent(AnalyticsEventID::PlayerStart, PlayerStartPayload(m_values)));
  return true;
}

void AnalyticsReporter::SendMarketing() {
  const AnalyticsModule* module = m_values.Online().AnalyticsModule();
  SendNew(AnalyticsEvent(AnalyticsEventID::Marketing,
                         {{"marketingId", module ? module->AdvertisingId().value_or("?") : "?"}}));
}

void AnalyticsReporter::SendLocalization() {
  const std::string language(
      Tessaryn::Localization::Constants::GetLanguageCode(Tessaryn::Localization::LocalizationDB::ActiveLanguage()));
  SendNew(AnalyticsEvent(AnalyticsEventID::Localisation, {{"audioLanguage", language},
                                                          {"menuLanguage", language},
                                                          {"subtitlesEnabled", false},
                                                          {"subtitlesLanguage", language},
                                                          {"datacenter", Reported::OrUnknown(m_values.DataCenter())}}));
}

void AnalyticsReporter::SendCustomerSupport() {
  const StatsModule* stats = m_values.Online().StatsModule();
  SendNew(AnalyticsEvent(AnalyticsEventID::CustomerSupport,
                         {{"totalPurchases", 0}, {"sessionsCount", stats ? stats->Stats().m_GameStartCount : 1u}}));
}

void AnalyticsReporter::SendContentDownload(ContentDownloadCategory downloadCategory, std::string_view downloadName,
                                            ContentDownloadStatus status, int32_t sizeKB, uint32_t durationSecs) {
  if (!m_values.HasAllManagers()) return;
  SendNew(AnalyticsEvent(AnalyticsEventID::ContentDownload,
                         {{"downloadType", Format("{0}_{1}", downloadCategory, downloadName)},
                          {"status", std::string(NameOf(status))},
                          {"size", sizeKB},
                          {"duration", durationSecs},
                          {"playerConnection", m_values.ConnectionType()}}));
}

// Menus

void AnalyticsReporter::SendConsentPopupDisplay(ConsentPopupLocation location) {
  if (location != ConsentPopupLocation::Launch && location != ConsentPopupLocation::Settings) return;
  const char* source = location == ConsentPopupLocation::Launch ? "Homepage" : "Settings_Page";
  SendNew(AnalyticsEvent(AnalyticsEventID::ConsentPopupDisplay, {{"source", source}}));
}

void AnalyticsReporter::SendConsentPopupResult(std::optional<int32_t> age, std::optional<bool> analytics,
                                               std::optional<bool> marketing) {
  AnalyticsEvent event(AnalyticsEventID::ConsentPopup);
  if (age) event.m_Payload.Add("age", *age);
  if (analytics) event.m_Payload.Add("analyticsOptIn", *analytics);
  if (marketing) event.m_Payload.Add("marketingOptIn", *marketing);
  Send(event);
}

void AnalyticsReporter::SendPlayerProgressionOnboarding(PlayerOnboardingSteps completedStep, int32_t substepOrder,
                                                        std::string_view substepDescription) {
  AnalyticsTypedEvent event(
      AnalyticsEventId::PlayerProgressionOnboarding, "onboarding",
      {{"progressionValue", std::string(NameOf(completedStep))}, {"valueorder", int32_t(completedStep)}});
  if (substepOrder >= 0) {
    event.m_Payload.Add("substepValueOrder", substepOrder);
    event.m_Payload.Add("substepDescription", Reported::OrUnknown(substepDescription));
  }
  Send(event);
}

void AnalyticsReporter::SendPlayerMenu(ScreenType menuSource, ScreenType menuDestination,
                                       int32_t secondsSpentInSource) {
  SendNew(AnalyticsEvent(AnalyticsEventId::Menu, {{"menu", Reported::OrNull(NameOf(menuSource))},
                                                  {"exitmenu", Reported::OrNull(NameOf(menuDestination))},
                                                  {"duration", secondsSpentInSource}}));
}

bool AnalyticsReporter::SendStartMatchmaking(std::string_view idempotencyId,
                                             const std::optional<MatchmakingOptions>& options, ScreenType menuSource) {
  if (!options) return false;
  SendNew(AnalyticsContext(
      AnalyticsEventId::ContextStartMatchmaking, "matchmaking", options->m_PlaylistId,
      {{"matchmakingid", Reported::OrNull(idempotencyId)}, {"startreason", Reported::OrNull(NameOf(menuSource))}}));
  return true;
}

void AnalyticsReporter::SendStopMatchmaking(std::string_view idempotencyId,
                                            const std::optional<MatchmakingOptions>& options,
                                            const ZanterResult& result, const std::optional<MatchmadeData>& data,
                                            float durationSeconds) {
  if (!options) return;
  SendNew(AnalyticsContext(AnalyticsEventId::ContextStopMatchmaking, "matchmaking", options->m_PlaylistId,
                           {{"matchmakingid", Reported::OrNull(idempotencyId)},
                            {"stopreason", Reported::OrNull(NameOf(result.ResultCode()))},
                            {"duration", durationSeconds},
                            {"notification", data && data->m_ViaNotification ? 1 : 0}}));
}

// Console commands

namespace {

template <auto Operation> void WithReporter() {
  if (AnalyticsReporter* reporter = AnalyticsReporter::Current()) std::invoke(Operation, *reporter);
}

void SendTestDownload(AnalyticsReporter& reporter) {
  reporter.SendContentDownload(AnalyticsReporter::ContentDownloadCategory::SecondaryDownload, "ConsoleTest",
                               AnalyticsReporter::ContentDownloadStatus::completed, 5, 10);
}
void SendTestMenu(AnalyticsReporter& reporter) { reporter.SendPlayerMenu(ScreenType::None, ScreenType::None, 10); }
void SendTestWorldLoad(AnalyticsReporter& reporter) {
  reporter.SendPlayerWorldLoad({.m_arenaSceneName = "TestMap"}, 10);
}

/// Prints random numbers, each followed by the result of the writer for heartbeats.
template <int Decimals> void ShowConversions() {
  static Random random;
  std::string text;
  for (int i = 0; i < 100; ++i) {
    const float value = Decimals ? random.Float(-100000, 100000) : float(random.Int(-9999999, 9999999));
    text += Decimals ? Format("{0}:", value) : Format("{0}:", int32_t(value));
    JsonStringBuilder(text).AddPairNumber(JsonStringBuilder::FloatToShiftedLong(value, Decimals), Decimals);
    text += ',';
  }
  ZanterDevConsole::ZanterConsole::Log("Conversion completed: " + text);
}

}  // namespace

void AnalyticsReporter::AddConsoleCommands() {
  using ZanterDevConsole::ZanterConsole;
  ZanterConsole::Add("Analytics_SendCustomerSupport", WithReporter<&AnalyticsReporter::SendCustomerSupport>);
  ZanterConsole::Add("Analytics_SendMarketing", WithReporter<&AnalyticsReporter::SendMarketing>);
  ZanterConsole::Add("Analytics_SendContentDownload", WithReporter<SendTestDownload>);
  ZanterConsole::Add("Analytics_SendPlayerMenu", WithReporter<SendTestMenu>);
  ZanterConsole::Add("Analytics_SendPlayerWorldLoad", WithReporter<SendTestWorldLoad>);
  ZanterConsole::Add("Analytics_ConvertIntsToText", ShowConversions<0>);
  ZanterConsole::Add("Analytics_ConvertFloatsToText", ShowConversions<2>);
}

}  // namespace Zanter
