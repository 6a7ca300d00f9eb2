#include "server/Bots.h"

#include "server/Simulation.h"

#include <algorithm>
#include <limits>

namespace Zanter::Server {
namespace {

constexpr int TicksPerDecision = 12;
constexpr int LeastPatience = 50, MostPatience = 150, Memory = 25;  // decisions
constexpr float NearZone = 2.5f;                                    // metres from its middle
// What speaks against a zone, in metres of the way to it.
constexpr float TeamMateGoesThere = 10, OpponentIsThere = 30;

/// How much patience it takes to stay: where nobody gets ahead, a lot; to guard a zone, a little.
int Boredom(const Zone& zone, uint8_t team) {
  const ZoneStates state = zone.State().m_CurrentState;
  if (state == ZoneStates::Contested || state == ZoneStates::CaptureConflict) return 10;
  return state == ZoneStates::Captured && zone.Owner() == team ? 1 : 0;
}

}  // namespace

Bots::Bots(const CollisionWorld& walls, const Bounds& area, std::span<const Zone> zones, uint64_t seed)
    : m_map(walls, area), m_zones(zones), m_ways(zones.size()), m_seed(seed) {
  for (size_t i = 0; i < zones.size(); ++i) {
    const int square = m_map.SquareAt(zones[i].Rules().GetNode().Position());
    if (square != WalkMap::Nowhere) m_map.FindWays(square, m_ways[i]);
  }
}

void Bots::Play(bool isFight, const Lineup& lineup, Simulation& simulation) {
  ++m_ticks;
  for (const auto& pawn : lineup.Pawns()) {
    const uint32_t id = pawn->m_networkId;
    Bot& bot = m_bots.try_emplace(id, m_seed + id).first->second;
    bot.m_team = pawn->m_isReplacementBot ? pawn->m_team : Zone::Nobody;
    if (!pawn->m_isReplacementBot) continue;
    if (isFight && (m_ticks + int(id)) % TicksPerDecision == 0) Decide(bot, pawn->m_position);
    const bool fights = isFight && bot.m_zone != NoZone;
    simulation.Command(id, fights ? Fight(bot, pawn->m_position) : bot.m_pilot.Roam(pawn->m_position, m_map));
  }
}

ControlInputClass Bots::Fight(const Bot& bot, Vec3 position) const {
  const Vec3 middle = m_zones[bot.m_zone].Rules().GetNode().Position();
  if (Distance(middle, position) < NearZone) return bot.m_pilot.Circle(middle, position);
  return BotPilot::Follow(m_ways[bot.m_zone], position, m_map);
}

void Bots::Decide(Bot& bot, Vec3 position) const {
  const int square = m_map.SquareAt(position);
  if (square == WalkMap::Nowhere) return;
  LosePatience(bot);
  float least = std::numeric_limits<float>::infinity();
  for (size_t zone = 0; zone < m_zones.size(); ++zone) {
    const bool isInReach = !m_ways[zone].empty() && m_ways[zone][size_t(square)] != WalkMap::NoWay;
    if (!isInReach || zone == bot.m_leftZone) continue;
    const float effort = Effort(bot, zone, square);
    if (effort < least) bot.m_zone = zone;
    least = std::min(least, effort);
  }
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
float Bots::Effort(const Bot& bot, size_t zone, int square) const {
  const auto isMateOnTheWay = [&](const auto& entry) {
    return &entry.second != &bot && entry.second.m_team == bot.m_team && entry.second.m_zone == zone;
  };
  const auto isOpponent = [&](const auto* pawn) { return pawn->m_team != bot.m_team; };
  return float(m_ways[zone][size_t(square)]) +
         TeamMateGoesThere * float(std::ranges::count_if(m_bots, isMateOnTheWay)) +
         OpponentIsThere * float(std::ranges::count_if(m_zones[zone].m_inside, isOpponent));
}

}  // namespace Zanter::Server
