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

/// How much of a match is simulated: only the messages, also movement, or everything.
enum class SimulationLevel { Protocol, Movement, Match };
/// How long the phases of a match last: as long as the game's rules say, long enough for a test to follow them, or as
/// short as possible.
enum class Pace { Play, Test, Rush };

/// A player for whom the match waits.
struct Seat {
  std::string m_ProfileId;
  uint8_t m_Team = 0;
  static void Describe(Schema<Seat>& schema);
};

/// Describes the match that a game server is to run. The program that starts the server passes it as JSON.
struct MatchOrder {
  std::string m_SessionId, m_PlaylistId, m_Arena;
  GameModeType m_Mode = GameModeType::Domination;
  std::vector<Seat> m_Players;
  uint8_t m_Spectators = 0;  // maximum number of spectators
  BotSpawnMode m_Bots = BotSpawnMode::FillTeams;
  BotDifficulty m_Difficulty = BotDifficulty::Easy;
  SimulationLevel m_SimulationLevel = SimulationLevel::Match;
  Pace m_Pace = Pace::Play;
  double m_GameDuration = 0;  // seconds of the fight; 0: determined by m_Pace
  uint64_t m_Seed = 1;
  bool m_DebugData = false;  // snapshots also contain the positions of their sections, see SectionOffsets.h

  static void Describe(Schema<MatchOrder>& schema);
};

}  // namespace Zanter::Server
