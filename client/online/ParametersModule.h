#pragma once
#include "client/foundation/utils/JsonValue.h"
#include "client/online/OnlineModule.h"

#include <map>

namespace Zanter {

/// Holds the online parameter groups: named sets of values by which the services switch modules on, set log levels,
/// choose playlists, tell addresses and tune the client.
///
/// They come with the sign-in and stay as they are while this module runs. So who needs one reads it whenever the
/// module has started to run (OnlineManager::ConnectToModule).
class ParametersModule : public OnlineModule {
public:
  explicit ParametersModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Parameters_Disabled) {}

  /// The group's values as an object; none when there is no such group.
  const Quillon::JsonValue& GetGroup(std::string_view groupName) const;
  /// Whether the services have switched that module on.
  bool IsModuleEnabled(std::string_view className) const;

private:
  void Cleanup() override { m_Groups.clear(); }

  std::map<std::string, Quillon::JsonValue, std::less<>> m_Groups;
};

}  // namespace Zanter
