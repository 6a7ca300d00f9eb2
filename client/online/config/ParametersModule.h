#pragma once
#include "client/foundation/json/JsonValue.h"
#include "client/online/core/OnlineModule.h"

#include <map>

namespace Zanter {

/// Holds the online parameter groups: named sets of values by which the services switch modules on, set log levels,
/// choose playlists, tell addresses and tune the client.
///
/// They come with the sign-in and stay as they are while this module runs. So who needs one reads it whenever the
/// module has started to run (OnlineManager::ConnectToModule).
class ParametersModule : public OnlineModule {
public:
  static constexpr std::string_view SpaceGroup_ClientModuleSwitches = "tamsk-clientModuleSwitches";
  static constexpr std::string_view SpaceGroup_ClientDefaultPlaylists = "tamsk-clientDefaultPlaylists";
  static constexpr std::string_view SpaceGroup_Urls = "tamsk-urls";
  static constexpr std::string_view ApplicationGroup_ClientQsSdkFleet = "qs-sdkClientFleet";

  explicit ParametersModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Parameters_Disabled) {}

  /// The groups that the client asks for, those of the game and those of its space.
  static std::vector<std::string> GetInitialGroupsApplication();
  static std::vector<std::string> GetInitialGroupsSpace();

  /// The group's values as an object; none when there is no such group.
  const Quillon::JsonValue& GetGroup(std::string_view groupName) const;
  /// Whether the services have switched a module on.
  bool IsModuleEnabled(std::string_view className) const;
  /// Where a function of one of the game's own services answers; empty when the groups don't tell.
  std::string GetFleetUrl(std::string_view service, std::string_view function) const;

private:
  void EnterInit() override;
  void Cleanup() override { m_Groups.clear(); }

  std::map<std::string, Quillon::JsonValue, std::less<>> m_Groups;
};

}  // namespace Zanter
