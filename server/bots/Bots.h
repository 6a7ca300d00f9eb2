#pragma once
#include "engine/object/Node.h"
#include "server/Zone.h"
#include "server/bots/BotFighter.h"
#include "server/bots/BotPilot.h"
#include "shared/bots/data/ReflectedAIAbilityDataRegistry.h"

#include <deque>

namespace Zanter::Server {

class Pickups;

/// Controls the pawns without players, except the arena's NPCs, with the same commands that players send. Each bot
/// skates to a control zone, and the bots of a team spread out. If nothing changes there, a bot soon loses its patience
/// and tries another zone, so no match gets stuck. On the way, bots fight opponents, and look for health when theirs is
/// low. Before the fight they warm up where they were spawned. In an arena without zones, they skate everywhere.
class Bots {
public:
  /// Call this after the pawns have been spawned, in an arena with a navigation mesh. If `deaths` is null, bots don't
  /// fight.
  Bots(Simulation& simulation, std::span<const Zone> zones, const Pickups& pickups, const Deaths* deaths,
       uint64_t seed);

  /// Gives the bots their commands for one tick.
  void Tick(bool isFight);

private:
  static constexpr size_t NoZone = size_t(-1);

  struct Bot {
    Bot(Skater& skater, const NavigationMesh& mesh, uint64_t seed)
        : m_skater(skater), m_pilot(mesh, seed), m_random(seed) {}
    Skater& m_skater;
    std::optional<BotFighter> m_fighter;
    BotPilot m_pilot;
    Random m_random;
    uint8_t m_team = Zone::Nobody;  // Nobody while it doesn't play
    size_t m_zone = NoZone;         // the zone that it plays for
    size_t m_leftZone = NoZone;     // the last zone that it lost its patience with
    std::optional<Vec3> m_detour;   // a point through which it goes to its zone
    // Number of decisions until it leaves its zone, and until it may return to m_leftZone.
    int m_patience = 0, m_memory = 0;
  };

  void Tick(Bot& bot, bool isFight);
  // These return directions like those of BotPilot.
  Vec3 Steer(Bot& bot, Vec3 position, bool isFight) const;
  Vec3 PlayForZone(Bot& bot, Vec3 position) const;
  Vec3 Engage(Bot& bot, Vec3 position) const;
  Vec3 KeepApart(const Bot& bot, bool isFight) const;

  void Decide(Bot& bot, Vec3 position) const;
  void ChooseRoute(Bot& bot, size_t from, Vec3 position) const;
  void LosePatience(Bot& bot) const;
  /// Returns the cost of playing for a zone in metres, or nullopt if the bot can't get there.
  std::optional<float> Cost(const Bot& bot, size_t zone, Vec3 position) const;

  Vec3 MiddleOf(size_t zone) const { return m_zones[zone].Rules().GetNode().Position(); }

  Simulation& m_simulation;
  const NavigationMesh& m_mesh;
  const std::span<const Zone> m_zones;
  const Pickups& m_pickups;
  ReflectedAIAbilityDataRegistry m_registry;
  std::deque<Bot> m_bots;  // one for each skater, because players come and go
};

}  // namespace Zanter::Server
