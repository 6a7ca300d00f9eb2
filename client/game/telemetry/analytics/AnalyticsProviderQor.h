#pragma once
#include "client/game/telemetry/analytics/AnalyticsCore.h"
#include "services/EventInfo.h"

namespace Zanter {

/// Sends the game's events to the online services, converted to the event types that the services define.
class AnalyticsProviderQor : public Velk::Corvale::AnalyticsCore::AnalyticsProviderBase {
public:
  using Event = Velk::Corvale::AnalyticsCore::AnalyticsEvent;
  /// Returns nullopt if the event must not be sent to the services.
  using EventConversionHandler = std::optional<QorServices::EventInfoBase> (*)(std::string_view eventName,
                                                                               const Event&);

  struct EventConverter {
    std::string_view m_EventName;  // only used for custom events, because the other types have fixed names
    EventConversionHandler m_ConversionHandler;
    std::optional<QorServices::EventInfoBase> Convert(const Event& event) const {
      return m_ConversionHandler(m_EventName, event);
    }
  };
  /// Returns null for an event that this game never sends.
  static const EventConverter* FindConverter(const Velk::Corvale::AnalyticsCore::EventKey& id);

  void Configure(const std::string& playerID, const Velk::Corvale::AnalyticsCore::IAnalyticsGameDataBroker&) override;
  void TrackInstall() override {}
  void StartTracking() override { m_TrackingEnabled = true; }
  void SendEvent(const Event& event) override;
  bool IsInitialized() const override { return m_Initialized; }
  bool IsTrackingEnabled() const override { return m_TrackingEnabled; }
  std::string GetAnalyticsID() const override { return m_PlayerId; }
  void UpdatePrivacy(bool userOptedInToAnalytics) override { m_UserOptedIn = userOptedInToAnalytics; }

private:
  std::string m_PlayerId;
  bool m_Initialized = false, m_TrackingEnabled = false, m_UserOptedIn = false;
};

}  // namespace Zanter
