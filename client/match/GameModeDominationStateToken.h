#pragma once
#include "client/netcode/ZanterMessageData.h"

namespace Zanter {

/// Where a match over control zones stands: its phase, its time, and all scores. Every snapshot holds one.
struct GameModeDominationStateToken final : Message<GameModeDominationStateToken> {
  enum class GameModeState : uint8_t { NotStarted, EntranceStarted, EntranceEnded, Warmup, InFight, GameOver };
  enum class ScoreTypes : int32_t { TotalScore, Kills, Deaths, Captures, KillScore, CaptureScore, Defenses, Passive };

  struct Score {
    ScoreTypes m_type = ScoreTypes::TotalScore;
    int32_t m_value = 0;
  };
  struct Player {
    uint32_t m_networkId = 0;
    std::vector<Score> m_scores;
  };
  struct Team {
    uint8_t m_id = 0;
    std::vector<Score> m_scores;
    std::vector<Player> m_players;
  };

  std::vector<Team> m_Scoreboard;
  float m_Timer = 0;  // seconds
  GameModeState m_GameModeState = GameModeState::NotStarted;

  template <class Packet> void SerializeInternal(Packet& packet) {
    bool isThere = true;
    packet.SerializeBool(isThere);
    if (!isThere) return;
    SerializeList(packet, m_Scoreboard, [&](Team& team) {
      packet.SerializeByte(team.m_id);
      SerializeScores(packet, team.m_scores);
      SerializeList(packet, team.m_players, [&](Player& player) {
        packet.SerializeUInt(player.m_networkId);
        SerializeScores(packet, player.m_scores);
      });
    });
    packet.SerializeFloat(m_Timer, {0, 100'000, 0.0001f});
    packet.SerializeByte(m_GameModeState, 3);
  }

private:
  template <class Packet, class T, class F> static void SerializeList(Packet& packet, std::vector<T>& list, F element) {
    auto count = uint8_t(list.size());
    packet.SerializeByte(count);
    list.resize(count);
    for (T& each : list) element(each);
  }
  template <class Packet> static void SerializeScores(Packet& packet, std::vector<Score>& scores) {
    SerializeList(packet, scores, [&](Score& score) {
      packet.SerializeEnum(score.m_type);
      packet.SerializeInt(score.m_value);
    });
  }
};

}  // namespace Zanter
