#pragma once
#include "shared/match/data/GameModeToken.h"
#include "shared/netcode/messages/match/WorkshopMessageData.h"

// State of the game modes other than domination, as part of each snapshot.
namespace Zanter {

/// For modes that only count a total score, which no screen shows.
inline constexpr ManagedScoreType InternalTotalScore[] = {{.m_type = ScoreTypes::TotalScore, .m_isInternal = true}};

/// State of a match with a ball.
class GameModeClassicStateToken : public Message<GameModeClassicStateToken, GameModeToken> {
public:
  enum class GameModeState : uint8_t {
    NotStarted,
    EntranceStarted,
    MoveWallPusher,
    EntranceEnded,
    GameOver,
    GameOverReplayGoal,
    GameOverReplayBallPossession,
  };

  uint8_t m_teamAScore = 0, m_teamBScore = 0;  // up to 15
  float m_timer = 0;                           // seconds
  uint8_t m_countdownNewBall = 0, m_lastGoalScorerID = 0, m_goalOwner = 0;
  uint8_t m_nbCheckpointPassed = 0, m_nbLapCompleted = 0, m_teamBallOwner = 0;
  GameModeState m_gameModeState = GameModeState::NotStarted;

  template <class Packet> void SerializeInternal(Packet& packet) {
    if (!GameModeToken::SerializeInternal(packet)) return;
    packet.SerializeByte(m_teamAScore, 4);
    packet.SerializeByte(m_teamBScore, 4);
    packet.SerializeFloat(m_timer);
    packet.SerializeByte(m_countdownNewBall, 3);
    packet.SerializeByte(m_lastGoalScorerID, 3);
    packet.SerializeByte(m_goalOwner, 2);
    packet.SerializeByte(m_nbCheckpointPassed, 4);
    packet.SerializeByte(m_nbLapCompleted, 2);
    packet.SerializeByte(m_teamBallOwner, 2);
    packet.SerializeByte(m_gameModeState, 3);
  }
};

class GameModeTrainingStateToken : public Message<GameModeTrainingStateToken, GameModeToken> {
public:
  int32_t m_currentTargetPosition = 0;  // index into the track positions of the first target

  template <class Packet> void SerializeInternal(Packet& packet) {
    if (GameModeToken::SerializeInternal(packet)) packet.SerializeInt(m_currentTargetPosition);
  }
};

/// State of the tutorial: the running workshop, and a game state in three bits, like that of domination but with other
/// values.
class GameModeTutorialStateToken : public Message<GameModeTutorialStateToken, GameModeToken> {
public:
  enum class GameModeState : uint8_t { Idle, InTutorial, EndOfSession };

  GameModeState m_GameModeState = GameModeState::Idle;
  WorkshopMessageData m_TutorialWorkshopData;

  template <class Packet> void SerializeInternal(Packet& packet) {
    if (!GameModeToken::SerializeInternal(packet)) return;
    packet.SerializeByte(m_GameModeState, 3);
    m_TutorialWorkshopData.SerializeInternal(packet);
  }
};

class GameModeEmptyToken : public Message<GameModeEmptyToken, GameModeToken> {
public:
  template <class Packet> void SerializeInternal(Packet& packet) { GameModeToken::SerializeInternal(packet); }
};

/// State of a race through gates. No game mode of this client uses it.
class GameModeTimeAttackStateToken : public Message<GameModeTimeAttackStateToken, GameModeToken> {
public:
  int32_t m_gatesState = 0, m_nbPositionReset = 0;
  bool m_matchStarted = false;
  float m_lastLapTime = 0, m_bestLapTime = 0;  // seconds
  int32_t m_lapNb = 0;

  template <class Packet> void SerializeInternal(Packet& packet) {
    if (!GameModeToken::SerializeInternal(packet)) return;
    packet.SerializeInt(m_gatesState);
    packet.SerializeInt(m_nbPositionReset);
    packet.SerializeBool(m_matchStarted);
    packet.SerializeFloat(m_lastLapTime);
    packet.SerializeFloat(m_bestLapTime);
    packet.SerializeInt(m_lapNb);
  }
};

}  // namespace Zanter
