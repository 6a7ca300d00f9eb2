#include "client/game/telemetry/analytics/Examples.h"

#include "base/logging/Logger.h"
#include "base/settings/Settings.h"
#include "engine/data/Crypto.h"
#include "engine/world/World.h"

namespace Velk::Corvale::AnalyticsCore::Examples {

void GameAnalyticsReporter::SendPlayerInfo(std::string marketingId) {
  AnalyticsEvent event(AnalyticsEventID::PlayerInfo, {{"marketingId", std::move(marketingId)}});
  Send(event);
}

void GameAnalyticsReporter::SendPlayerStart() {
  AnalyticsEvent event(AnalyticsEventID::PlayerStart);
  Send(event);
}

void GameAnalyticsReporter::SendSessionStart(int32_t playerProgress, std::string abTesting) {
  AnalyticsEvent event(AnalyticsEventID::PlayerInfo,
                       {{"playerProgress", playerProgress}, {"abTesting", std::move(abTesting)}});
  Send(event);
}

void Test::WhenStarted() {
  const auto reporter = m_manager.CreateReporter<GameAnalyticsReporter>();
  m_manager.Configure("anyPlayerID", m_broker);
  m_manager.TrackInstall();
  m_manager.StartTracking();
  reporter->SendPlayerInfo("anyMarketingID");
  reporter->SendPlayerStart();
  reporter->SendSessionStart(0, "none");
}

}  // namespace Velk::Corvale::AnalyticsCore::Examples

namespace Velk::Corvale::AnalyticsCore::Attribution::Examples {

void TestAttribution::WhenStarted() {
  const auto provider = std::make_shared<AttributionAnalyticsProvider>(
      GetWorld().Get<::Attribution::ISdk>(), Zanter::Settings::Online::AttributionDeveloperKey.Value(),
      "com.example.sample");
  m_manager.emplace(AnalyticsManager::Providers{provider});
  m_manager->Configure(Engine::NewGuid(), m_broker);
  m_manager->TrackInstall();
  m_manager->UpdatePrivacy(true);
  m_manager->StartTracking();
  Run(SendWhenReady(provider));
}

Engine::Routine TestAttribution::SendWhenReady(std::shared_ptr<AnalyticsProviderBase> provider) {
  const Utils::Logger log(typeid(TestAttribution));
  log.Info("Waiting for SDK ready to send events");
  while (!provider->IsTrackingEnabled()) co_await Engine::Seconds(0.5f);
  log.Info("Sending Events...");
  m_manager->SendEvent(AnalyticsEvent(AnalyticsEventID::SessionStart));
  m_manager->SendEvent(AnalyticsEvent(AnalyticsEventID::GameStart));
}

}  // namespace Velk::Corvale::AnalyticsCore::Attribution::Examples
