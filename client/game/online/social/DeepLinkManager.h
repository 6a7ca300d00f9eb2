#pragma once
#include "base/logging/Logger.h"

#include <memory>
#include <optional>

namespace Engine {
class World;
}

namespace Velk::Corvale::DeepLink {

/// What the platform knows of links to this application, and its way to others.
class IDeepLinkImplementation {
public:
  virtual ~IDeepLinkImplementation() = default;
  virtual std::string GetAppName() = 0;
  virtual bool ApplicationExists(const std::string& applicationURI) = 0;
  /// What the application that opened this one has sent along, under the key that both share.
  virtual std::optional<std::string> GetLinkData(const std::string& secret) = 0;
  virtual std::optional<std::string> GetDeepLink() = 0;
  virtual bool OpenApplication(const std::string& applicationURI, const std::string& data,
                               const std::string& secret) = 0;
  virtual void OpenAppStore(const std::string& applicationURI) = 0;
};

/// The platform's own side; any call may throw. As it stands it is a desktop's, which knows the link that launched the
/// program and no other application. Another platform provides its own to the world.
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

/// Asks the plug-in. When that fails it logs why, and answers with nothing.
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
  template <class T, class F> T Ask(const std::string& failure, T fallback, F question);

  const Utils::Logger Log{typeid(DeepLinkImplementationAndroid)};
  Engine::World& m_world;
  DeepLinkPlugin* pluginInstance;  // the world's
};

struct DeepLinkManager {
  /// Made when somebody first asks for it.
  static IDeepLinkImplementation& Instance(Engine::World& world);
};

}  // namespace Velk::Corvale::DeepLink
