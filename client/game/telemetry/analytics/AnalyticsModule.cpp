#include "client/game/telemetry/analytics/AnalyticsModule.h"

#include "base/settings/Settings.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/telemetry/analytics/AnalyticsProviderQor.h"
#include "client/game/telemetry/analytics/Attribution.h"
#include "engine/device/Device.h"
#include "engine/text/Strings.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

using Tessaryn::Localization::LocalizationDB;

void AnalyticsModule::EnterInit() {
  m_Manager = std::make_unique<AnalyticsManager>(GetProviders());
  m_Reporter = m_Manager->CreateReporter<AnalyticsReporter>(Manager());
  m_Manager->Configure(OnlineUtils::ProfileId(), m_Broker);
  m_Manager->TrackInstall();
  if (const auto& id = Context().m_world.Get<Device>()->Phone().m_advertisingId) {
    OnAdvertisingIdReceived(*id);
  } else {
    Logs::LogWarning(Logs::Cat::ANALYTICS, "This platform doesn't support AdvertisingId.");
  }
}

AnalyticsManager::Providers AnalyticsModule::GetProviders() const {
  return {std::make_shared<AnalyticsProviderQor>(),
          std::make_shared<AnalyticsProviderAttribution>(Context().m_world.Get<Attribution::ISdk>(),
                                                         Settings::Online::AttributionDeveloperKey.Value(),
                                                         Settings::Online::StoreApplicationId.Value())};
}

void AnalyticsModule::OnAdvertisingIdReceived(const std::string& advertisingId) {
  m_AdvertisingId = advertisingId;
  if (IsBlank(advertisingId))
    return Logs::LogError(Logs::Cat::ANALYTICS, "Fetching AdvertisingId failed: {0}", "it is blank");
  Logs::LogInfo(Logs::Cat::ANALYTICS, "Received AdvertisingId: {0}", advertisingId);
}

void AnalyticsModule::EnterRunning() {
  m_Manager->StartTracking();
  m_Reporter->SendGameStart();
  m_Reporter->SendPlayerStart();
  m_Reporter->SendMarketing();
  m_Reporter->SendLocalization();
  LocalizationDB::OnActiveLanguageChanged.Add(Bind<&AnalyticsModule::OnLanguageChanged>(this));
  Manager().ConnectToModule<MatchmakingModule>(Bind<&AnalyticsModule::OnMatchmakingChanged>(this), true, false);
  m_NextHeartbeatTechTime = 0;
}

bool AnalyticsModule::UpdateRunning(float) {
  m_Manager->Update();
  const double now = Context().m_world.GetTime().RealTotal();
  if (now >= m_NextHeartbeatTechTime && IsRunning()) {  // not while the services are being stopped
    m_Reporter->SendHeartbeatTech();
    m_NextHeartbeatTechTime = now + double(Settings::AnalyticsHeartbeat::TechSeconds.Value());
  }
  return true;
}

void AnalyticsModule::ExitRunning() {
  LocalizationDB::OnActiveLanguageChanged.RemoveAllOf(this);
  Manager().DisconnectFromModule<MatchmakingModule>(Bind<&AnalyticsModule::OnMatchmakingChanged>(this), true);
}

void AnalyticsModule::OnMatchmakingChanged(OnlineModule& module, bool running) {
  auto& matchmaking = static_cast<MatchmakingModule&>(module);
  matchmaking.SearchStarted.RemoveAllOf(this);
  matchmaking.SearchEnded.RemoveAllOf(this);
  if (!running) return;
  matchmaking.SearchStarted.Add(Bind<&AnalyticsModule::OnSearchStarted>(this));
  matchmaking.SearchEnded.Add(Bind<&AnalyticsModule::OnSearchEnded>(this));
}

void AnalyticsModule::OnSearchStarted(const MatchmakingModule& matchmaking) {
  m_Reporter->SendStartMatchmaking(matchmaking.LastIdempotencyId(), matchmaking.LastMatchmakingOptions(),
                                   matchmaking.LastMenuSource());
}

void AnalyticsModule::OnSearchEnded(const MatchmakingModule& matchmaking, const EndedSearch& search) {
  m_Reporter->SendStopMatchmaking(search.m_idempotencyId, matchmaking.LastMatchmakingOptions(), search.m_result,
                                  search.m_server, search.m_seconds);
}

void AnalyticsModule::Cleanup() {
  if (m_Manager) m_Manager->StoreUnsentEventsOnQuit();
  m_Reporter.reset();
  m_AdvertisingId.reset();
  m_Manager.reset();
}

}  // namespace Zanter
