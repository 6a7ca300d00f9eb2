#include "server/bots/BotFighter.h"

#include "server/fight/Deaths.h"
#include "shared/abilities/combat/DecisionContext.h"
#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/BotAttributes.h"
#include "shared/bots/data/BotSkill.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter::Server {
namespace {

using Activation = AbilityAIMetadata::ActivationMode;

constexpr int32_t TicksPerChoice = 4;
constexpr float GivesUpAt = 16;      // metres from its opponent
constexpr float MaxAimError = 11;    // degrees, at an accuracy of 0
constexpr float ThreatTime = 0.15f;  // seconds in which it may react to an attack
constexpr float MaxHoldTime = 1.6f;  // seconds
// Times in seconds for which an easy bot doesn't attack a player: after noticing them, after its own last move, and
// after a hit by another skater.
constexpr float FirstLook = 1.2f, Breather = 1, OthersTurn = 2.5f;
constexpr AbilityTags AttackTags = AbilityTags::AttackActive | AbilityTags::Aiming;

bool HasRangedAttack(const Skater& skater) {
  const WeaponClass weapon = skater.Pawn().Descriptor().m_PawnWeaponClass;
  return weapon == WeaponClass::Archer || weapon == WeaponClass::Alchemist;
}

}  // namespace

BotFighter::BotFighter(const Context& context, const Skater& self, uint64_t seed)
    : m_context(context),
      m_awareness(*context.m_settings.m_AwarenessSettings),
      m_self(self),
      m_attributes(self.Pawn().Settings().m_BotAttributes.Get()),
      m_difficulty(self.Pawn().Difficulty()),
      m_random(seed),
      m_isRanged(HasRangedAttack(self)),
      m_view(self.Sight().m_direction) {
  if (m_attributes) {
    m_accuracy = BotSkill::GetBotAttribute(self.Pawn(), BotAttribute::Accuracy);
    m_comboChance = BotSkill::GetBotAttribute(self.Pawn(), BotAttribute::ComboChainProbability);
  }
  if (self.LaunchTable()) m_moves = BotMove::AllOf(*self.LaunchTable(), context.m_registry);
  m_readyTicks.resize(m_moves.size());
  for (const BotMove& move : m_moves) {
    if (!m_basicAttack && move.Button() == ButtonType::Attack) m_basicAttack = &move;
    if (!m_sprint && move.Kind() == context.m_settings.m_NavigationSettings->m_SprintAbilityRequest.m_AbilityType)
      m_sprint = &move;
  }
}

int32_t BotFighter::Now() const { return m_context.m_simulation.Tick(); }
float BotFighter::SecondsSince(int32_t tick) const {
  return float(Now() - tick) * m_context.m_simulation.CommandTime().TickInterval();
}

/// Expensive checks run at intervals, and in a different tick for each bot.
void BotFighter::Think() {
  const int32_t turn = Now() + int32_t(m_self.Index());
  const auto ticksPerLook =
      int32_t(m_awareness.m_AwarenessUpdateDelay * float(m_context.m_simulation.CommandTime().TickRate()));
  if (m_opponent && m_opponent->Pawn().IsDeadOrSuspended()) m_opponent = nullptr;
  if (turn % std::max(ticksPerLook, 1) == 0) ChooseOpponent();
  m_seesOpponent &= m_opponent != nullptr;
  if (NoticesAttack()) m_threatTick = Now();
  EndMoveWhenOver();
  if (turn % TicksPerChoice == 0) ChooseMove();
}

// Choosing an opponent

bool BotFighter::CanSee(const Skater& other, bool allRound) const {
  const Vec3 eyes = m_self.Position() + Vec3::Up * (m_awareness.m_EyeLevel * m_self.Pawn().Height());
  const Vec3 toOther = other.Position() + Vec3::Up * (m_awareness.m_ChestLevel * other.Pawn().Height()) - eyes;
  if (toOther == Vec3::Zero) return true;
  return (allRound || Angle(m_view, toOther) <= m_awareness.m_FOVAngle / 2) &&
         !m_context.m_simulation.Collision().Raycast({eyes, toOther.Normalized()}, toOther.Length(),
                                                     {.m_layers = m_awareness.m_LOSRaycastCollisionMask});
}

