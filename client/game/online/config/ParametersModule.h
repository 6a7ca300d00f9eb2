#pragma once
#include "base/json/JsonValue.h"
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/core/OnlineUtils.h"

#include <map>

namespace Zanter {

/// Holds the online parameter groups: named sets of values with which the services switch modules on, set log levels,
/// choose playlists, publish URLs and tune the client.
///
/// The first groups arrive when the player signs in. Handlers are removed when this module stops, so a listener has to
/// register again each time the module starts to run (see OnlineManager::ConnectToModule).
class ParametersModule : public OnlineModule {
public:
  /// Called with the name of the group, and its values as a JSON object.
  using GroupUpdatedHandler = Event<std::string_view, const Quillon::JsonValue&>::Listener;
  class ParametersRequest_Fetch;

  static constexpr std::string_view SpaceGroup_ClientModuleSwitches = "tamsk-clientModuleSwitches";
  static constexpr std::string_view SpaceGroup_ServerModuleSwitches = "tamsk-serverModuleSwitches";
  static constexpr std::string_view SpaceGroup_ClientLogLevels = "tamsk-clientLogLevels";
  static constexpr std::string_view SpaceGroup_ServerLogLevels = "tamsk-serverLogLevels";
  static constexpr std::string_view SpaceGroup_ClientDefaultPlaylists = "tamsk-clientDefaultPlaylists";
  static constexpr std::string_view SpaceGroup_Urls = "tamsk-urls";
  static constexpr std::string_view ApplicationGroup_ClientQsSdkFleet = "qs-sdkClientFleet";

  explicit ParametersModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Parameters_Disabled) {}

  /// These return the names of the groups that the client requests at sign-in: those of the application, and those of
  /// its space.
  static std::vector<std::string> GetInitialGroupsApplication();
  static std::vector<std::string> GetInitialGroupsSpace();

  // Groups

  /// Returns the values of the group as a JSON object, or a null value if there is no such group.
  const Quillon::JsonValue& GetGroup(std::string_view groupName) const;
  /// Returns whether the services have switched the module on, or `defaultValue` if they have set no switch for it.
  bool IsModuleEnabled(std::string_view className, bool defaultValue = false) const;

  /// With `connect`, registers the handler and calls it immediately if the group has values. Otherwise unregisters it.
  void EventGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler, bool connect);
  /// Does nothing if an equal handler is already registered, or before the module starts.
  void RegisterToGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler, bool triggerNowIfUpdated);
  void UnregisterFromGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler);

  /// Replaces the values of the group and calls its handlers. Does nothing before the module starts.
  void UpdateGroup(const std::string& groupName, Quillon::JsonValue values);
  /// Stores all groups that the completed request has fetched.
  void UpdateGroups(const ParametersRequest_Fetch& fetch);

  // Addresses

  /// Returns the URL of a function of one of the game's own services, or the common beginning of such URLs if
  /// `service` or `function` is empty. Blank versions are replaced by the defaults from the parameter groups. Returns
  /// an empty string if the groups don't contain the URL.
  std::string GetFleetUrl(OnlineUtils::FleetUrlType urlType, OnlineEndpoint endpoint, std::string_view fleetVersion,
                          std::string_view profileId, std::string_view service, std::string_view serviceVersion,
                          std::string_view function) const;
  /// Replaces placeholders such as "{spaceId}", and the public host by the host of `endpoint`.
  static std::string ReplaceUrlWildcards(std::string urlPattern, OnlineEndpoint endpoint, std::string_view version,
                                         std::string_view profileId, std::string_view title);

private:
  void EnterInit() override;
  void Cleanup() override;

  std::map<std::string, Quillon::JsonValue, std::less<>> m_Groups;
  std::map<std::string, Event<std::string_view, const Quillon::JsonValue&>, std::less<>> m_GroupUpdatedHandlers;
};

}  // namespace Zanter
