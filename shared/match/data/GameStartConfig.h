#pragma once
#include <cstdint>
#include <string>

namespace Zanter {

/// What the local player has chosen for the next match. 255 means that nothing is chosen.
struct GameStartConfig {
  std::string m_playerName;
  uint8_t m_playerTeam = 255;
  int32_t m_playerFans = 0;
  uint8_t m_behaviorType = 0;
  bool m_connectToTwitch = false;
  std::string m_profileId;
  uint8_t m_selectedPawnDescriptor = 255;
  std::string m_selectedPawnSkin;

  /// Copies everything except m_connectToTwitch, which keeps its value in the destination.
  void CopyTo(GameStartConfig& destination) const {
    const bool connects = destination.m_connectToTwitch;
    destination = *this;
    destination.m_connectToTwitch = connects;
  }
  void Reset() { GameStartConfig().CopyTo(*this); }
};

}  // namespace Zanter
