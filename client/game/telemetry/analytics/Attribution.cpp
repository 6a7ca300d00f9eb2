#include "client/game/telemetry/analytics/Attribution.h"

#include "base/logging/Logger.h"
#include "client/game/telemetry/analytics/AnalyticsEvent.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace Velk::Corvale::AnalyticsCore::Attribution {
namespace {
const Utils::Logger s_attributionLog(typeid(AttributionAnalyticsProvider));
::Attribution::ISdk s_nobody;
}  // namespace

std::string AttributionConversionData::ToString() const {
  return Engine::Format("IsOrganicInstall: {0}, Campaign: {1}, MediaSource: {2}, CostCentsUSD: {3}, CostOriginal: {4}",
                        m_IsOrganicInstall, m_Campaign, m_MediaSource, m_CostCentsUSD, m_CostOriginal);
}

AttributionAnalyticsProvider::AttributionAnalyticsProvider(::Attribution::ISdk* sdk, std::string sdkKey,
                                                           std::string appId)
    : m_sdk(sdk ? *sdk : s_nobody), m_appSdkKey(std::move(sdkKey)), m_applicationId(std::move(appId)) {}

void AttributionAnalyticsProvider::Configure(const std::string& playerId, const IAnalyticsGameDataBroker& broker) {
  s_attributionLog.Info("Configuring the attribution SDK.");
  if (!Engine::IsBlank(playerId)) m_sdk.SetCustomerUserId(playerId);
  m_sdk.Configure(m_appSdkKey, m_applicationId, broker.IsDebugMode());
  m_isConfigured = true;
}

/// The client reports itself as an Android client to all services.
void AttributionAnalyticsProvider::TrackInstall() {
  s_attributionLog.Info("[Android] Initializing SDK and track install.");
  m_sdk.Initialize(m_appSdkKey);
  m_sdk.SetCollectHardwareId(false);
  m_appLaunchAndInstallTracked = true;
}

void AttributionAnalyticsProvider::StartTracking() {
  s_attributionLog.Info("Start tracking called. Ready to send events.");
  if (!m_appLaunchAndInstallTracked) TrackInstall();
  m_trackingStarted = true;
}

void AttributionAnalyticsProvider::UpdatePrivacy(bool userOptedInToAnalytics) {
  s_attributionLog.Info(Engine::Format("Privacy policy updated: opt-in = {0}.", userOptedInToAnalytics));
  m_sdk.SetDeviceTrackingDisabled(!userOptedInToAnalytics);
  m_sdk.StopTracking(!userOptedInToAnalytics);
}

void AttributionAnalyticsProvider::SendEvent(const AnalyticsEvent& event) {
  if (!m_trackingStarted)
    return s_attributionLog.Warn("Sending event is skipped because StartTracking() call has not been made.");
  const auto name = m_EventNameMap.find(event.m_ID);
  ::Attribution::Values values;
  if (name == m_EventNameMap.end() || !ConvertPayload(event, values)) return;
  s_attributionLog.Info(Engine::Format("Sending attribution event: {0}", event.m_ID.Name()));
  m_sdk.TrackRichEvent(name->second, values);
}

bool AttributionAnalyticsProvider::ConvertPayload(const AnalyticsEvent& event, ::Attribution::Values& target) const {
  for (const auto& [key, value] : event.m_Payload) {
    if (target.insert_or_assign(key, ToText(value)).second) continue;
    s_attributionLog.Warn(Engine::Format("Payload data was overriden. '{0} := {1}'", key, ToText(value)));
  }
  return true;
}

void AttributionAnalyticsProvider::SendVerifiedPurchase(const Purchase&, const Payload&) {
  s_attributionLog.Warn("The attribution service doesn't support purchase events.");
}

}  // namespace Velk::Corvale::AnalyticsCore::Attribution

namespace Zanter {

AnalyticsProviderAttribution::AnalyticsProviderAttribution(::Attribution::ISdk* sdk, std::string sdkKey,
                                                           std::string appId)
    : AttributionAnalyticsProvider(sdk, std::move(sdkKey), std::move(appId)) {
  AddSupportedEvent(AnalyticsEventId::PlayerProgressionOnboarding, "af_tutorial_completion");
}

bool AnalyticsProviderAttribution::ConvertPayload(const AnalyticsCore::AnalyticsEvent& event,
                                                  ::Attribution::Values& target) const {
  ::Attribution::Values all;
  AttributionAnalyticsProvider::ConvertPayload(event, all);
  if (event.m_ID == AnalyticsEventId::PlayerProgressionOnboarding) {
    target = {{"af_success", "true"}, {"af_tutorial_id", all["valueorder"]}, {"af_content", all["progressionValue"]}};
  } else {
    target = std::move(all);
  }
  return true;
}

}  // namespace Zanter
