#include "client/online/config/ParametersModule.h"

#include "client/foundation/json/Json.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/core/OnlineUtils.h"
#include "client/online/services/QorservicesModule.h"
#include "client/startup/logging/ClientLogLevels.h"
#include "client/startup/settings/Settings.h"

namespace Zanter {

using Quillon::JsonValue;

std::vector<std::string> ParametersModule::GetInitialGroupsApplication() {
  return {std::string(ApplicationGroup_ClientQsSdkFleet)};
}

std::vector<std::string> ParametersModule::GetInitialGroupsSpace() {
  std::vector<std::string> groups;
  for (const std::string_view group :
       {SpaceGroup_ClientModuleSwitches, ClientLogLevels::Group, SpaceGroup_ClientDefaultPlaylists, SpaceGroup_Urls}) {
    groups.emplace_back(group);
  }
  groups.insert(groups.end(), Settings::ParameterGroups.begin(), Settings::ParameterGroups.end());
  return groups;
}

/// The services have sent them with the session.
void ParametersModule::EnterInit() {
  const QorservicesModule* services = Manager().QorservicesModule();
  if (!services) return;
  const auto store = [this](const std::vector<QorServices::Group>& groups) {
    for (const auto& [name, fields] : groups) m_Groups[name] = Quillon::Json::DeserializeJsonObject(fields);
  };
  store(services->QsFacade()->ApplicationGroups(GetInitialGroupsApplication()));
  store(services->QsFacade()->SpaceGroups(GetInitialGroupsSpace()));
}

const JsonValue& ParametersModule::GetGroup(std::string_view groupName) const {
  static const JsonValue none;
  const auto found = m_Groups.find(groupName);
  return found == m_Groups.end() ? none : found->second;
}

bool ParametersModule::IsModuleEnabled(std::string_view className) const {
  return GetGroup(SpaceGroup_ClientModuleSwitches)[className].AsFlag();
}

// Addresses ----------------------------------------------------------------------------------------------------------

static void Replace(std::string& text, std::string_view word, std::string_view by) {
  for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + by.size())) {
    text.replace(at, word.size(), by);
  }
}

std::string ParametersModule::GetFleetUrl(std::string_view service, std::string_view function) const {
  const auto fail = [this](std::string_view reason) {
    LogError(reason);
    return std::string();
  };
  const JsonValue &fleet = GetGroup(ApplicationGroup_ClientQsSdkFleet), &urls = GetGroup(SpaceGroup_Urls);
  if (fleet.IsNone() || urls.IsNone()) return fail("GetFleetUrl: Parameters have not been fetched.");
  const std::string_view title = urls["fleetUrlTitle"].AsText();
  if (title.empty()) return fail("GetFleetUrl: Failed to get the fleet url title.");
  std::string url(fleet["spaces"].AsText());
  if (url.empty()) return fail("GetFleetUrl: Failed to get the fleet url of the spaces.");

  std::string_view fleetVersion = urls["fleetVx"].AsText();
  if (fleetVersion.empty()) LogWarning("GetFleetUrl: Failed to get the default version.");
  std::string_view version = urls[Format("fleetVx_{0}_{1}", service, function)].AsText();
  if (version.empty()) LogWarning("GetFleetUrl: Failed to get the default version for {0}:{1}.", service, function);

  Replace(url, "{env}", OnlineUtils::EnvironmentAddress());
  Replace(url, "{version}", fleetVersion.empty() ? "v1" : fleetVersion);
  Replace(url, "{applicationId}", OnlineUtils::ApplicationId);
  Replace(url, "{spaceId}", OnlineUtils::SpaceId());
  Replace(url, "{profileId}", OnlineUtils::ProfileId());
  Replace(url, "{title}", title);
  return Format("{0}{1}/{2}/{3}", url, service, version.empty() ? "v1" : version, function);
}

}  // namespace Zanter
