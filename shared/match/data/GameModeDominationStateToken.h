#pragma once
#include "shared/match/data/GameModeToken.h"

namespace Zanter {

/// State of a match over control zones, as part of each snapshot.
class GameModeDominationStateToken : public Message<GameModeDominationStateToken, GameModeToken> {
public:
  enum class GameModeState : uint8_t { NotStarted, EntranceStarted, EntranceEnded, Warmup, InFight, GameOver };

  /// The scores that are counted in this mode.
  static constexpr ManagedScoreType ManagedTypes[] = {
      {ScoreTypes::Captures},
      {ScoreTypes::Kills},
      {ScoreTypes::Deaths},
      {.m_type = ScoreTypes::TotalScore, .m_clampAtZero = true},
      {.m_type = ScoreTypes::KillScore, .m_isInternal = true},
      {.m_type = ScoreTypes::CaptureScore, .m_isInternal = true},
      {.m_type = ScoreTypes::Passive, .m_isInternal = true},
  };

  GameModeState m_GameModeState = GameModeState::NotStarted;

  template <class Packet> void SerializeInternal(Packet& packet) {
    if (!GameModeToken::SerializeInternal(packet)) return;
    GameModeState state = m_GameModeState;
    packet.SerializeByte(state, 3);
    if (state <= GameModeState::GameOver) m_GameModeState = state;
  }
};

}  // namespace Zanter
