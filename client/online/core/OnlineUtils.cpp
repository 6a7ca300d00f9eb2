/*
 * Builds the strings and the environment value with which the client presents itself and finds its
 * services. No answer is kept between calls: what depends on the session or the build is read
 * through s_manager, and a fixed fallback takes its place when the manager or the module asked for
 * is null. Staging, EnvironmentAddress and QorservicesUrl all rest on Environment, so they change
 * together.
 */
#include "client/online/core/OnlineUtils.h"

#include "client/online/config/ParametersModule.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/services/QorservicesModule.h"
#include "client/startup/boot/VersionStampData.h"
#include "engine/text/Pattern.h"

namespace Zanter {
namespace {

constexpr std::string_view Platform = "android";

std::string LowerCase(std::string_view text) {
  std::string lower(text);
  // tolower is undefined for negative values other than EOF, and char may be signed, hence the
  // cast.
  for (char& c : lower) c = char(std::tolower(uint8_t(c)));
  return lower;
}

}  // namespace

std::string OnlineUtils::Namespace() {
  return Format("{0}.client.{1}", Platform, s_manager ? s_manager->Surroundings().m_versionStamp.BranchName() : "");
}

std::string OnlineUtils::Sku() { return Format("{0}.worldwide", Platform); }

std::string OnlineUtils::Redirection() {
  if (!RedirectionOverride.empty()) return RedirectionOverride;
  const std::string version = s_manager ? s_manager->Surroundings().m_versionStamp.BuildVersion() : "";
  // The whole version must fit: CL12_BCL34 is returned as it is, while CL12 alone or an empty
  // version gives "elevator".
  static const Pattern release("^CL\\d+_BCL\\d+$");
  return release.IsIn(version) ? version : "elevator";
}

OnlineEnvironment OnlineUtils::Environment() {
  const QorservicesModule* services = s_manager ? s_manager->QorservicesModule() : nullptr;
  // Without the module the answer is Prod, so the addresses then get no prefix.
  return services ? OnlineEnvironment(services->Session().Environment) : OnlineEnvironment::Prod;
}

std::string OnlineUtils::SpaceId() {
  const QorservicesModule* services = s_manager ? s_manager->QorservicesModule() : nullptr;
  return services ? services->SpaceId() : "";
}

std::string OnlineUtils::ProfileId() {
  const QorservicesModule* services = s_manager ? s_manager->QorservicesModule() : nullptr;
  return services ? services->ProfileId() : "";
}

std::string OnlineUtils::Staging() {
  const std::string space = SpaceId();
  return Format("{0}.{1}", Environment(), space.empty() ? "<NoSpace>" : space);
}

std::string OnlineUtils::EnvironmentAddress() {
  switch (Environment()) {
    case OnlineEnvironment::Prod: return "";
    // Needs its own case, as the default would keep the digit of the enumerator's name.
    case OnlineEnvironment::Cert2: return "cert-";
    default: return LowerCase(NameOf(Environment())) + "-";
  }
}

std::string OnlineUtils::QorservicesUrl() { return "https://" + EnvironmentAddress() + "public.services.invalid/"; }

std::string OnlineUtils::GetFleetDefaultServiceUrl(std::string_view service, std::string_view function) {
  const ParametersModule* parameters = s_manager ? s_manager->ParametersModule() : nullptr;
  return parameters ? parameters->GetFleetUrl(service, function) : "";
}

}  // namespace Zanter
