#pragma once
#include "base/logging/Logger.h"

#include <memory>
#include <optional>

namespace Engine {
class World;
}

namespace Velk::Corvale::DeepLink {

/// Gives access to links that open this application, and opens other applications. An `applicationURI` is the name of a
/// package, such as "com.example.game".
class IDeepLinkImplementation {
public:
  virtual ~IDeepLinkImplementation() = default;
  virtual std::string GetAppName() = 0;
  virtual bool ApplicationExists(const std::string& applicationURI) = 0;
  /// Returns the data that was sent by the application that opened this one. `secret` is a key known to both
  /// applications.
  virtual std::optional<std::string> GetLinkData(const std::string& secret) = 0;
  /// Returns the link that launched this program.
  virtual std::optional<std::string> GetDeepLink() = 0;
  virtual bool OpenApplication(const std::string& applicationURI, const std::string& data,
                               const std::string& secret) = 0;
  virtual void OpenAppStore(const std::string& applicationURI) = 0;
};

/// The platform-specific part; any function may throw. The default implementation is for desktops: it knows the link
/// that launched the program, but no other applications. Another platform provides its own implementation to the world
/// (World::Provide) before the first use.
class DeepLinkPlugin {
public:
  virtual ~DeepLinkPlugin() = default;
  void setContext(Engine::World& world) { m_world = &world; }
  virtual std::string getAppName() { return "Skaters"; }
  virtual bool applicationExists(const std::string& /*uri*/) { return false; }
  virtual std::optional<std::string> getDeepLinkData(const std::string& /*secret*/) { return {}; }
  virtual std::optional<std::string> getDeepLink();
  virtual bool openApplication(const std::string& /*uri*/, const std::string& /*data*/, const std::string& /*secret*/) {
    return false;
  }

private:
  Engine::World* m_world = nullptr;
};

/// Forwards all calls except OpenAppStore to the plug-in, on every platform. If a call fails, logs the reason and
/// returns an empty result, or "UNKNOWN" as the name of the application.
class DeepLinkImplementationAndroid : public IDeepLinkImplementation {
public:
  explicit DeepLinkImplementationAndroid(Engine::World& world);

  std::string GetAppName() override;
  bool ApplicationExists(const std::string& applicationURI) override;
  std::optional<std::string> GetLinkData(const std::string& secret) override;
  std::optional<std::string> GetDeepLink() override;
  bool OpenApplication(const std::string& applicationURI, const std::string& data, const std::string& secret) override;
  void OpenAppStore(const std::string& applicationURI) override;

private:
  template <class T, class F> T Call(const std::string& failure, T fallback, F call);

  const Utils::Logger Log{typeid(DeepLinkImplementationAndroid)};
  Engine::World& m_world;
  DeepLinkPlugin* pluginInstance;  // owned by the world
};

struct DeepLinkManager {
  /// Returns the implementation of this world, creating it on the first call.
  static IDeepLinkImplementation& Instance(Engine::World& world);
};

}  // namespace Velk::Corvale::DeepLink
