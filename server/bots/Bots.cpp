#include "server/bots/Bots.h"

#include "server/Pickups.h"
#include "server/Simulation.h"

#include <algorithm>
#include <limits>

namespace Zanter::Server {
namespace {

constexpr int TicksPerDecision = 12;
constexpr int MinPatience = 50, MaxPatience = 150, Memory = 25;  // numbers of decisions
constexpr float NearZone = 2.5f;                                 // metres from its centre
constexpr float Detour = 6;                                      // metres to the side
// Costs that are added to the length of the path to a zone, in metres.
constexpr float TeamMateGoesThere = 10, OpponentIsThere = 30;
constexpr float LowHealth = 0.35f;  // fraction of the full health
// In metres: the longest path to a health pickup, the distance for a strike, and the distance that shooters keep.
constexpr float FarthestPickup = 18, StrikingDistance = 1.5f, ShootingDistance = 4.5f;

/// Returns how fast a bot loses its patience: quickly if nobody makes progress, slowly while it guards a zone.
int Boredom(const Zone& zone, uint8_t team) {
  const ZoneStates state = zone.State().m_CurrentState;
  if (state == ZoneStates::Contested || state == ZoneStates::CaptureConflict) return 10;
  return state == ZoneStates::Captured && zone.Owner() == team ? 1 : 0;
}

}  // namespace

Bots::Bots(Simulation& simulation, std::span<const Zone> zones, const Pickups& pickups, const Deaths* deaths,
           uint64_t seed)
    : m_simulation(simulation), m_mesh(*simulation.Navigation()), m_zones(zones), m_pickups(pickups) {
  const Ref<AISettings>& settings = simulation.Tables().m_GlobalConfigs->m_AISettings;
  Random seeds(seed);
  for (Skater& skater : simulation.Skaters()) {
    Bot& bot = m_bots.emplace_back(skater, m_mesh, seeds.Bits());
    if (!deaths || !settings) continue;
    bot.m_fighter.emplace(BotFighter::Context{simulation, *deaths, *settings, m_registry}, skater, seeds.Bits());
  }
}

void Bots::Tick(bool isFight) {
  for (Bot& bot : m_bots) {
    const bool isBot = bot.m_skater.IsBot() && !bot.m_skater.Pawn().IsNPC();
    const bool plays = isBot && !bot.m_skater.Pawn().IsDeadOrSuspended();
    bot.m_team = plays ? bot.m_skater.Team() : Zone::Nobody;
    if (plays) {
      Tick(bot, isFight);
    } else if (isBot) {
      bot.m_skater.Pawn().m_ControlInput.ResetButtons();
    }
  }
}

void Bots::Tick(Bot& bot, bool isFight) {
  Skater& skater = bot.m_skater;
  const Vec3 position = skater.Position();
  const bool fights = isFight && bot.m_fighter;
  if (isFight && (m_simulation.Tick() + int(skater.Index())) % TicksPerDecision == 0) Decide(bot, position);
  if (fights) bot.m_fighter->Think();

  const Vec3 heading = bot.m_pilot.GetAround(Steer(bot, position, isFight), position);
  const Vec3 stick = skater.Record().m_rotation.Inverse() * ClampLength(heading + KeepApart(bot, isFight), 1);
  ControlInputClass command;
  command.ResetAll();
  command.m_RawInput = {stick.x, stick.z};
  command.m_CameraForward = heading == Vec3::Zero ? skater.Sight().m_direction : heading.Normalized();
  command.m_CameraUp = Vec3::Up;
  if (fights) bot.m_fighter->Act(heading, bot.m_pilot.StraightAhead(position), command);
  skater.Command(command);
}

// Choosing a direction

Vec3 Bots::Steer(Bot& bot, Vec3 position, bool isFight) const {
  if (!isFight) return bot.m_pilot.Circle(bot.m_skater.m_spawn.m_position, position);
  const std::optional<Vec3> health =
      bot.m_skater.HealthRatio() < LowHealth ? m_pickups.FindHealth(position) : std::nullopt;
  const Skater* opponent = bot.m_fighter ? bot.m_fighter->Opponent() : nullptr;
  const bool isCornered = opponent && Distance(opponent->Position(), position) < 2 * StrikingDistance;
  if (health && !isCornered && Distance(*health, position) < FarthestPickup) return bot.m_pilot.GoTo(*health, position);
  return opponent ? Engage(bot, position) : PlayForZone(bot, position);
}

Vec3 Bots::PlayForZone(Bot& bot, Vec3 position) const {
  if (bot.m_zone == NoZone) return bot.m_pilot.Roam(position);
  const Vec3 middle = MiddleOf(bot.m_zone);
  if (Distance(middle, position) < NearZone) return bot.m_pilot.Circle(middle, position);
  if (bot.m_detour && Distance(*bot.m_detour, position) < Detour / 2) bot.m_detour.reset();
  return bot.m_pilot.GoTo(bot.m_detour.value_or(middle), position);
}

/// Bots with melee weapons approach their opponent and circle around them. Bots that shoot continue to play for their
/// zone, and back away from an opponent who is close.
Vec3 Bots::Engage(Bot& bot, Vec3 position) const {
  const BotFighter& fighter = *bot.m_fighter;
  Vec3 offset = fighter.Opponent()->Position() - position;
  offset.y = 0;
  const float distance = offset.Length();
  const Vec3 ahead = offset.Normalized(), aside = Cross(Vec3::Up, ahead) * fighter.Sidestep();
  if (fighter.IsRanged()) {
    return fighter.SeesOpponent() && distance < ShootingDistance ? (aside * 0.6f - ahead).Normalized()
                                                                 : PlayForZone(bot, position);
  }
  if (!fighter.SeesOpponent() || distance > BotMove::MeleeReach)
    return bot.m_pilot.GoTo(fighter.Opponent()->Position(), position);
  return ClampLength(ahead * (2 * (distance - StrikingDistance)) + aside * 0.4f, 1);
}

/// Returns a direction away from nearby skaters, so that bots go around each other before they touch. It also points to
/// the side, since two bots that meet head-on would otherwise block each other. In a fight, it ignores the players of
/// other teams, who could chase the bot out of a zone.
Vec3 Bots::KeepApart(const Bot& bot, bool isFight) const {
  constexpr float range = 1.5f;
  Vec3 push;
  for (const Skater& other : m_simulation.Skaters()) {
    const Vec3 offset = bot.m_skater.Position() - other.Position();
    if (&other == &bot.m_skater || offset.SquaredLength() >= range * range) continue;
    const bool couldChaseIt = isFight && !other.IsBot() && other.Team() != bot.m_team;
    if (other.Pawn().IsDeadOrSuspended() || couldChaseIt) continue;
    const float distance = offset.Length();
    const Vec3 aside = bot.m_skater.Id() < other.Id() ? Vec3::Right : -Vec3::Right;
    push += (distance > 0.05f ? offset / distance : aside) * (1 - distance / range);
  }
  return push * 1.5f + Cross(push, Vec3::Up) * 0.7f;
}

// Choosing a zone

void Bots::Decide(Bot& bot, Vec3 position) const {
  LosePatience(bot);
  const size_t before = bot.m_zone;
  float lowest = std::numeric_limits<float>::infinity();
  for (size_t zone = 0; zone < m_zones.size(); ++zone) {
    const std::optional<float> cost = zone == bot.m_leftZone ? std::nullopt : Cost(bot, zone, position);
    if (!cost || *cost >= lowest) continue;
    bot.m_zone = zone;
    lowest = *cost;
  }
  if (bot.m_zone != before) ChooseRoute(bot, before, position);
}

/// Makes the bot pass on a random side on its way from one zone to the next. Otherwise all bots would take the same
/// shortest path.
void Bots::ChooseRoute(Bot& bot, size_t from, Vec3 position) const {
  bot.m_detour.reset();
  if (from == NoZone || Distance(MiddleOf(from), position) > NearZone) return;
  const Vec3 to = MiddleOf(bot.m_zone), aside = Cross(to - position, Vec3::Up).Normalized();
  bot.m_detour = Lerp(position, to, 0.5f) + aside * (bot.m_random.Int(0, 2) > 0 ? Detour : -Detour);
}

void Bots::LosePatience(Bot& bot) const {
  if (--bot.m_memory <= 0) bot.m_leftZone = NoZone;
  if (bot.m_zone != NoZone) bot.m_patience -= Boredom(m_zones[bot.m_zone], bot.m_team);
  if (bot.m_patience > 0) return;
  bot.m_leftZone = bot.m_zone;
  bot.m_memory = Memory;
  bot.m_patience = bot.m_random.Int(MinPatience, MaxPatience);
}

/// Adds the costs for teammates and opponents to the length of the path.
std::optional<float> Bots::Cost(const Bot& bot, size_t zone, Vec3 position) const {
  const std::optional<float> pathLength = m_mesh.GetPathLength(position, MiddleOf(zone));
  if (!pathLength) return std::nullopt;
  const auto isMateOnTheWay = [&](const Bot& other) {
    return &other != &bot && other.m_team == bot.m_team && other.m_zone == zone;
  };
  const auto isOpponent = [&](const auto* pawn) { return pawn->m_team != bot.m_team; };
  return *pathLength + TeamMateGoesThere * float(std::ranges::count_if(m_bots, isMateOnTheWay)) +
         OpponentIsThere * float(std::ranges::count_if(m_zones[zone].m_inside, isOpponent));
}

}  // namespace Zanter::Server
