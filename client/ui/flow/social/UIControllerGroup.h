#pragma once
#include "client/game/online/social/GroupModule.h"
#include "client/ui/flow/manager/BaseUIController.h"

namespace Zanter {

struct ProfileData;

/// Connects the menus to the group module, which comes and goes with the sign-in.
class UIControllerGroup : public BaseUIController {
public:
  /// With none while the player has no group.
  Event<const GroupData*> onGroupUpdated;
  /// With the group that invites.
  Event<const GroupData&> onGroupInviteReceived;

  /// From the first update of the group on.
  bool IsReady() const { return m_isReady; }
  const GroupData* GetCurrentGroup() const;
  /// A player who is alone leads himself, also without the module.
  bool IsGroupLeader() const;
  bool IsInGroup() const;

  // The services offer no groups, so these have nobody to ask.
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
