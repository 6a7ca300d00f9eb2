#include "shared/online/SessionPlayers.h"

#include "base/json/Json.h"

namespace Zanter {

std::optional<PlayerTeam> PlayerTeam::fromJson(const std::string& json) {
  const std::unique_ptr<PlayerTeam> team = Quillon::Json::DeserializeType<PlayerTeam>(json);
  return team ? std::optional(std::move(*team)) : std::nullopt;
}

void ServerSessionTeamsData::Describe(Schema<ServerSessionTeamsData>& schema) {
  schema.Fields<&ServerSessionTeamsData::m_teamsData>();
}
void SessionPlayerID::Describe(Schema<SessionPlayerID>& schema) {
  using T = SessionPlayerID;
  schema.Fields<&T::m_pid, &T::m_sid, &T::m_team, &T::m_profile, &T::m_teamId>();
}
void PlayerTeam::Describe(Schema<PlayerTeam>& schema) {
  schema.Fields<&PlayerTeam::m_Members, &PlayerTeam::m_Full, &PlayerTeam::m_Name, &PlayerTeam::m_OwnerID>();
}
void PlayersStatus::Describe(Schema<PlayersStatus>& schema) { schema.Fields<&PlayersStatus::m_status>(); }

}  // namespace Zanter