void BotFighter::ChooseOpponent() {
  const auto distanceTo = [&](const Skater& other) { return Distance(m_self.Position(), other.Position()); };
  m_seesOpponent = m_opponent && CanSee(*m_opponent, true);
  if (m_seesOpponent) m_opponentSeenTick = Now();
  const bool isLost = SecondsSince(m_opponentSeenTick) > m_awareness.m_PawnDetectionTimers.m_LineOfSightDecayTime;
  if (m_opponent && (isLost || distanceTo(*m_opponent) > GivesUpAt)) m_opponent = nullptr;
  if (m_random.Int(0, 8) == 0) m_sidestep = -m_sidestep;
  if (m_seesOpponent && m_opponent && SecondsSince(m_opponentChosenTick) < m_awareness.m_MinimumCommitmentTime) return;

  const Skater* attacker = m_context.m_deaths.AttackerOf(m_self, 1);
  const Skater* nearest = nullptr;
  for (const Skater& other : m_context.m_simulation.Skaters()) {
    if (other.Team() == m_self.Team() || other.Pawn().IsDeadOrSuspended()) continue;
    const float distance = distanceTo(other);
    const bool isKnown = &other == attacker || &other == m_opponent;
    const bool isNear = isKnown ? distance <= GivesUpAt : distance * distance <= m_awareness.m_SquareDetectionRadius;
    if (isNear && (!nearest || distance < distanceTo(*nearest)) && CanSee(other, isKnown)) nearest = &other;
  }
  if (!nearest || nearest == m_opponent) return;
  m_opponent = nearest;
  m_seesOpponent = true;
  m_opponentChosenTick = m_opponentSeenTick = Now();
}

/// Returns true at most once for each attack of the opponent on this bot. Bots with a high accuracy notice more
/// attacks.
bool BotFighter::NoticesAttack() {
  const bool isAttacking = m_seesOpponent && m_opponent->Pawn().HasAtLeastOneTag(AttackTags);
  if (std::exchange(m_wasOpponentAttacking, isAttacking) || !isAttacking) return false;
  const Vec3 toSelf = m_self.Chest() - m_opponent->Sight().m_origin;
  const bool isInReach = HasRangedAttack(*m_opponent) || toSelf.Length() < 2 * BotMove::MeleeReach;
  return isInReach && Angle(m_opponent->Sight().m_direction, toSelf) < 30 && m_random.Float() < 0.7f * m_accuracy;
}

// Choosing a move

bool BotFighter::CanStart(const BotMove& move) const {
  DecisionContext context;
  context.Setup(m_self.Pawn(), m_self.Pawn().m_ControlInput);
  AbilityLaunchEntry::FailFlags reasons;
  return move.m_entry->IsAMatch(context, ConditionType::Input, true, reasons);
}

/// Easy bots are the first opponents of a new player. They give the player time to see them, and don't all attack at
/// the same time.
bool BotFighter::SparesOpponent() const {
  if (m_difficulty != BotDifficulty::Easy || m_opponent->IsBot()) return false;
  const Skater* attacker = m_context.m_deaths.AttackerOf(*m_opponent, OthersTurn);
  return SecondsSince(m_opponentChosenTick) < FirstLook || SecondsSince(m_moveEndTick) < Breather ||
         (attacker && attacker != &m_self);
}

/// Chooses at random, by weight, among the moves that suit the situation and can start. While a move is active, only
/// its follow-up or a defence may begin.
void BotFighter::ChooseMove() {
  if (m_isHolding) return;
  Situation situation{.m_health = m_self.HealthRatio(), .m_isThreatened = SecondsSince(m_threatTick) < ThreatTime};
  if (m_seesOpponent && !SparesOpponent() && Angle(m_view, m_opponent->Chest() - m_self.Sight().m_origin) < 50) {
    situation.m_distance = Distance(m_self.Position(), m_opponent->Position());
    situation.m_isOpponentRanged = HasRangedAttack(*m_opponent);
  }
  const BotMove* chosen = nullptr;
  float weights = 0;
  for (size_t i = 0; i < m_moves.size(); ++i) {
    const BotMove& move = m_moves[i];
    const bool isFree = move.IsFollowUp() ? m_chains : (!m_move || move.IsDefence()) && Now() >= m_readyTicks[i];
    if (!isFree || !move.Suits(situation) || !CanStart(move)) continue;
    const float weight = m_attributes ? m_attributes->GetBotAbilitySelectionWeight(move.Kind(), m_difficulty) : 1;
    weights += weight;
    if (weight > 0 && m_random.Float() * weights <= weight) chosen = &move;
  }
  if (chosen) Begin(*chosen);
}

void BotFighter::Begin(const BotMove& move) {
  m_move = &move;
  m_moveTick = Now();
  m_isHolding = true;
  m_chains = move.Metadata().m_IsChainable && m_random.Float() < m_comboChance;
  m_aimError = Quat::FromEuler(m_random.InSphere() * (MaxAimError * (1 - m_accuracy)));
  switch (move.Metadata().m_Activation) {
    case Activation::HoldAndRelease:
      m_holdTime = 0.3f + move.m_chargeTime * m_random.Float(m_accuracy / 2, 1.1f);
      break;
    case Activation::Toggle: m_holdTime = move.IsDefence() ? m_random.Float(0.5f, 0.9f) : MaxHoldTime; break;
    default: m_holdTime = 0;
  }
}

