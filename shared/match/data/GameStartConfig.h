#pragma once
#include <cstdint>
#include <string>

namespace Zanter {

/// How the local player wants to enter the next match. 255 means none.
struct GameStartConfig {
  std::string m_playerName;
  uint8_t m_playerTeam = 255;
  int32_t m_playerFans = 0;
  uint8_t m_behaviorType = 0;
  bool m_connectToTwitch = false;
  std::string m_profileId;
  uint8_t m_selectedPawnDescriptor = 255;
  std::string m_selectedPawnSkin;

  /// All but the wish to connect to a stream, which stays as it is.
  void CopyTo(GameStartConfig& destination) const {
    const bool connects = destination.m_connectToTwitch;
    destination = *this;
    destination.m_connectToTwitch = connects;
  }
  void Reset() { GameStartConfig().CopyTo(*this); }
};

}  // namespace Zanter
