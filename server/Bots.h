#pragma once
#include "engine/object/Node.h"
#include "server/BotPilot.h"
#include "server/Lineup.h"
#include "server/Zone.h"

#include <map>

namespace Zanter::Server {

class Simulation;

/// Plays for everybody who isn't there. In a fight each bot skates to a control zone, and those of a team spread out.
/// Where nothing changes they soon lose their patience and try another zone; so no match gets stuck. Before the fight
/// they warm up where they came in; where there are no zones, they skate all over the arena.
class Bots {
public:
  /// Before anybody stands among the walls.
  Bots(const CollisionWorld& walls, const Bounds& area, std::span<const Zone> zones, uint64_t seed);

  /// Gives the commands of a tick.
  void Play(bool isFight, const Lineup& lineup, Simulation& simulation);

private:
  static constexpr size_t NoZone = size_t(-1);

  struct Bot {
    Bot(const NavigationMesh& mesh, uint64_t seed, Vec3 home) : m_pilot(mesh, seed), m_random(seed), m_home(home) {}
    BotPilot m_pilot;
    Random m_random;
    Vec3 m_home;                       // where it came in
    uint8_t m_team = Zone::Nobody;     // while it plays
    size_t m_zone = NoZone;            // that it plays for
    size_t m_leftZone = NoZone;        // and that it has had enough of
    std::optional<Vec3> m_detour;      // that it makes on its way there
    int m_patience = 0, m_memory = 0;  // for so many more decisions
  };

  ControlInputClass Steer(Bot& bot, Vec3 position, bool isFight) const;
  ControlInputClass Fight(Bot& bot, Vec3 position) const;
  void Decide(Bot& bot, Vec3 position) const;
  void ChooseWay(Bot& bot, size_t from, Vec3 position) const;
  void LosePatience(Bot& bot) const;
  /// None when it can't get there.
  std::optional<float> Effort(const Bot& bot, size_t zone, Vec3 position) const;

  Vec3 MiddleOf(size_t zone) const { return m_zones[zone].Rules().GetNode().Position(); }

  const NavigationMesh m_mesh;
  const std::span<const Zone> m_zones;
  const uint64_t m_seed;
  std::map<uint32_t, Bot> m_bots;  // by network id
  int m_ticks = 0;
};

}  // namespace Zanter::Server