/// A raised weapon is released when the opponent is within reach, and an aimed shot when the view points at its target.
bool BotFighter::HoldsButton() const {
  const float held = SecondsSince(m_moveTick);
  if (held <= m_holdTime) return true;
  if (m_move->Metadata().m_Activation != Activation::HoldAndRelease || held > m_holdTime + MaxHoldTime / 2)
    return false;
  if (m_move->IsMelee()) return m_opponent && Distance(m_self.Position(), m_opponent->Position()) > BotMove::MeleeReach;
  return Angle(m_view, WantedView()) > 3;
}

/// The pause until the next use begins when the move ends. It applies to a whole combo.
void BotFighter::EndMoveWhenOver() {
  if (!m_move || Now() == m_moveTick) return;
  const bool isInstant = m_move->Metadata().m_Activation == Activation::Instant;
  if (!isInstant && m_self.Abilities().IsAbilityCurrentlyActive(&m_move->Data())) return;
  const float pause = m_attributes ? m_attributes->GetBotAbilityThrottling(m_move->Kind(), m_difficulty) : 0;
  for (size_t i = 0; i < m_moves.size(); ++i) {
    if (m_moves[i].Button() != m_move->Button()) continue;
    m_readyTicks[i] = m_context.m_simulation.CommandTime().GetFutureTick(pause);
  }
  m_move = nullptr;
  m_moveEndTick = Now();
  m_isHolding = m_chains = false;
}

// Writing the command

/// Returns the direction for the current move, or else for the basic attack. It leads a moving opponent, and points
/// higher for a distant one.
Vec3 BotFighter::WantedView() const {
  using Type = BotMove::Type;
  const BotMove* move = m_move ? m_move : m_basicAttack;
  const Vec3 eyes = m_self.Sight().m_origin;
  const Vec3 ahead = Vec3{m_view.x, 0, m_view.z}.Normalized();
  if (move && move->Kind() == Type::ALCH_HealFlask) return ahead - Vec3::Up;
  if (!m_opponent) return m_view;
  if (!move) return m_opponent->Chest() - eyes;
  if (move->Kind() == Type::SWSH_RockWall) return MoveTowards(m_self.Position(), m_opponent->Position(), 3) - eyes;

  Vec3 mark = move->Metadata().m_UseGroundAiming ? m_opponent->Position() : m_opponent->Chest();
  if (move->m_speed > 0) {
    const Vec3 velocity = m_opponent->Velocity();
    mark += BotSkill::ComputeInterceptOffset(eyes, move->m_speed, mark, Vec3{velocity.x, 0, velocity.z}) *
            Min(1, m_accuracy + 0.3f);
    const float flightTime = Distance(eyes, mark) / move->m_speed;
    mark.y += move->m_gravity * flightTime * flightTime / 2;
  }
  return m_aimError * (mark - eyes);
}

bool BotFighter::WantsSprint(float straightAhead) const {
  const AINavigationSettings& settings = *m_context.m_settings.m_NavigationSettings;
  if (!m_sprint || m_move || m_opponent) return false;
  const float stamina = m_self.Abilities().GetAttributeRatio(GameplayAttributeType::Stamina);
  const bool goesOn = m_self.Pawn().m_ControlInput.IsButtonPressed(m_sprint->Button());
  return straightAhead >= settings.m_MinSprintDistance * (goesOn ? 0.3f : 1) &&
         stamina >= settings.m_MinSprintStaminaRatio;
}

void BotFighter::Act(Vec3 heading, float straightAhead, ControlInputClass& command) {
  const bool aims = m_seesOpponent || m_move;
  const Vec3 wanted = aims ? WantedView() : heading;
  if (wanted != Vec3::Zero) {
    const float turn = Lerp(240, 720, m_accuracy) * m_context.m_simulation.CommandTime().TickInterval();
    m_view = MoveTowards(Quat::LookRotation(m_view), Quat::LookRotation(wanted), turn) * Vec3::Forward;
  }
  command.m_CameraForward = m_view;
  if (m_seesOpponent) command.m_BillboardTargetNetworkID = m_opponent->Id();

  m_isHolding = m_isHolding && HoldsButton();
  if (m_isHolding) command.SetButtonPressed(m_move->Button(), true);
  if (m_isHolding && m_move->Metadata().m_IsMoveSensitive) command.m_RawInput = {m_sidestep, 0};
  const float offCourse = Angle(m_view, heading) * RadiansPerDegree;
  if (WantsSprint(straightAhead) && offCourse <= m_context.m_settings.m_NavigationSettings->m_MinSprintAngleRad) {
    command.SetButtonPressed(m_sprint->Button(), true);
  }
}

}  // namespace Zanter::Server
