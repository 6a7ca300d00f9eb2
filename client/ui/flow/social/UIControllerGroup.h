#pragma once
#include "client/game/online/social/GroupModule.h"
#include "client/ui/flow/manager/BaseUIController.h"

namespace Zanter {

struct ProfileData;

/// Connects the menus to the online module for groups, which exists only while the player is signed in.
class UIControllerGroup : public BaseUIController {
public:
  /// The argument is null if the player isn't in a group.
  Event<const GroupData*> onGroupUpdated;
  /// The argument is the group that the player is invited to.
  Event<const GroupData&> onGroupInviteReceived;

  /// Returns true after the first update of the group.
  bool IsReady() const { return m_isReady; }
  const GroupData* GetCurrentGroup() const;
  /// Returns true for players who aren't in a group, and while the group module doesn't exist.
  bool IsGroupLeader() const;
  bool IsInGroup() const;

  // These do nothing, because the services don't support groups.
  void InvitePlayerToGroup(std::string_view /*profileId*/) {}
  void RespondInvite(bool /*response*/, std::string_view /*groupId*/) {}
  void PromotePlayerAsGroupLeader(std::string_view /*profileId*/) {}
  void RemovePlayerFromGroup(std::string_view /*profileId*/) {}
  void LeaveGroup() {}

private:
  void RegisterEvents() override;
  void UnregisterEvents() override;
  void OnGroupModuleRunningChanged(OnlineModule& module, bool running);
  void OnPlayerModuleRunningChanged(OnlineModule& module, bool running);
  void InvitationReceived(const GroupData& group) { onGroupInviteReceived.Raise(group); }
  void GroupUpdated(const GroupData& group);
  void OnLocalProfileUpdated(const ProfileData&) { onGroupUpdated.Raise(GetCurrentGroup()); }

  bool m_isReady = false;
};

}  // namespace Zanter
