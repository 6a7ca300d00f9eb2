#pragma once
#include "server/fight/Projectile.h"
#include "shared/abilities/data/ProjectilePoolSettings.h"

namespace Zanter::Server {

/// The projectile slots of a match. They exist even if no attacks are simulated (see SimulationLevel), because clients
/// expect their states in each snapshot.
///
/// A client can only distinguish two projectiles in one slot if it sees the slot inactive between them. So a launch
/// takes the slot that has been free for the longest time. If no slot of this kind is free afterwards, the oldest
/// projectile ends.
class Projectiles {
public:
  static constexpr float Gravity = 9.81f;

  /// Creates the slots. Call it once, before the first launch.
  void Prepare(const RuntimeProjectilePoolSettings& sizes);
  void AddStatesTo(std::vector<INetworkedState*>& states) const;
  size_t ActiveCount() const;

  /// Launches a projectile in the next `Tick`, which also simulates its first step.
  void LaunchNext(const Launch& launch) { m_launches.push_back(launch); }
  void Tick(Contacts& contacts);

  // Called by projectiles
  /// Returns the skaters that areas with this data have hit so far in this tick. The caller adds those that it hits.
  SkaterSet& SkatersHitThisTickBy(const BaseProjectileData& data);
  /// A hit reaction that a projectile has kept active, and the time until it ends.
  struct Stop {
    Skater* m_skater;
    const BaseAbilityData* m_reaction;
    int32_t m_startTick;  // of the reaction, because another projectile may have caused the same one since
    float m_seconds;
  };
  void StopLater(const Stop& stop) { m_stops.push_back(stop); }

private:
  void Begin(const Launch& launch, const Projectile::Context& context);
  void PlayStops(float seconds);

  // One list for each kind of projectile.
  std::array<std::vector<std::unique_ptr<Projectile>>, ProjectilePoolCount> m_slots;
  std::vector<Launch> m_launches;
  std::vector<std::pair<const BaseProjectileData*, SkaterSet>> m_hitSkaters;
  std::vector<Stop> m_stops;
};

}  // namespace Zanter::Server
