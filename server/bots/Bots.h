#pragma once
#include "server/Zone.h"
#include "server/bots/BotFighter.h"
#include "server/bots/BotPilot.h"
#include "shared/bots/data/ReflectedAIAbilityDataRegistry.h"

#include <deque>

namespace Zanter::Server {

class Pickups;

/// Plays for everybody who isn't there, by commands such as a player gives. Each bot skates to a control zone, and
/// those of a team spread out. Where nothing changes they soon lose their patience and try another zone; so no match
/// gets stuck. On their way they fight whom they meet, and look for health when they are low. Before the fight they
/// warm up where they came in; where there are no zones, they skate all over the arena.
class Bots {
public:
  /// After the pawns have been spawned, in an arena with a navigation mesh. Without `lives` nobody fights.
  Bots(Simulation& simulation, std::span<const Zone> zones, const Pickups& pickups, const Lives* lives, uint64_t seed);

  /// Gives the commands of a tick.
  void Play(bool isFight);

private:
  static constexpr size_t NoZone = size_t(-1);

  struct Bot {
    Bot(Skater& skater, const NavigationMesh& mesh, uint64_t seed)
        : m_skater(skater), m_pilot(mesh, seed), m_random(seed) {}
    Skater& m_skater;
    std::optional<BotFighter> m_fighter;
    BotPilot m_pilot;
    Random m_random;
    uint8_t m_team = Zone::Nobody;     // while it plays
    size_t m_zone = NoZone;            // that it plays for
    size_t m_leftZone = NoZone;        // and that it has had enough of
    std::optional<Vec3> m_detour;      // that it makes on its way there
    int m_patience = 0, m_memory = 0;  // for so many more decisions
  };

  void Play(Bot& bot, bool isFight);
  // Where its stick should point, over the ground
  Vec3 Steer(Bot& bot, Vec3 position, bool isFight) const;
  Vec3 PlayForZone(Bot& bot, Vec3 position) const;
  Vec3 Engage(Bot& bot, Vec3 position) const;
  Vec3 KeepApart(const Bot& bot, bool isFight) const;

  void Decide(Bot& bot, Vec3 position) const;
  void ChooseWay(Bot& bot, size_t from, Vec3 position) const;
  void LosePatience(Bot& bot) const;
  /// None when it can't get there.
  std::optional<float> Effort(const Bot& bot, size_t zone, Vec3 position) const;

  Vec3 MiddleOf(size_t zone) const { return m_zones[zone].Rules().GetNode().Position(); }

  Simulation& m_simulation;
  const NavigationMesh& m_mesh;
  const std::span<const Zone> m_zones;
  const Pickups& m_pickups;
  ReflectedAIAbilityDataRegistry m_registry;
  std::deque<Bot> m_bots;  // one for each skater, as players come and go
};

}  // namespace Zanter::Server
