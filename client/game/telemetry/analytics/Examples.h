#pragma once
#include "client/game/telemetry/analytics/Attribution.h"
#include "engine/object/Component.h"

#include <optional>

/// Minimal examples of how a game uses the analytics front end. This game doesn't run them.
namespace Velk::Corvale::AnalyticsCore::Examples {

enum class GameAnalyticEvents : int32_t { SomeCustomGameEvent, SomeOtherCustomGameEvent };

namespace CustomProvider {
/// The skeleton of a provider. A real one would send each event to its service.
class CustomAnalyticsProvider : public AnalyticsProviderBase {
public:
  explicit CustomAnalyticsProvider(std::string key) : m_key(std::move(key)) {}
  void Configure(const std::string&, const IAnalyticsGameDataBroker&) override { m_isInitialized = true; }
  void TrackInstall() override {}
  void StartTracking() override { m_isTracking = true; }
  void SendEvent(const AnalyticsEvent&) override {}
  bool IsInitialized() const override { return m_isInitialized; }
  bool IsTrackingEnabled() const override { return m_isTracking; }
  std::string GetAnalyticsID() const override { return {}; }
  void UpdatePrivacy(bool) override {}

  const std::string m_key;
  const std::map<EventKey, std::string> m_eventNames = {
      {GameAnalyticEvents::SomeCustomGameEvent, "data.event.name"},
      {GameAnalyticEvents::SomeOtherCustomGameEvent, "another.data.event.name"}};

private:
  bool m_isInitialized = false, m_isTracking = false;
};
}  // namespace CustomProvider

class GameAnalyticsManager : public AnalyticsManager {
public:
  using AnalyticsManager::AnalyticsManager;
};

class GameDataBroker : public IAnalyticsGameDataBroker {
public:
  bool IsDebugMode() const override { return true; }
};

class GameAnalyticsReporter : public AnalyticsReporter {
public:
  explicit GameAnalyticsReporter(AnalyticsManager& manager) : AnalyticsReporter(manager) {}
  void SendPlayerInfo(std::string marketingId);
  void SendPlayerStart();
  void SendSessionStart(int32_t playerProgress, std::string abTesting);
};

/// Creates a manager with a provider and a reporter.
class Test : public Engine::Component {
private:
  void WhenStarted() override;
  void EachFrame() override { m_manager.Update(); }
  void WhenDestroyed() override { m_manager.StoreUnsentEvents(); }

  GameDataBroker m_broker;
  GameAnalyticsManager m_manager{{std::make_shared<CustomProvider::CustomAnalyticsProvider>("anyKey")}};
};

}  // namespace Velk::Corvale::AnalyticsCore::Examples

namespace Velk::Corvale::AnalyticsCore::Attribution::Examples {

/// The same example for the attribution service, with the developer key from the settings.
class TestAttribution : public Engine::Component {
private:
  using Cookie = AnalyticsCore::Examples::GameDataBroker;
  void WhenStarted() override;
  Engine::Routine SendWhenReady(std::shared_ptr<AnalyticsProviderBase> provider);

  Cookie m_broker;
  std::optional<AnalyticsManager> m_manager;
};

}  // namespace Velk::Corvale::AnalyticsCore::Attribution::Examples
