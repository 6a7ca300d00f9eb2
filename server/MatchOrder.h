#pragma once
#include "shared/match/data/BotDifficulty.h"
#include "shared/match/data/BotSpawnMode.h"
#include "shared/match/data/GameModeType.h"

#include <string>
#include <vector>

namespace Engine {
template <class T> class Schema;
}

namespace Zanter::Server {
using namespace Engine;

/// How much of a match is played: messages alone, skating as well, or everything.
enum class Level { Protocol, Movement, Match };
/// How long its phases last: as long as the game's rules say; long enough to follow them in a test; or hardly any time,
/// for who has to wait for them.
enum class Pace { Play, Test, Rush };

/// A player who is expected.
struct Seat {
  std::string m_ProfileId;
  uint8_t m_Team = 0;
  static void Describe(Schema<Seat>& schema);
};

/// What a game server is to play. As JSON, it is handed over by whoever starts one.
struct MatchOrder {
  std::string m_SessionId, m_PlaylistId, m_Arena;
  GameModeType m_Mode = GameModeType::Domination;
  std::vector<Seat> m_Players;
  BotSpawnMode m_Bots = BotSpawnMode::FillTeams;
  BotDifficulty m_Difficulty = BotDifficulty::Easy;
  Level m_Rules = Level::Match;
  Pace m_Pace = Pace::Play;
  double m_GameDuration = 0;  // seconds of the fight; 0: as the pace says
  uint64_t m_Seed = 1;
  bool m_DebugData = false;  // snapshots tell where their sections begin

  static void Describe(Schema<MatchOrder>& schema);
};

}  // namespace Zanter::Server
