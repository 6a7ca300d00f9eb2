#pragma once
#include "engine/math/Quat.h"
#include "engine/math/Random.h"
#include "server/bots/BotMove.h"
#include "shared/match/data/BotDifficulty.h"

namespace Zanter {
class AIAwarenessSettings;
class AISettings;
class BotAttributes;
}  // namespace Zanter

namespace Zanter::Server {

class Deaths;
class Simulation;
class Skater;

/// Controls a bot in a fight. The bot attacks an opponent whom it sees or who has hit it. It aims, leads its shots, and
/// presses the buttons of its launch table as the AI data of each ability says. The BotAttributes of its character
/// determine its skill.
class BotFighter {
public:
  /// Objects that all bots share. They must outlive the bots.
  struct Context {
    Simulation& m_simulation;
    const Deaths& m_deaths;
    const AISettings& m_settings;
    ReflectedAIAbilityDataRegistry& m_registry;
  };
  BotFighter(const Context& context, const Skater& self, uint64_t seed);

  /// Call this first in each tick. At intervals, it looks for opponents and chooses a move.
  void Think();
  /// The opponent that the bot fights, or null.
  const Skater* Opponent() const { return m_opponent; }
  bool SeesOpponent() const { return m_seesOpponent; }
  /// True if the basic attack is a shot.
  bool IsRanged() const { return m_isRanged; }
  /// 1 or -1: the side to which the bot circles around its opponent. It changes now and then.
  float Sidestep() const { return m_sidestep; }

  /// Adds view and buttons to a command. Without an opponent, the bot looks in the direction of its path, and sprints
  /// if that leads straight on for long enough.
  void Act(Vec3 heading, float straightAhead, ControlInputClass& command);

private:
  void ChooseOpponent();
  bool CanSee(const Skater& other, bool allRound) const;
  bool NoticesAttack();
  bool SparesOpponent() const;
  void ChooseMove();
  bool CanStart(const BotMove& move) const;
  void Begin(const BotMove& move);
  /// Decides whether to go on holding the button of the current move. Returns false when the bot releases it.
  bool HoldsButton() const;
  void EndMoveWhenOver();

  Vec3 WantedView() const;
  bool WantsSprint(float straightAhead) const;
  float SecondsSince(int32_t tick) const;
  int32_t Now() const;

  const Context m_context;
  const AIAwarenessSettings& m_awareness;
  const Skater& m_self;
  const BotAttributes* const m_attributes;  // may be null
  const BotDifficulty m_difficulty;
  float m_accuracy = 0.5f, m_comboChance = 0.5f;
  Random m_random;
  std::vector<BotMove> m_moves;
  std::vector<int32_t> m_readyTicks;  // for each move, the tick at which the bot may use it again
  const BotMove *m_basicAttack = nullptr, *m_sprint = nullptr;
  bool m_isRanged = false;

  const Skater* m_opponent = nullptr;
  bool m_seesOpponent = false;
  int32_t m_opponentChosenTick = 0, m_opponentSeenTick = 0;
  bool m_wasOpponentAttacking = false;
  int32_t m_threatTick = 0;  // tick at which it last noticed an attack
  float m_sidestep = 1;

  Vec3 m_view;
  Quat m_aimError;
  const BotMove* m_move = nullptr;  // null when its ability has ended
  int32_t m_moveTick = 0, m_moveEndTick = 0;
  float m_holdTime = 0;  // seconds for which it intends to hold the button
  bool m_isHolding = false, m_chains = false;
};

}  // namespace Zanter::Server
