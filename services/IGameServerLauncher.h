#pragma once
#include "services/Async.h"

#include <cstdint>

namespace QorServices {

struct ServerAddress {
  std::string Address;
  uint16_t Port = 0;
};

/// Gives each match a game server: a program that it starts, or an object of a test's own.
class IGameServerLauncher {
public:
  virtual ~IGameServerLauncher() = default;
  /// The order says who plays what, and where:
  ///
  ///     {"SessionId": "9f1c…", "PlaylistId": "competitive", "Arena": "Map_Yard", "Mode": "Domination",
  ///      "Players": [{"ProfileId": "37177d29-…", "Team": 0}], "Bots": "FillTeams", "Difficulty": "Easy", "Seed": 7}
  virtual Async<ServerAddress> Launch(const std::string& matchOrderJson) = 0;
};

}  // namespace QorServices
