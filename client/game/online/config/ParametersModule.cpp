#include "client/game/online/config/ParametersModule.h"

#include "base/json/Json.h"
#include "base/settings/Settings.h"
#include "client/game/online/config/ParametersRequest.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/services/QorservicesModule.h"
#include "engine/text/Strings.h"

namespace Zanter {

using Quillon::JsonValue;

std::vector<std::string> ParametersModule::GetInitialGroupsApplication() {
  return {std::string(ApplicationGroup_ClientQsSdkFleet)};
}

std::vector<std::string> ParametersModule::GetInitialGroupsSpace() {
  std::vector<std::string> groups;
  for (const std::string_view group : {SpaceGroup_ClientModuleSwitches, SpaceGroup_ClientLogLevels,
                                       SpaceGroup_ClientDefaultPlaylists, SpaceGroup_Urls}) {
    groups.emplace_back(group);
  }
  groups.insert(groups.end(), Settings::ParameterGroups.begin(), Settings::ParameterGroups.end());
  return groups;
}

/// Reads the parameters that the services sent with the session.
void ParametersModule::EnterInit() {
  const QorservicesModule* services = Manager().QorservicesModule();
  if (!services) return;
  const auto store = [this](const std::vector<QorServices::Group>& groups) {
    for (const auto& [name, fields] : groups) UpdateGroup(name, Quillon::Json::DeserializeJsonObject(fields));
  };
  store(services->QsFacade()->ApplicationGroups(GetInitialGroupsApplication()));
  store(services->QsFacade()->SpaceGroups(GetInitialGroupsSpace()));
}

void ParametersModule::Cleanup() {
  m_Groups.clear();
  m_GroupUpdatedHandlers.clear();
}

// Parameter groups

const JsonValue& ParametersModule::GetGroup(std::string_view groupName) const {
  static const JsonValue none;
  const auto found = m_Groups.find(groupName);
  return found == m_Groups.end() ? none : found->second;
}

bool ParametersModule::IsModuleEnabled(std::string_view className, bool defaultValue) const {
  const JsonValue& value = GetGroup(SpaceGroup_ClientModuleSwitches)[className];
  return value.GetKind() == JsonValue::Kind::Bool ? value.AsBool() : defaultValue;
}

void ParametersModule::EventGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler, bool connect) {
  connect ? RegisterToGroupUpdated(groupName, handler, true) : UnregisterFromGroupUpdated(groupName, handler);
}

void ParametersModule::RegisterToGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler,
                                              bool triggerNowIfUpdated) {
  if (!handler || !IsCommitted()) return;
  auto& handlers = m_GroupUpdatedHandlers[std::string(groupName)];
  if (handlers.Has(handler)) return;
  handlers.Add(handler);
  if (triggerNowIfUpdated && IsRunning() && m_Groups.contains(groupName)) handler(groupName, GetGroup(groupName));
}

void ParametersModule::UnregisterFromGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler) {
  const auto found = m_GroupUpdatedHandlers.find(groupName);
  if (found != m_GroupUpdatedHandlers.end()) found->second.Remove(handler);
}

void ParametersModule::UpdateGroup(const std::string& groupName, JsonValue values) {
  if (!IsCommitted()) return;
  const JsonValue& stored = m_Groups[groupName] = std::move(values);
  m_GroupUpdatedHandlers[groupName].Raise(groupName, stored);
}

void ParametersModule::UpdateGroups(const ParametersRequest_Fetch& fetch) {
  for (const auto& [name, group] : fetch.ParameterGroups()) UpdateGroup(name, group.m_Parameters);
}

// URLs

std::string ParametersModule::GetFleetUrl(OnlineUtils::FleetUrlType urlType, OnlineEndpoint endpoint,
                                          std::string_view fleetVersion, std::string_view profileId,
                                          std::string_view service, std::string_view serviceVersion,
                                          std::string_view function) const {
  const auto fail = [this](std::string_view reason) {
    LogError(reason);
    return std::string();
  };
  const JsonValue &fleet = GetGroup(ApplicationGroup_ClientQsSdkFleet), &urls = GetGroup(SpaceGroup_Urls);
  if (fleet.IsNull() || urls.IsNull()) return fail("GetFleetUrl: Parameters have not been fetched.");
  const std::string_view title = urls["fleetUrlTitle"].AsString(),
                         pattern = fleet[ToLowerCase(NameOf(urlType))].AsString();
  if (IsBlank(title)) return fail("GetFleetUrl: Failed to get the fleet url title.");
  if (IsBlank(pattern)) return fail(Format("GetFleetUrl: Failed to get the fleet url of type {0}.", urlType));

  const auto orDefault = [&](std::string_view version, std::string_view key, std::string_view warning) {
    if (!IsBlank(version)) return version;
    if (urls[key].GetKind() == JsonValue::Kind::String) return urls[key].AsString();
    LogWarning(warning, service, function);
    return std::string_view("v1");
  };
  fleetVersion = orDefault(fleetVersion, "fleetVx", "GetFleetUrl: Failed to get the default version.");
  std::string base = ReplaceUrlWildcards(std::string(pattern), endpoint, fleetVersion, profileId, title);
  if (service.empty() || function.empty()) return base;
  serviceVersion = orDefault(serviceVersion, Format("fleetVx_{0}_{1}", service, function),
                             "GetFleetUrl: Failed to get the default version for {0}:{1}.");
  return Format("{0}{1}/{2}/{3}", base, service, serviceVersion, function);
}

std::string ParametersModule::ReplaceUrlWildcards(std::string urlPattern, OnlineEndpoint endpoint,
                                                  std::string_view version, std::string_view profileId,
                                                  std::string_view title) {
  ReplaceAll(urlPattern, OnlineUtils::HostOf(OnlineEndpoint::Public), OnlineUtils::HostOf(endpoint));
  ReplaceAll(urlPattern, "{env}", OnlineUtils::EnvironmentAddress());
  ReplaceAll(urlPattern, "{version}", version);
  ReplaceAll(urlPattern, "{applicationId}", OnlineUtils::ApplicationId);
  ReplaceAll(urlPattern, "{spaceId}", OnlineUtils::SpaceId());
  ReplaceAll(urlPattern, "{profileId}", profileId);
  ReplaceAll(urlPattern, "{title}", title);
  return std::string(Trimmed(urlPattern));
}

}  // namespace Zanter
