#pragma once
#include <cstdint>
#include <vector>

namespace Zanter {

/// Result of the last match, for the screens after it. The connection to the server may be closed by then.
struct EndMatchResults {
  uint32_t m_playerNetworkId = 0;
  uint8_t m_playerTeam = 0;
  float m_elapsedTime = 0;                    // seconds
  std::vector<uint8_t> m_ListOfWinningTeams;  // ids of the teams; 255 means no team
  std::vector<int32_t> m_ListOfScores;        // one for each team
  /// Seconds during which each team held a certain number of zones: the first index is the team, the second the number
  /// of zones, starting at 0. Empty for modes without zones.
  std::vector<std::vector<float>> m_TimePerNumberOfControlZonesCaptured;

  void Reset() { *this = {}; }
};

}  // namespace Zanter
