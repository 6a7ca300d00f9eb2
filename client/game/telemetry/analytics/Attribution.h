#pragma once
#include "client/game/telemetry/analytics/AnalyticsCore.h"
#include "services/IAttribution.h"

#include <map>

namespace Velk::Corvale::AnalyticsCore::Attribution {

/// Information from the attribution service about how a player found the game.
struct AttributionConversionData {
  bool m_IsOrganicInstall = false;
  std::string m_Campaign, m_MediaSource;
  float m_CostOriginal = 0;  // in the currency of the campaign
  float m_CostCentsUSD = 0;
  std::string ToString() const;
};

/// Reports the installation to the attribution service, and all events to which an attribution name was assigned.
class AttributionAnalyticsProvider : public AnalyticsProviderBase {
public:
  /// The SDK must outlive the provider. If it is null, nothing is sent.
  AttributionAnalyticsProvider(::Attribution::ISdk* sdk, std::string sdkKey, std::string appId);

  void AddSupportedEvent(EventKey eventId, std::string name) { m_EventNameMap[eventId] = std::move(name); }

  void Configure(const std::string& playerId, const IAnalyticsGameDataBroker& broker) override;
  void TrackInstall() override;
  void StartTracking() override;
  void SendEvent(const AnalyticsEvent& event) override;
  void UpdatePrivacy(bool userOptedInToAnalytics) override;
  void SendVerifiedPurchase(const Purchase&, const Payload&) override;
  bool IsInitialized() const override { return m_isConfigured; }
  bool IsTrackingEnabled() const override { return m_trackingStarted; }
  std::string GetAnalyticsID() const override { return {}; }

protected:
  /// Returns false if the event must not be sent.
  virtual bool ConvertPayload(const AnalyticsEvent& event, ::Attribution::Values& target) const;

private:
  ::Attribution::ISdk& m_sdk;
  const std::string m_appSdkKey, m_applicationId;
  std::map<EventKey, std::string> m_EventNameMap;
  bool m_isConfigured = false, m_appLaunchAndInstallTracked = false, m_trackingStarted = false;
};

}  // namespace Velk::Corvale::AnalyticsCore::Attribution

namespace Zanter {

/// Reports each step of the onboarding as a completed tutorial.
class AnalyticsProviderAttribution : public Velk::Corvale::AnalyticsCore::Attribution::AttributionAnalyticsProvider {
public:
  AnalyticsProviderAttribution(::Attribution::ISdk* sdk, std::string sdkKey, std::string appId);

private:
  bool ConvertPayload(const Velk::Corvale::AnalyticsCore::AnalyticsEvent& event,
                      ::Attribution::Values& target) const override;
};

}  // namespace Zanter
