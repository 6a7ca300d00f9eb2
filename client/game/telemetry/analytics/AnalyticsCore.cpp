#include "client/game/telemetry/analytics/AnalyticsCore.h"

#include "base/logging/Logger.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace Velk::Corvale::AnalyticsCore {
namespace {
const Utils::Logger s_managerLog(typeid(AnalyticsManager));
}

const Payload::Value* Payload::Find(std::string_view key) const {
  const auto found = std::ranges::find(m_items, key, &Item::first);
  return found == m_items.end() ? nullptr : &found->second;
}

std::string ToText(const Payload::Value& value) {
  return std::visit(
      []<class T>(const T& held) -> std::string {
        if constexpr (std::same_as<T, std::monostate>) {
          return {};
        } else if constexpr (std::same_as<T, Payload::Json>) {
          return held.m_text;
        } else {
          return Engine::Format("{0}", held);
        }
      },
      value);
}

std::string AnalyticsEvent::ToString() const { return Engine::Format("AnalyticsEvent: {0}", m_ID.Name()); }

// AnalyticsManager

void AnalyticsManager::Configure(const std::string& playerID, const IAnalyticsGameDataBroker& gameDataBroker) {
  if (m_isConfigured) return s_managerLog.Error("The AnalyticsManager has already been initialized.");
  for (const auto& provider : m_providers) provider->Configure(playerID, gameDataBroker);
  m_isConfigured = true;
}

void AnalyticsManager::TrackInstall() {
  if (!m_isConfigured)
    return s_managerLog.Error("Tracking install can't be done without calling Configure() first. Bailing out.");
  if (m_isInstallTracked) {
    s_managerLog.Warn("Tracking install has already been performed. Are you sure you are not doing it multiple times?");
  }
  for (const auto& provider : m_providers) provider->TrackInstall();
  m_isInstallTracked = true;
}

void AnalyticsManager::StartTracking() {
  for (const auto& provider : m_providers) provider->StartTracking();
}

void AnalyticsManager::SendEvent(const AnalyticsEvent& event) {
  for (const auto& provider : m_providers) provider->SendEvent(event);
}

void AnalyticsManager::Update() {
  for (const auto& provider : m_providers) provider->Update();
}

void AnalyticsManager::UpdatePrivacy(bool userOptedInToAnalytics) {
  s_managerLog.Info(Engine::Format("Privacy updated - user opted in: {0}", userOptedInToAnalytics));
  for (const auto& provider : m_providers) provider->UpdatePrivacy(userOptedInToAnalytics);
}

void AnalyticsManager::SendVerifiedPurchase(const Purchase& purchase, const Payload& parameters) {
  for (const auto& provider : m_providers) {
    s_managerLog.Info(Engine::Format("Sending purchase event: {0} with productID {1}", AnalyticsEventID::VerifiedIAP,
                                     purchase.m_productId));
    provider->SendVerifiedPurchase(purchase, parameters);
  }
}

void AnalyticsManager::StoreUnsentEvents() {
  s_managerLog.Info("Instructing providers to store unsent events to the device memory.");
  for (const auto& provider : m_providers) {
    if (auto* cache = dynamic_cast<ICacheSupportV2*>(provider.get())) {
      cache->StoreUnsentEvents();
    } else if (auto* olderCache = dynamic_cast<ICacheSupport*>(provider.get())) {
      olderCache->StoreUnsavedEvents();
    }
  }
}

void AnalyticsManager::StoreUnsentEventsOnQuit() {
  s_managerLog.Info("Instructing providers to store unsent events to the device memory - OnQuit");
  for (const auto& provider : m_providers) {
    if (auto* cache = dynamic_cast<ICacheSupportV2*>(provider.get())) cache->StoreUnsentEventsEndOfGame();
  }
}

// AnalyticsReporter

void AnalyticsReporter::Send(AnalyticsEvent& event) {
  AddDefaultPayloads(event);
  m_manager.SendEvent(event);
}

void AnalyticsReporter::SendVerifiedPurchase(const Purchase& purchase, Payload parameters) {
  AnalyticsEvent event(AnalyticsEventID::VerifiedIAP, std::move(parameters));
  AddDefaultPayloads(event);
  m_manager.SendVerifiedPurchase(purchase, event.m_Payload);
}

}  // namespace Velk::Corvale::AnalyticsCore
