#pragma once
#include "client/game/telemetry/analytics/AnalyticsCore.h"

#include <optional>

namespace Zanter {

namespace AnalyticsCore = Velk::Corvale::AnalyticsCore;
using AnalyticsCore::AnalyticsEventID;

/// Events that are specific to this game, in addition to AnalyticsEventID.
enum class AnalyticsEventId : int32_t {
  None,
  ContextStartPlayerMatch,
  ContextStopPlayerMatch,
  PlayerProgressionOnboarding,
  ContextStartMatchmaking,
  ContextStopMatchmaking,
  WorldLoad,
  Menu,
  MatchTech,
  HeartbeatTech,
  HeartbeatGameplay
};

/// An event of this game. It can convert its payload to JSON.
class AnalyticsEvent : public AnalyticsCore::AnalyticsEvent {
public:
  using Base = AnalyticsCore::AnalyticsEvent;
  using Payload = AnalyticsCore::Payload;
  /// The key of a payload value that contains a finished JSON text. An event can have it instead of separate values.
  static constexpr std::string_view MetaJsonPayloadName = "<JSON>";

  using Base::Base;
  static AnalyticsEvent WithMetaJsonPayload(AnalyticsCore::EventKey eventId);
  std::string ToString() const override;

  /// Returns a JSON object without whitespace. Floating-point numbers have four decimals. Infinite and NaN values are
  /// written as 0.
  static std::string ConvertToJson(const Payload& payload,
                                   std::initializer_list<std::string_view> excludedAttributes = {});
  static std::string GetPayloadAsString(const Base& event,
                                        std::initializer_list<std::string_view> excludedAttributes = {}) {
    return ConvertToJson(event.m_Payload, excludedAttributes);
  }
  /// Returns nullopt unless the key exists and its value has exactly this type.
  template <class T> static std::optional<T> GetPayloadItem(const Base& event, std::string_view key) {
    const T* value = std::get_if<T>(event.m_Payload.Find(key));
    return value ? std::optional(*value) : std::nullopt;
  }
  static std::optional<std::string> GetPayloadItemAsString(const Base& event, std::string_view key) {
    return GetPayloadItem<std::string>(event, key);
  }
  /// Returns the finished JSON text of the event. Throws std::invalid_argument if there is none.
  static const std::string& GetMetaJsonPayload(const Base& event);
  std::string& MetaJsonPayload() { return const_cast<std::string&>(GetMetaJsonPayload(*this)); }
};

class AnalyticsTypedEvent : public AnalyticsEvent {
public:
  AnalyticsTypedEvent() = default;
  AnalyticsTypedEvent(AnalyticsCore::EventKey eventId, std::string eventType, Payload payload = {})
      : AnalyticsEvent(eventId, std::move(payload)), m_EventType(std::move(eventType)) {}
  std::string ToString() const override;

  std::string m_EventType;  // for example "onboarding"
};

/// The start or the end of an activity with a duration, such as a match.
class AnalyticsContext : public AnalyticsTypedEvent {
public:
  AnalyticsContext() = default;
  AnalyticsContext(AnalyticsCore::EventKey eventId, std::string contextType, std::string contextValue,
                   Payload payload = {})
      : AnalyticsTypedEvent(eventId, std::move(contextType), std::move(payload)),
        m_ContextValue(std::move(contextValue)) {}
  std::string ToString() const override;
  const std::string& ContextType() const { return m_EventType; }

  std::string m_ContextValue;  // identifies the activity within its type, for example "QuickMatch.Domination"
};

}  // namespace Zanter
