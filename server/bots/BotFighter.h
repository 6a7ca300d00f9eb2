#pragma once
#include "engine/math/Random.h"
#include "server/bots/BotMove.h"
#include "shared/match/data/BotDifficulty.h"

namespace Zanter {
class AIAwarenessSettings;
class AISettings;
class BotAttributes;
}  // namespace Zanter

namespace Zanter::Server {

class Lives;
class Simulation;
class Skater;

/// The eyes and thumbs of a bot. It turns on a foe whom it sees, or who has hit it; aims, leads its shots, and presses
/// the buttons of its launch table as each ability's AI data says. Its character's BotAttributes tell how well.
class BotFighter {
public:
  /// What bots share. All of it outlives them.
  struct Surroundings {
    Simulation& m_simulation;
    const Lives& m_lives;
    const AISettings& m_settings;
    ReflectedAIAbilityDataRegistry& m_registry;
  };
  BotFighter(const Surroundings& around, const Skater& self, uint64_t seed);

  /// First in each tick: looks around now and then, and chooses what to do.
  void Think();
  /// Whom it fights. May be none.
  const Skater* Foe() const { return m_foe; }
  bool SeesFoe() const { return m_seesFoe; }
  /// Its plain attack is a shot.
  bool IsRanged() const { return m_isRanged; }
  /// To the left or the right of its foe: it circles, and changes its mind now and then.
  float Sidestep() const { return m_sidestep; }

  /// Adds view and buttons to a command. Without a foe it looks along its way, and sprints when that is long.
  void Act(Vec3 heading, float straightAhead, ControlInputClass& command);

private:
  void ChooseFoe();
  bool CanSee(const Skater& other, bool allRound) const;
  bool NoticesAttack();
  bool SparesFoe() const;
  void ChooseMove();
  bool CanStart(const BotMove& move) const;
  void Begin(const BotMove& move);
  /// False when it lets go of the button.
  bool HoldsButton() const;
  void EndMoveWhenOver();

  Vec3 WantedView() const;
  bool WantsSprint(float straightAhead) const;
  float SecondsSince(int32_t tick) const;
  int32_t Now() const;

  const Surroundings m_around;
  const AIAwarenessSettings& m_awareness;
  const Skater& m_self;
  const BotAttributes* const m_attributes;  // may be none
  const BotDifficulty m_difficulty;
  float m_accuracy = 0.5f, m_comboChance = 0.5f;
  Random m_random;
  std::vector<BotMove> m_moves;
  std::vector<int32_t> m_readyTicks;  // by move: before that it pauses
  const BotMove *m_plainAttack = nullptr, *m_sprint = nullptr;
  bool m_isRanged = false;

  const Skater* m_foe = nullptr;
  bool m_seesFoe = false;
  int32_t m_foeChosenTick = 0, m_foeSeenTick = 0;
  bool m_wasFoeAttacking = false;
  int32_t m_threatTick = 0;  // when it last noticed an attack
  float m_sidestep = 1;

  Vec3 m_view;
  Quat m_aimError;
  const BotMove* m_move = nullptr;  // until its ability is over
  int32_t m_moveTick = 0, m_moveEndTick = 0;
  float m_holdTime = 0;  // seconds that it means to hold the button
  bool m_isHolding = false, m_chains = false;
};

}  // namespace Zanter::Server
