#pragma once
#include <cstdint>
#include <vector>

namespace Zanter {

/// How the last match ended, for the screens after it. The connection to its server may be gone by then.
struct EndMatchResults {
  uint32_t m_playerNetworkId = 0;
  uint8_t m_playerTeam = 0;
  float m_elapsedTime = 0;                    // seconds
  std::vector<uint8_t> m_ListOfWinningTeams;  // 255 names no team
  std::vector<int32_t> m_ListOfScores;        // by team
  /// Seconds that each team held so many zones at once, from none upwards. Empty when the mode has no zones.
  std::vector<std::vector<float>> m_TimePerNumberOfControlZonesCaptured;

  void Reset() { *this = {}; }
};

}  // namespace Zanter
