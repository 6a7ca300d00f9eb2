#pragma once
#include "client/game/online/core/OnlineModule.h"

namespace Zanter {

struct GroupMemberData {
  std::string m_ProfileId;
  bool m_Confirmed = false;  // has accepted the invitation
  bool m_IsLeader = false;

  /// Returns whether this is the signed-in player.
  bool IsLocal() const;
};

/// A group of players who want to play together.
struct GroupData {
  std::vector<GroupMemberData> m_Members;

  // These return the first matching member, or null if there is none.
  const GroupMemberData* LocalMember() const;
  const GroupMemberData* Leader() const;
  bool IsLeaderLocal() const { return Leader() && Leader()->IsLocal(); }
};

/// Holds the player's group, for the menus. The services don't support groups, so players are always alone and their
/// own leader.
class GroupModule : public OnlineModule {
public:
  using GroupInviteReceivedHandler = Event<const GroupData&>::Listener;
  using GroupUpdatedHandler = Event<const GroupData&>::Listener;

  explicit GroupModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Group_Disabled) {}

  bool IsInGroup() const { return false; }
  bool IsGroupLeader() const { return true; }
  std::optional<GroupData> m_Group;

  /// Handlers are removed when the module stops.
  Event<const GroupData&> GroupInviteReceived, GroupUpdated;

private:
  void Cleanup() override;
};

}  // namespace Zanter
