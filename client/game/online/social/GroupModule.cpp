#include "client/game/online/social/GroupModule.h"

#include "client/game/online/core/OnlineUtils.h"

namespace Zanter {

bool GroupMemberData::IsLocal() const { return !m_ProfileId.empty() && m_ProfileId == OnlineUtils::ProfileId(); }

const GroupMemberData* GroupData::LocalMember() const {
  const auto found = std::ranges::find_if(m_Members, &GroupMemberData::IsLocal);
  return found == m_Members.end() ? nullptr : &*found;
}

const GroupMemberData* GroupData::Leader() const {
  const auto found = std::ranges::find_if(m_Members, &GroupMemberData::m_IsLeader);
  return found == m_Members.end() ? nullptr : &*found;
}

void GroupModule::Cleanup() {
  m_Group.reset();
  GroupInviteReceived.Clear();
  GroupUpdated.Clear();
}

}  // namespace Zanter
