#pragma once
#include "engine/type/Enum.h"

#include <chrono>
#include <memory>
#include <string>
#include <typeindex>
#include <variant>
#include <vector>

/// The front end of analytics: a reporter sends events through a manager to every provider. It knows no service and no
/// event of the game. Main thread only.
namespace Velk::Corvale::AnalyticsCore {

/// What most games report.
enum class AnalyticsEventID : int32_t {
  Unknown,
  GameStart,
  PlayerInfo,
  PlayerStart,
  SessionStart,
  SessionStop,
  PlayerMode,
  ConsentPopup,
  ConsentPopupDisplay,
  VerifiedIAP,
  AdStart,
  AdStop,
  CrossPromotion,
  CustomerSupport,
  HardwareSpecs,
  ContentDownload,
  Marketing,
  Localisation,
  Achievement
};

/// A value of any enumeration. Equal numbers of two enumerations are different ids.
class EventKey {
public:
  EventKey() = default;
  template <class E>
  requires std::is_enum_v<E> EventKey(E id) : m_type(typeid(E)), m_value(int32_t(id)), m_name(Engine::NameOf(id)) {}

  std::string_view Name() const { return m_name; }
  auto operator<=>(const EventKey&) const = default;

private:
  std::type_index m_type = typeid(void);
  int32_t m_value = 0;
  std::string_view m_name;
};

/// Named values, in the order in which they were added.
class Payload {
public:
  struct Json {
    std::string m_text;  // a nested object, written already
  };
  using Value = std::variant<std::monostate, bool, int32_t, uint32_t, int64_t, float, double, std::string, Json>;
  using Item = std::pair<std::string, Value>;

  Payload() = default;
  Payload(std::initializer_list<Item> items) : m_items(items) {}

  void Add(std::string key, Value value) { m_items.emplace_back(std::move(key), std::move(value)); }
  /// None when the key is missing.
  const Value* Find(std::string_view key) const;
  Value* Find(std::string_view key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
  auto begin() const { return m_items.begin(); }
  auto end() const { return m_items.end(); }

private:
  std::vector<Item> m_items;
};

/// As people read it; empty for no value.
std::string ToText(const Payload::Value& value);

class AnalyticsEvent {
public:
  AnalyticsEvent() = default;
  explicit AnalyticsEvent(EventKey id, Payload payload = {})
      : m_ID(id), m_Payload(std::move(payload)), m_RaiseTimeUtc(std::chrono::system_clock::now()) {}
  virtual ~AnalyticsEvent() = default;
  virtual std::string ToString() const;

  EventKey m_ID;
  Payload m_Payload;
  std::chrono::system_clock::time_point m_RaiseTimeUtc;
};

struct Purchase {
  std::string m_productId, m_productName, m_transactionId;
  int32_t m_amount = 0;
  double m_price = 0;
  std::string m_currency;
};

/// What a provider may ask the game.
class IAnalyticsGameDataBroker {
public:
  virtual ~IAnalyticsGameDataBroker() = default;
  virtual bool IsDebugMode() const = 0;
};

/// A provider that keeps events in memory is one of these two, to be told when to write them to the device.
class ICacheSupport {
public:
  virtual ~ICacheSupport() = default;
  virtual void StoreUnsavedEvents() = 0;
};
class ICacheSupportV2 {
public:
  virtual ~ICacheSupportV2() = default;
  virtual void StoreUnsentEvents() = 0;
  virtual void StoreUnsentEventsEndOfGame() = 0;
};

/// Carries events to one service.
class AnalyticsProviderBase {
public:
  virtual ~AnalyticsProviderBase() = default;
  virtual void Configure(const std::string& playerID, const IAnalyticsGameDataBroker& broker) = 0;
  virtual void TrackInstall() = 0;
  virtual void StartTracking() = 0;
  virtual void SendEvent(const AnalyticsEvent& event) = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool IsTrackingEnabled() const = 0;
  virtual std::string GetAnalyticsID() const = 0;
  virtual void UpdatePrivacy(bool userOptedInToAnalytics) = 0;
  virtual void Update() {}
  virtual void SendVerifiedPurchase(const Purchase&, const Payload& /*parameters*/) {}
};

/// Hands each call to all providers in their order; one that throws ends it. Call Configure and TrackInstall once, then
/// StartTracking, before any event.
class AnalyticsManager {
public:
  using Providers = std::vector<std::shared_ptr<AnalyticsProviderBase>>;
  explicit AnalyticsManager(Providers providers) : m_providers(std::move(providers)) {}
  virtual ~AnalyticsManager() = default;

  virtual void Configure(const std::string& playerID, const IAnalyticsGameDataBroker& gameDataBroker);
  virtual void TrackInstall();
  virtual void StartTracking();
  virtual void SendEvent(const AnalyticsEvent& event);
  virtual void UpdatePrivacy(bool userOptedInToAnalytics);
  virtual void SendVerifiedPurchase(const Purchase& purchase, const Payload& parameters);
  void Update();
  void StoreUnsentEvents();
  void StoreUnsentEventsOnQuit();

  /// The reporter must go before the manager does.
  template <class T, class... A> std::unique_ptr<T> CreateReporter(A&&... arguments) {
    return std::make_unique<T>(*this, std::forward<A>(arguments)...);
  }

private:
  const Providers m_providers;
  bool m_isConfigured = false, m_isInstallTracked = false;
};

/// A game derives its catalogue of events from this.
class AnalyticsReporter {
public:
  virtual ~AnalyticsReporter() = default;
  virtual void Send(AnalyticsEvent& event);
  virtual void SendVerifiedPurchase(const Purchase& purchase, Payload parameters);

protected:
  explicit AnalyticsReporter(AnalyticsManager& manager) : m_manager(manager) {}
  /// For what every event should carry.
  virtual void AddDefaultPayloads(AnalyticsEvent&) {}

private:
  AnalyticsManager& m_manager;
};

}  // namespace Velk::Corvale::AnalyticsCore
