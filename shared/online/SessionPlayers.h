#pragma once
#include "shared/online/ProfileData.h"

#include <optional>

namespace Zanter {

// Records about the players of a game session, exchanged between game servers and online services.

struct ServerSessionTeamsData {
  std::map<uint8_t, std::vector<PlayerProfile>> m_teamsData;
  static void Describe(Schema<ServerSessionTeamsData>& schema);
};

struct SessionPlayerID {
  std::string m_pid, m_sid, m_team;
  PlayerProfile m_profile;
  uint8_t m_teamId = 255;  // 255 means no team
  static void Describe(Schema<SessionPlayerID>& schema);
};

struct PlayerTeam {
  std::vector<PlayerProfile> m_Members;
  bool m_Full = false;
  std::string m_Name, m_OwnerID;

  /// Returns nullopt if the text doesn't describe a team.
  static std::optional<PlayerTeam> fromJson(const std::string& json);
  static void Describe(Schema<PlayerTeam>& schema);
};

struct PlayersStatus {
  std::vector<PlayerProfile> m_status;
  static void Describe(Schema<PlayersStatus>& schema);
};

}  // namespace Zanter
