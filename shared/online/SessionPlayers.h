#pragma once
#include "shared/online/ProfileData.h"

#include <optional>

namespace Zanter {

// Who is in a game session, as game servers and the services tell each other.

struct ServerSessionTeamsData {
  std::map<uint8_t, std::vector<PlayerProfile>> m_teamsData;
  static void Describe(Schema<ServerSessionTeamsData>& schema);
};

struct SessionPlayerID {
  std::string m_pid, m_sid, m_team;
  PlayerProfile m_profile;
  uint8_t m_teamId = 255;  // none
  static void Describe(Schema<SessionPlayerID>& schema);
};

struct PlayerTeam {
  std::vector<PlayerProfile> m_Members;
  bool m_Full = false;
  std::string m_Name, m_OwnerID;

  /// None when the text is about something else.
  static std::optional<PlayerTeam> fromJson(const std::string& json);
  static void Describe(Schema<PlayerTeam>& schema);
};

struct PlayersStatus {
  std::vector<PlayerProfile> m_status;
  static void Describe(Schema<PlayersStatus>& schema);
};

}  // namespace Zanter
