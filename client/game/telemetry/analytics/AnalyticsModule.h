#pragma once
#include "client/game/online/core/OnlineModule.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"

namespace Tessaryn::Localization {
enum class LanguageID : int32_t;
}

namespace Zanter {

struct EndedSearch;

class AnalyticsManager : public AnalyticsCore::AnalyticsManager {
public:
  using AnalyticsCore::AnalyticsManager::AnalyticsManager;
};

/// Only provides the debug mode, because no provider needs anything else.
class AnalyticsDataBroker : public AnalyticsCore::IAnalyticsGameDataBroker {
public:
  bool IsDebugMode() const override { return false; }
  virtual std::optional<std::string> GetBuildVersion() const { return {}; }
  virtual std::optional<std::string> GetAppVersion() const { return {}; }
  virtual std::optional<std::string> GetInstallVersion() const { return {}; }
  virtual std::optional<std::string> GetGameSpecificPlayerId() const { return {}; }
};

/// Owns the analytics while the player is signed in. It reports the start of the game, the language and the technical
/// heartbeat. All other code sends events through AnalyticsReporter::Current.
class AnalyticsModule : public OnlineModule {
public:
  explicit AnalyticsModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Analytics_Disabled) {}

  AnalyticsReporter* Reporter() const { return m_Reporter.get(); }
  const std::optional<std::string>& AdvertisingId() const { return m_AdvertisingId; }

private:
  void EnterInit() override;
  void EnterRunning() override;
  bool UpdateRunning(float deltaTime) override;
  void ExitRunning() override;
  void Cleanup() override;

  AnalyticsManager::Providers GetProviders() const;
  void OnAdvertisingIdReceived(const std::string& advertisingId);
  void OnMatchmakingChanged(OnlineModule& matchmaking, bool running);
  void OnSearchStarted(const MatchmakingModule& matchmaking);
  void OnSearchEnded(const MatchmakingModule& matchmaking, const EndedSearch& search);
  void OnLanguageChanged(Tessaryn::Localization::LanguageID) { m_Reporter->SendLocalization(); }

  AnalyticsDataBroker m_Broker;
  std::unique_ptr<AnalyticsManager> m_Manager;
  std::unique_ptr<AnalyticsReporter> m_Reporter;
  std::optional<std::string> m_AdvertisingId;
  double m_NextHeartbeatTechTime = 0;  // real time in seconds
};

}  // namespace Zanter
