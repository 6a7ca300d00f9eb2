#include "client/game/telemetry/analytics/AnalyticsEvent.h"

#include "engine/text/Format.h"
#include "engine/type/Json.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Zanter {
namespace {

template <class T> std::string PayloadValueAsJson(const T& value) {
  if constexpr (std::same_as<T, std::monostate>) {
    return "null";
  } else if constexpr (std::same_as<T, AnalyticsCore::Payload::Json>) {
    return value.m_text;
  } else if constexpr (std::floating_point<T>) {
    return Engine::Format("{0:F4}", std::isfinite(value) ? double(value) : 0.0);
  } else {
    return Engine::WriteJson(value);
  }
}

}  // namespace

AnalyticsEvent AnalyticsEvent::WithMetaJsonPayload(AnalyticsCore::EventKey eventId) {
  AnalyticsEvent event(eventId, {{std::string(MetaJsonPayloadName), Payload::Json()}});
  event.MetaJsonPayload().reserve(1024);
  return event;
}

std::string AnalyticsEvent::ConvertToJson(const Payload& payload,
                                          std::initializer_list<std::string_view> excludedAttributes) {
  std::string json = "{";
  for (const auto& [key, value] : payload) {
    if (std::ranges::count(excludedAttributes, key)) continue;
    if (json.size() > 1) json += ',';
    json += Engine::WriteJson(key) + ':' + std::visit([](const auto& held) { return PayloadValueAsJson(held); }, value);
  }
  return json + '}';
}

const std::string& AnalyticsEvent::GetMetaJsonPayload(const Base& event) {
  const auto* json = std::get_if<Payload::Json>(event.m_Payload.Find(MetaJsonPayloadName));
  if (!json) throw std::invalid_argument(event.ToString() + " carries no written JSON");
  return json->m_text;
}

std::string AnalyticsEvent::ToString() const { return Engine::Format("AnalyticsEvent({0})", m_ID.Name()); }
std::string AnalyticsTypedEvent::ToString() const {
  return Engine::Format("AnalyticsTypedEvent: {0}.{1}", m_ID.Name(), m_EventType);
}
std::string AnalyticsContext::ToString() const {
  return Engine::Format("AnalyticsContext: {0}.{1}-{2}", m_ID.Name(), m_EventType, m_ContextValue);
}

}  // namespace Zanter
