#pragma once
#include "base/json/JsonValue.h"
#include "client/game/online/core/OnlineModule.h"
#include "client/game/online/core/OnlineUtils.h"

#include <map>

namespace Zanter {

/// Holds the online parameter groups: named sets of values by which the services switch modules on, set log levels,
/// choose playlists, tell addresses and tune the client.
///
/// They come with the sign-in. Who follows one registers for it whenever this module has started to run
/// (OnlineManager::ConnectToModule): handlers are forgotten when it ends.
class ParametersModule : public OnlineModule {
public:
  /// With the group's name, and its values as an object.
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

  /// The groups that the client asks for, those of the game and those of its space.
  static std::vector<std::string> GetInitialGroupsApplication();
  static std::vector<std::string> GetInitialGroupsSpace();

  // Groups
  // -------------------------------------------------------------------------------------------------------------

  /// The group's values as an object; none when there is no such group.
  const Quillon::JsonValue& GetGroup(std::string_view groupName) const;
  /// Whether the services have switched a module on; the default unless they say so with a flag.
  bool IsModuleEnabled(std::string_view className, bool defaultValue = false) const;

  /// Registers the handler and calls it with what there is, or unregisters it.
  void EventGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler, bool connect);
  /// An equal handler is kept once. Nothing happens before the module starts.
  void RegisterToGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler, bool triggerNowIfUpdated);
  void UnregisterFromGroupUpdated(std::string_view groupName, const GroupUpdatedHandler& handler);

  /// Stores the values and tells the group's handlers. Nothing happens before the module starts.
  void UpdateGroup(const std::string& groupName, Quillon::JsonValue values);
  /// With what a ParametersRequest_Fetch has brought.
  void UpdateGroups(const ParametersRequest_Fetch& fetch);

  // Addresses
  // ----------------------------------------------------------------------------------------------------------

  /// Where a function of one of the game's own services answers; without service or function, what all such addresses
  /// begin with. Blank versions are those that the groups name. Empty when the groups don't tell.
  std::string GetFleetUrl(OnlineUtils::FleetUrlType urlType, OnlineEndpoint endpoint, std::string_view fleetVersion,
                          std::string_view profileId, std::string_view service, std::string_view serviceVersion,
                          std::string_view function) const;
  /// Patterns are written for the public endpoint.
  static std::string ReplaceUrlWildcards(std::string urlPattern, OnlineEndpoint endpoint, std::string_view version,
                                         std::string_view profileId, std::string_view title);

private:
  void EnterInit() override;
  void Cleanup() override;

  std::map<std::string, Quillon::JsonValue, std::less<>> m_Groups;
  std::map<std::string, Event<std::string_view, const Quillon::JsonValue&>, std::less<>> m_GroupUpdatedHandlers;
};

}  // namespace Zanter
