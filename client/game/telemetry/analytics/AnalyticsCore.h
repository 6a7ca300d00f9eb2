#pragma once
#include "engine/type/Enum.h"

#include <chrono>
#include <memory>
#include <string>
#include <typeindex>
#include <variant>
#include <vector>

/// The front end for analytics: a reporter sends events through a manager to all providers. This code doesn't depend
/// on specific services or on the game's events. Main thread only.
namespace Velk::Corvale::AnalyticsCore {

/// Events that most games report.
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

/// Identifies an event by a value of any enumeration type. Equal numbers of two different enumerations are different
/// keys.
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

/// A list of named values, in the order in which they were added.
class Payload {
public:
  struct Json {
    std::string m_text;  // a nested object, already written as JSON
  };
  using Value = std::variant<std::monostate, bool, int32_t, uint32_t, int64_t, float, double, std::string, Json>;
  using Item = std::pair<std::string, Value>;

  Payload() = default;
  Payload(std::initializer_list<Item> items) : m_items(items) {}

  void Add(std::string key, Value value) { m_items.emplace_back(std::move(key), std::move(value)); }
  /// Returns null if the key doesn't exist.
  const Value* Find(std::string_view key) const;
  Value* Find(std::string_view key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
  auto begin() const { return m_items.begin(); }
  auto end() const { return m_items.end(); }

private:
  std::vector<Item> m_items;
};

/// Returns the value in readable form, or an empty string if there is no value.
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

/// Provides the information about the game that analytics providers need.
class IAnalyticsGameDataBroker {
public:
  virtual ~IAnalyticsGameDataBroker() = default;
  virtual bool IsDebugMode() const = 0;
};

/// Implemented by providers that keep events in memory. It notifies them when they should write the events to storage.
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

/// Sends events to one service.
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

/// Forwards each call to all providers, in the order in which they were added. An exception in a provider stops the
/// call. Call Configure and TrackInstall once, then StartTracking, before sending events.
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

  /// The reporter must be destroyed before the manager.
  template <class T, class... A> std::unique_ptr<T> CreateReporter(A&&... arguments) {
    return std::make_unique<T>(*this, std::forward<A>(arguments)...);
  }

private:
  const Providers m_providers;
  bool m_isConfigured = false, m_isInstallTracked = false;
};

/// Base class for a game's own reporter, which has a function for each of its events.
class AnalyticsReporter {
public:
  virtual ~AnalyticsReporter() = default;
  virtual void Send(AnalyticsEvent& event);
  virtual void SendVerifiedPurchase(const Purchase& purchase, Payload parameters);

protected:
  explicit AnalyticsReporter(AnalyticsManager& manager) : m_manager(manager) {}
  /// Adds values that every event should contain.
  virtual void AddDefaultPayloads(AnalyticsEvent&) {}

private:
  AnalyticsManager& m_manager;
};

}  // namespace Velk::Corvale::AnalyticsCore
