#pragma once
#include "services/Async.h"

#include <cstdint>

namespace QorServices {

struct ServerAddress {
  std::string Address;
  uint16_t Port = 0;
};

/// Provides a game server for each match: a process that it starts, or an object in a test.
class IGameServerLauncher {
public:
  virtual ~IGameServerLauncher() = default;
  /// Starts a server for a match. The order describes the match and its players:
  ///
  ///     {"SessionId": "9f1c…", "PlaylistId": "competitive", "Arena": "Map_Yard", "Mode": "Domination",
  ///      "Players": [{"ProfileId": "37177d29-…", "Team": 0}], "Bots": "FillTeams", "Difficulty": "Easy", "Seed": 7}
  virtual Async<ServerAddress> Launch(const std::string& matchOrderJson) = 0;
};

}  // namespace QorServices
