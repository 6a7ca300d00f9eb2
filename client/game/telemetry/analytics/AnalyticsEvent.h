#pragma once
#include "client/game/telemetry/analytics/AnalyticsCore.h"

#include <optional>

namespace Zanter {

namespace AnalyticsCore = Velk::Corvale::AnalyticsCore;
using AnalyticsCore::AnalyticsEventID;

/// The game's own events, beside those of AnalyticsEventID.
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

/// An event of the game, and how its payload becomes JSON.
class AnalyticsEvent : public AnalyticsCore::AnalyticsEvent {
public:
  using Base = AnalyticsCore::AnalyticsEvent;
  using Payload = AnalyticsCore::Payload;
  /// Under this key an event may carry JSON that is written already, in place of values.
  static constexpr std::string_view MetaJsonPayloadName = "<JSON>";

  using Base::Base;
  static AnalyticsEvent WithMetaJsonPayload(AnalyticsCore::EventKey eventId);
  std::string ToString() const override;

  /// One compact object. Fractions have four decimals; one that isn't finite is written as 0.
  static std::string ConvertToJson(const Payload& payload,
                                   std::initializer_list<std::string_view> excludedAttributes = {});
  static std::string GetPayloadAsString(const Base& event,
                                        std::initializer_list<std::string_view> excludedAttributes = {}) {
    return ConvertToJson(event.m_Payload, excludedAttributes);
  }
  /// None unless the key holds a value of exactly this type.
  template <class T> static std::optional<T> GetPayloadItem(const Base& event, std::string_view key) {
    const T* value = std::get_if<T>(event.m_Payload.Find(key));
    return value ? std::optional(*value) : std::nullopt;
  }
  static std::optional<std::string> GetPayloadItemAsString(const Base& event, std::string_view key) {
    return GetPayloadItem<std::string>(event, key);
  }
  /// Throws std::invalid_argument for an event without one.
  static const std::string& GetMetaJsonPayload(const Base& event);
  std::string& MetaJsonPayload() { return const_cast<std::string&>(GetMetaJsonPayload(*this)); }
};

class AnalyticsTypedEvent : public AnalyticsEvent {
public:
  AnalyticsTypedEvent() = default;
  AnalyticsTypedEvent(AnalyticsCore::EventKey eventId, std::string eventType, Payload payload = {})
      : AnalyticsEvent(eventId, std::move(payload)), m_EventType(std::move(eventType)) {}
  std::string ToString() const override;

  std::string m_EventType;  // "onboarding"
};

/// The start or the end of something that lasts, such as a match.
class AnalyticsContext : public AnalyticsTypedEvent {
public:
  AnalyticsContext() = default;
  AnalyticsContext(AnalyticsCore::EventKey eventId, std::string contextType, std::string contextValue,
                   Payload payload = {})
      : AnalyticsTypedEvent(eventId, std::move(contextType), std::move(payload)),
        m_ContextValue(std::move(contextValue)) {}
  std::string ToString() const override;
  const std::string& ContextType() const { return m_EventType; }

  std::string m_ContextValue;  // which one of its type: "QuickMatch.Domination"
};

}  // namespace Zanter
