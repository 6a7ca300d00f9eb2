#include "server/Bots.h"

#include "engine/physics/Mover.h"
#include "server/Simulation.h"

#include <algorithm>
#include <limits>

namespace Zanter::Server {
namespace {

constexpr int TicksPerDecision = 12;
constexpr int LeastPatience = 50, MostPatience = 150, Memory = 25;  // decisions
constexpr float NearZone = 2.5f;                                    // metres from its middle
constexpr float Detour = 6;                                         // metres to the side
// What speaks against a zone, in metres of the way to it.
constexpr float TeamMateGoesThere = 10, OpponentIsThere = 30;

/// How much patience it takes to stay: where nobody gets ahead, a lot; to guard a zone, a little.
int Boredom(const Zone& zone, uint8_t team) {
  const ZoneStates state = zone.State().m_CurrentState;
  if (state == ZoneStates::Contested || state == ZoneStates::CaptureConflict) return 10;
  return state == ZoneStates::Captured && zone.Owner() == team ? 1 : 0;
}

/// Nothing stops skaters from being in one place, so a bot gives way to whoever is near. It looks ahead all the same.
/// In a fight it minds other bots only, or players could chase it out of a zone.
void KeepApart(const SpawnInfoMessageData& pawn, const Lineup& lineup, bool isFight, ControlInputClass& command) {
  constexpr float reach = 1.5f;
  Vec3 push;
  for (const auto& other : lineup.Pawns()) {
    const Vec3 way = pawn.m_position - other->m_position;
    const float distance = way.Length();
    if (other.get() == &pawn || distance >= reach || (isFight && !other->m_isReplacementBot)) continue;
    const Vec3 aside = pawn.m_networkId < other->m_networkId ? Vec3::Right : -Vec3::Right;
    push += (distance > 0.05f ? way / distance : aside) * (1 - distance / reach);
  }
  const Vec3 seen = pawn.m_rotation.Inverse() * push;
  const Vec2 stick = command.m_RawInput + Vec2{seen.x, seen.z} * 1.5f;
  command.m_RawInput = stick / Max(1, stick.Length());
}

}  // namespace

Bots::Bots(const CollisionWorld& walls, const Bounds& area, std::span<const Zone> zones, uint64_t seed)
    : m_mesh(walls, area, Capsule()), m_zones(zones), m_seed(seed) {}

void Bots::Play(bool isFight, const Lineup& lineup, Simulation& simulation) {
  ++m_ticks;
  for (const auto& pawn : lineup.Pawns()) {
    const uint32_t id = pawn->m_networkId;
    Bot& bot = m_bots.try_emplace(id, m_mesh, m_seed + id, pawn->m_position).first->second;
    bot.m_team = pawn->m_isReplacementBot ? pawn->m_team : Zone::Nobody;
    if (!pawn->m_isReplacementBot) continue;
    if (isFight && (m_ticks + int(id)) % TicksPerDecision == 0) Decide(bot, pawn->m_position);
    ControlInputClass command = Steer(bot, pawn->m_position, isFight);
    KeepApart(*pawn, lineup, isFight, command);
    simulation.Command(id, command);
  }
}

ControlInputClass Bots::Steer(Bot& bot, Vec3 position, bool isFight) const {
  if (!isFight) return bot.m_pilot.Circle(bot.m_home, position);
  return bot.m_zone != NoZone ? Fight(bot, position) : bot.m_pilot.Roam(position);
}

ControlInputClass Bots::Fight(Bot& bot, Vec3 position) const {
  const Vec3 middle = MiddleOf(bot.m_zone);
  if (Distance(middle, position) < NearZone) return bot.m_pilot.Circle(middle, position);
  if (bot.m_detour && Distance(*bot.m_detour, position) < Detour / 2) bot.m_detour.reset();
  return bot.m_pilot.GoTo(bot.m_detour.value_or(middle), position);
}

void Bots::Decide(Bot& bot, Vec3 position) const {
  LosePatience(bot);
  const size_t before = bot.m_zone;
  float least = std::numeric_limits<float>::infinity();
  for (size_t zone = 0; zone < m_zones.size(); ++zone) {
    const std::optional<float> effort = zone == bot.m_leftZone ? std::nullopt : Effort(bot, zone, position);
    if (!effort || *effort >= least) continue;
    bot.m_zone = zone;
    least = *effort;
  }
  if (bot.m_zone != before) ChooseWay(bot, before, position);
}

/// From one zone to the next it passes on either side, or everybody would take the same, shortest way.
void Bots::ChooseWay(Bot& bot, size_t from, Vec3 position) const {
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
  bot.m_patience = bot.m_random.Int(LeastPatience, MostPatience);
}

/// How much it takes to do something for a zone.
std::optional<float> Bots::Effort(const Bot& bot, size_t zone, Vec3 position) const {
  const std::optional<float> way = m_mesh.GetPathLength(position, MiddleOf(zone));
  if (!way) return std::nullopt;
  const auto isMateOnTheWay = [&](const auto& entry) {
    return &entry.second != &bot && entry.second.m_team == bot.m_team && entry.second.m_zone == zone;
  };
  const auto isOpponent = [&](const auto* pawn) { return pawn->m_team != bot.m_team; };
  return *way + TeamMateGoesThere * float(std::ranges::count_if(m_bots, isMateOnTheWay)) +
         OpponentIsThere * float(std::ranges::count_if(m_zones[zone].m_inside, isOpponent));
}

}  // namespace Zanter::Server
