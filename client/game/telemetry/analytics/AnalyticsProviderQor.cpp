#include "client/game/telemetry/analytics/AnalyticsProviderQor.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/telemetry/analytics/AnalyticsEvent.h"

#include <map>

namespace Zanter {
namespace {

// Converts the client's events to those of the services. Values for which an event type has fields are left out of its
// JSON.
using Converted = std::optional<QorServices::EventInfoBase>;
using Sent = AnalyticsProviderQor::Event;

template <class T> T ItemOf(const Sent& event, std::string_view key) {
  return AnalyticsEvent::GetPayloadItem<T>(event, key).value_or(T());
}
std::string TextItemOf(const Sent& event, std::string_view key) { return ItemOf<std::string>(event, key); }
std::string JsonWithout(const Sent& event, std::initializer_list<std::string_view> keys) {
  return AnalyticsEvent::GetPayloadAsString(event, keys);
}

Converted ConvertDiscard(std::string_view, const Sent&) { return {}; }

template <class Info> Converted ConvertContext(const Sent& event) {
  const auto* context = dynamic_cast<const AnalyticsContext*>(&event);
  if (!context) return {};
  return Info(context->ContextType(), context->m_ContextValue, JsonWithout(event, {}));
}
Converted ConvertContextStart(std::string_view, const Sent& event) {
  return ConvertContext<QorServices::EventInfoContextStart>(event);
}
Converted ConvertContextStop(std::string_view, const Sent& event) {
  return ConvertContext<QorServices::EventInfoContextStop>(event);
}

Converted ConvertConsentPopupDisplay(std::string_view, const Sent& event) {
  return QorServices::EventInfoGameConsentPopUpDisplay(TextItemOf(event, "source"), JsonWithout(event, {"source"}));
}

Converted ConvertConsentPopupResult(std::string_view, const Sent& event) {
  return QorServices::EventInfoGameConsentPopUp(AnalyticsEvent::GetPayloadItem<int32_t>(event, "age"),
                                                AnalyticsEvent::GetPayloadItem<bool>(event, "analyticsOptIn"),
                                                AnalyticsEvent::GetPayloadItem<bool>(event, "marketingOptIn"),
                                                JsonWithout(event, {"age", "analyticsOptIn", "marketingOptIn"}));
}

Converted ConvertCustomerSupport(std::string_view, const Sent& event) {
  return QorServices::EventInfoGameMobileCustomerSupport(ItemOf<int32_t>(event, "totalPurchases"),
                                                         ItemOf<uint32_t>(event, "sessionsCount"),
                                                         JsonWithout(event, {"totalPurchases", "sessionsCount"}));
}

Converted ConvertMarketing(std::string_view, const Sent& event) {
  return QorServices::EventInfoPlayerMobileMarketing(TextItemOf(event, "marketingId"),
                                                     JsonWithout(event, {"marketingId"}));
}

Converted ConvertPlayerProgression(std::string_view, const Sent& event) {
  const auto* typed = dynamic_cast<const AnalyticsTypedEvent*>(&event);
  if (!typed) return {};
  return QorServices::EventInfoPlayerProgression(typed->m_EventType, TextItemOf(event, "progressionValue"),
                                                 JsonWithout(event, {"progressionValue"}));
}

Converted ConvertContentDownload(std::string_view, const Sent& event) {
  return QorServices::EventInfoPlayerContentDownload(
      TextItemOf(event, "status"), TextItemOf(event, "downloadType"), ItemOf<int32_t>(event, "size"),
      ItemOf<uint32_t>(event, "duration"), JsonWithout(event, {"status", "downloadType", "size", "duration"}));
}

Converted ConvertLocalization(std::string_view, const Sent& event) {
  using Info = QorServices::EventInfoGameLocalization;
  return Info(TextItemOf(event, "audioLanguage"), TextItemOf(event, "menuLanguage"),
              ItemOf<bool>(event, "subtitlesEnabled") ? Info::Subtitles::Enabled : Info::Subtitles::Disabled,
              TextItemOf(event, "subtitlesLanguage"),
              JsonWithout(event, {"audioLanguage", "menuLanguage", "subtitlesEnabled", "subtitlesLanguage"}));
}

Converted ConvertCustom(std::string_view name, const Sent& event) {
  return QorServices::EventInfoCustom(std::string(name), JsonWithout(event, {}));
}
Converted ConvertCustomJson(std::string_view name, const Sent& event) {
  return QorServices::EventInfoCustom(std::string(name), AnalyticsEvent::GetMetaJsonPayload(event));
}

}  // namespace

const AnalyticsProviderQor::EventConverter* AnalyticsProviderQor::FindConverter(const AnalyticsCore::EventKey& id) {
  static const std::map<AnalyticsCore::EventKey, EventConverter> EventConversionMap = {
      // The services report these events themselves, with data from the game.
      {AnalyticsEventID::GameStart, {"game.start", ConvertDiscard}},
      {AnalyticsEventID::HardwareSpecs, {"hardwareSpecs.mobile", ConvertDiscard}},
      {AnalyticsEventID::PlayerStart, {"player.start", ConvertDiscard}},
      {AnalyticsEventId::ContextStartPlayerMatch, {"", ConvertContextStart}},
      {AnalyticsEventId::ContextStopPlayerMatch, {"", ConvertContextStop}},
      {AnalyticsEventID::ConsentPopupDisplay, {"game.consentpopup_display", ConvertConsentPopupDisplay}},
      {AnalyticsEventID::ConsentPopup, {"game.consentpopup", ConvertConsentPopupResult}},
      {AnalyticsEventID::CustomerSupport, {"game.mobile.customerSupport", ConvertCustomerSupport}},
      {AnalyticsEventID::Marketing, {"player.mobile.marketing", ConvertMarketing}},
      {AnalyticsEventId::PlayerProgressionOnboarding, {"player.progression.onboarding", ConvertPlayerProgression}},
      {AnalyticsEventID::ContentDownload, {"player.contentDownload", ConvertContentDownload}},
      {AnalyticsEventID::Localisation, {"game.localization", ConvertLocalization}},
      {AnalyticsEventId::ContextStartMatchmaking, {"", ConvertContextStart}},
      {AnalyticsEventId::ContextStopMatchmaking, {"", ConvertContextStop}},
      {AnalyticsEventId::WorldLoad, {"player.worldload", ConvertCustom}},
      {AnalyticsEventId::Menu, {"player.menu", ConvertCustom}},
      {AnalyticsEventId::MatchTech, {"playermatch.tech", ConvertCustom}},
      {AnalyticsEventId::HeartbeatTech, {"heartbeat.tech", ConvertCustomJson}},
      {AnalyticsEventId::HeartbeatGameplay, {"heartbeat.gameplay", ConvertCustomJson}},
  };
  const auto found = EventConversionMap.find(id);
  return found == EventConversionMap.end() ? nullptr : &found->second;
}

void AnalyticsProviderQor::Configure(const std::string& playerID, const AnalyticsCore::IAnalyticsGameDataBroker&) {
  m_PlayerId = playerID;
  m_Initialized = true;
}

void AnalyticsProviderQor::SendEvent(const Event& event) {
  constexpr auto Category = Logs::Cat::ANALYTICS;
  if (!m_Initialized || !m_TrackingEnabled) {
    return Logs::LogError(Category, "AnalyticsProviderQor: Trying to track while not initialized or enabled.");
  }
  const EventConverter* converter = FindConverter(event.m_ID);
  if (!converter) return Logs::LogError(Category, "AnalyticsProviderQor: Unsupported event.");
  const Converted info = converter->Convert(event);
  if (!info) return;

  const QorservicesModule* services =
      OnlineManager::Current() ? OnlineManager::Current()->QorservicesModule() : nullptr;
  QorServices::IEventClient* client = services ? services->EventClient() : nullptr;
  if (!client) return Logs::LogError(Category, "AnalyticsProviderQor: Cannot get event client from sdk.");
  if (client->PushEvent(*info) == QorServices::PushResult::Success) {
    Logs::LogInfo(Category, "AnalyticsProviderQor: Pushing event into sdk succeeded: {0}", event.ToString());
  } else {
    Logs::LogError(Category, "AnalyticsProviderQor: Pushing event into sdk failed: {0}", event.ToString());
  }
}

}  // namespace Zanter
