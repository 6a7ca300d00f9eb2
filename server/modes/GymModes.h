#pragma once
#include "server/modes/Mode.h"
#include "shared/match/data/GameModeStateTokens.h"

// Modes without an end: players skate and fight until they leave.
namespace Zanter::Server {

/// Free skating. There is no ball, and the scores never change.
template <class TokenType> class FreeSkating : public Mode {
public:
  FreeSkating(const Context& context, ManagedScoreTypes scoreTypes) : Mode(context), m_scoreTypes(scoreTypes) {}

protected:
  TokenType m_token;

private:
  void SetUp() override { ListPlayers(m_token, m_scoreTypes); }
  GameModeToken& Token(double) override { return m_token; }

  const ManagedScoreTypes m_scoreTypes;
};

/// Moves the arena's first target from one position of its track to the next.
class ShootingRange final : public FreeSkating<GameModeTrainingStateToken> {
public:
  static constexpr double SecondsAtEachPosition = 3;

  explicit ShootingRange(const Context& context) : FreeSkating(context, InternalTotalScore) {}

private:
  void Tick(int32_t tick, double now) override;
};

}  // namespace Zanter::Server
