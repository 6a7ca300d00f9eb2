#pragma once
#include "client/game/telemetry/analytics/AnalyticsEvent.h"
#include "client/game/telemetry/events/JsonStringBuilder.h"
#include "client/game/telemetry/events/ReportedValues.h"

#include <span>

namespace Zanter {

class ProtoNetworkComponent;
class ZanterResult;
struct ArenaStartConfig;
struct MatchmadeData;
struct MatchmakingOptions;
enum class MatchEndReason : int32_t;
enum class PlayerOnboardingSteps : int32_t;
enum class ScreenType : int32_t;

/// Sends all analytics events of the game. Each function collects the values of its event itself:
///
///     if (auto* analytics = AnalyticsReporter::Current()) analytics->SendCustomerSupport();
///
/// Events are sent immediately, not stored. The keys are defined by the services, including their misspellings.
class AnalyticsReporter : public AnalyticsCore::AnalyticsReporter {
public:
  using Payload = AnalyticsCore::Payload;
  using JsonStringBuilder = Zanter::JsonStringBuilder;
  using TrackerConverter = float (*)(float);
  enum class ConsentPopupLocation : int32_t { None, Launch, Settings };
  enum class ContentDownloadCategory : int32_t { None, SecondaryDownload, Event };
  enum class ContentDownloadStatus : int32_t { none, started, completed, aborted, failed };

  AnalyticsReporter(AnalyticsCore::AnalyticsManager& manager, const OnlineManager& online)
      : AnalyticsCore::AnalyticsReporter(manager), m_values(online) {}
  /// Returns null unless the analytics module runs.
  static AnalyticsReporter* Current();
  static void AddConsoleCommands();

  /// Ignores events that the services create themselves.
  void Send(AnalyticsCore::AnalyticsEvent& event) override;

  // The session

  bool SendGameStart();
  bool SendPlayerStart();
  /// These return the JSON data for the services' own events: the start of the game, and the start of the player's
  /// session.
  static std::string GetGameStartEventPayloadString(const ReportedValues& values);
  static std::string GetPlayerStartEventPayloadString(const ReportedValues& values);
  void SendMarketing();
  void SendLocalization();
  void SendCustomerSupport();
  void SendContentDownload(ContentDownloadCategory downloadCategory, std::string_view downloadName,
                           ContentDownloadStatus status, int32_t sizeKB, uint32_t durationSecs);
  void SendHeartbeatTech();

  // The menus

  void SendConsentPopupDisplay(ConsentPopupLocation location);
  void SendConsentPopupResult(std::optional<int32_t> age, std::optional<bool> analytics, std::optional<bool> marketing);
  /// `substepOrder` is -1 if a whole step was completed.
  void SendPlayerProgressionOnboarding(PlayerOnboardingSteps completedStep, int32_t substepOrder = -1,
                                       std::string_view substepDescription = {});
  void SendPlayerMenu(ScreenType menuSource, ScreenType menuDestination, int32_t secondsSpentInSource);
  /// These don't send an event if `options` is nullopt.
  bool SendStartMatchmaking(std::string_view idempotencyId, const std::optional<MatchmakingOptions>& options,
                            ScreenType menuSource);
  void SendStopMatchmaking(std::string_view idempotencyId, const std::optional<MatchmakingOptions>& options,
                           const ZanterResult& result, const std::optional<MatchmadeData>& data, float durationSeconds);

  // A match

  void SendPlayerWorldLoad(const ArenaStartConfig& config, int32_t loadTimeSecs);
  /// The player's team and pawn in a match. Code that reports the end of a match must store them, because the pawns no
  /// longer exist at that time.
  struct LocalPlayer {
    uint8_t m_team = 255;
    uint32_t m_pawn = 0;
  };
  LocalPlayer FindLocalPlayer() const;
  /// Returns false if there is no match.
  bool SendStartPlayerMatch(const ArenaStartConfig& config, const LocalPlayer& player);
  void SendHeartbeatGameplay();
  void SendStopPlayerMatch(const ArenaStartConfig& config, const LocalPlayer& player, MatchEndReason reason);
  void SendMatchTech(const ArenaStartConfig& config, MatchEndReason reason);

  /// Returns the number of players of each class, such as
  /// "SwordAndShield:2;Archer:1;LongSword:0;Alchemist:0;Unknown:0".
  static std::string CompileWeaponClassTeamBreakdown(std::span<const Ref<ProtoNetworkComponent>> teamPawns);
  static void AddTrackerToPayload(Payload& payload, const std::string& prefix, const HighMediumLowCounter& tracker,
                                  TrackerFigures figures, TrackerConverter convert = nullptr);
  static float BytesToMegabytes(float bytes) { return bytes / (1 << 20); }

private:
  void SendNew(AnalyticsCore::AnalyticsEvent&& event) { Send(event); }
  static Payload GetGameStartEventPayload(const ReportedValues& values);
  static std::string GetInstallDate();

  const ReportedValues m_values;
  AnalyticsEvent m_Heartbeat = AnalyticsEvent::WithMetaJsonPayload(AnalyticsEventId::HeartbeatTech);
  AnalyticsEvent m_HeartbeatGameplay = AnalyticsEvent::WithMetaJsonPayload(AnalyticsEventId::HeartbeatGameplay);
  bool m_isInMatch = false;
};

}  // namespace Zanter
