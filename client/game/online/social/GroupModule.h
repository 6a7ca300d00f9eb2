#pragma once
#include "client/game/online/core/OnlineModule.h"

namespace Zanter {

struct GroupMemberData {
  std::string m_ProfileId;
  bool m_Confirmed = false;  // he has accepted the invitation
  bool m_IsLeader = false;

  /// Whether this is the player who is signed in.
  bool IsLocal() const;
};

/// Players who want to play together.
struct GroupData {
  std::vector<GroupMemberData> m_Members;

  // The first such member; none when there is none.
  const GroupMemberData* LocalMember() const;
  const GroupMemberData* Leader() const;
  bool IsLeaderLocal() const { return Leader() && Leader()->IsLocal(); }
};

/// Holds the player's group, for the menus. The services offer no groups, so he is always alone and his own leader.
class GroupModule : public OnlineModule {
public:
  using GroupInviteReceivedHandler = Event<const GroupData&>::Listener;
  using GroupUpdatedHandler = Event<const GroupData&>::Listener;

  explicit GroupModule(OnlineManager& manager) : OnlineModule(manager, Code::Module_Group_Disabled) {}

  bool IsInGroup() const { return false; }
  bool IsGroupLeader() const { return true; }
  std::optional<GroupData> m_Group;

  /// Listeners are forgotten when the module ends.
  Event<const GroupData&> GroupInviteReceived, GroupUpdated;

private:
  void Cleanup() override;
};

}  // namespace Zanter
