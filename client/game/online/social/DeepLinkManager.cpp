#include "client/game/online/social/DeepLinkManager.h"

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/world/World.h"

namespace Velk::Corvale::DeepLink {

std::optional<std::string> DeepLinkPlugin::getDeepLink() {
  const std::string& link = m_world->Get<Engine::Device>()->Phone().m_launchLink;
  return link.empty() ? std::nullopt : std::optional(link);
}

IDeepLinkImplementation& DeepLinkManager::Instance(Engine::World& world) {
  if (!world.Get<IDeepLinkImplementation>()) {
    world.Provide<IDeepLinkImplementation>(std::make_shared<DeepLinkImplementationAndroid>(world));
  }
  return *world.Get<IDeepLinkImplementation>();
}

DeepLinkImplementationAndroid::DeepLinkImplementationAndroid(Engine::World& world) : m_world(world) {
  if (!world.Get<DeepLinkPlugin>()) world.Provide<DeepLinkPlugin>(std::make_shared<DeepLinkPlugin>());
  pluginInstance = world.Get<DeepLinkPlugin>();
  Log.Info("The deep link plug-in instance was created");
  pluginInstance->setContext(world);
}

template <class T, class F> T DeepLinkImplementationAndroid::Call(const std::string& failure, T fallback, F call) {
  try {
    return call();
  } catch (const std::exception& error) {
    Log.Error(failure + error.what());
    return fallback;
  }
}

std::string DeepLinkImplementationAndroid::GetAppName() {
  return Call<std::string>("Cant get app name: ", "UNKNOWN", [&] { return pluginInstance->getAppName(); });
}

bool DeepLinkImplementationAndroid::ApplicationExists(const std::string& applicationURI) {
  return Call("Cannot check if app exists " + applicationURI + " ", false, [&] {
    const bool exists = pluginInstance->applicationExists(applicationURI);
    Log.Info(Engine::Format("Application exists: {0}", exists));
    return exists;
  });
}

std::optional<std::string> DeepLinkImplementationAndroid::GetLinkData(const std::string& secret) {
  Log.Info("Asking for link data");
  return Call("Can't get deep link ", std::optional<std::string>(),
              [&] { return pluginInstance->getDeepLinkData(secret); });
}

std::optional<std::string> DeepLinkImplementationAndroid::GetDeepLink() {
  Log.Info("Asking for deep link complete data");
  return Call("Cannot fetch deep link: ", std::optional<std::string>(), [&] { return pluginInstance->getDeepLink(); });
}

bool DeepLinkImplementationAndroid::OpenApplication(const std::string& applicationURI, const std::string& data,
                                                    const std::string& secret) {
  Log.Info("Trying to open application: " + applicationURI);
  return Call("Cannot open app " + applicationURI + " ", false,
              [&] { return pluginInstance->openApplication(applicationURI, data, secret); });
}

void DeepLinkImplementationAndroid::OpenAppStore(const std::string& applicationURI) {
  Log.Info("Opening PlayStore: " + applicationURI);
  m_world.Get<Engine::Device>()->OpenAddress("market://details?id=" + applicationURI);
}

}  // namespace Velk::Corvale::DeepLink
