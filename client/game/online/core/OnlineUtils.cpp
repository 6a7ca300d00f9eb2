#include "client/game/online/core/OnlineUtils.h"

#include "client/game/online/config/ParametersModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/text/Pattern.h"
#include "engine/text/Strings.h"

namespace Zanter {
namespace {

const QorservicesModule* RunningServices() {
  return OnlineManager::Current() ? OnlineManager::Current()->QorservicesModule() : nullptr;
}

std::string StampText(std::string (*read)(const VersionStampData&)) {
  return OnlineManager::Current() ? read(OnlineManager::Current()->Context().m_versionStamp) : "";
}

std::string LaunchOption(std::string LaunchCommandLineParams::*option) {
  return OnlineManager::Current() ? OnlineManager::Current()->Context().m_launchOptions.*option : "";
}

std::string BuildVersion() {
  return StampText([](const VersionStampData& stamp) -> std::string { return stamp.BuildVersion(); });
}

}  // namespace

std::string OnlineUtils::Key() { return LaunchOption(&LaunchCommandLineParams::m_Key); }
std::string OnlineUtils::RedirectionOverride() { return LaunchOption(&LaunchCommandLineParams::m_RedirectionOverride); }

std::string OnlineUtils::Namespace() {
  const std::string branch = StampText([](const VersionStampData& stamp) -> std::string { return stamp.BranchName(); });
  return Format("{0}.{1}.{2}", Platform, Executable, branch);
}

std::string OnlineUtils::Sku() { return Format("{0}.{1}", Platform, "worldwide"); }

std::string OnlineUtils::Redirection() {
  if (const std::string chosen = RedirectionOverride(); !chosen.empty()) return chosen;
  const std::string_view developers = GetDeveloperRedirection();
  return developers.empty() ? BuildVersion() : std::string(developers);
}

std::string_view OnlineUtils::GetDeveloperRedirection() {
  static const Pattern release("^CL\\d+_BCL\\d+$");
  return release.IsIn(BuildVersion()) ? std::string_view() : SpaceNicknames[1];
}

OnlineEnvironment OnlineUtils::Environment() {
  const QorservicesModule* services = RunningServices();
  return (services ? services->ForcedEnvironment() : std::nullopt).value_or(OnlineEnvironment::Prod);
}

std::string OnlineUtils::SpaceId() { return RunningServices() ? RunningServices()->ForcedSpaceId() : ""; }
std::string OnlineUtils::ProfileId() { return RunningServices() ? RunningServices()->ProfileId() : ""; }

std::string OnlineUtils::Staging() {
  const std::string space = SpaceId();
  return Format("{0}.{1}", Environment(), space.empty() ? "<NoSpace>" : space);
}

std::string OnlineUtils::EnvironmentToAddress(OnlineEnvironment environment) {
  switch (environment) {
    case OnlineEnvironment::Prod: return "";
    case OnlineEnvironment::Cert2: return "cert-";
    default: return ToLowerCase(NameOf(environment)) + "-";
  }
}

std::string OnlineUtils::HostOf(OnlineEndpoint endpoint) { return ToLowerCase(NameOf(endpoint)) + ".services.invalid"; }

std::string OnlineUtils::GetQorservicesUrl(OnlineEndpoint endpoint) {
  return "https://" + EnvironmentAddress() + HostOf(endpoint) + "/";
}

std::string OnlineUtils::ListToQueryParams(std::span<const std::string> parameters) { return Join(parameters, ","); }

std::string OnlineUtils::GetFleetDefaultServiceUrl(std::string_view service, std::string_view function) {
  const ParametersModule* parameters =
      OnlineManager::Current() ? OnlineManager::Current()->ParametersModule() : nullptr;
  if (!parameters) return {};
  return parameters->GetFleetUrl(FleetUrlType::Spaces, GetDefaultEndpoint(), {}, ProfileId(), service, {}, function);
}

}  // namespace Zanter
