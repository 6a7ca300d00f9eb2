#pragma once
#include "server/fight/Projectile.h"
#include "shared/abilities/data/ProjectilePoolSettings.h"

namespace Zanter::Server {

/// The projectile slots of a match. They exist at every level of rules, as clients expect their states in each
/// snapshot.
///
/// A client tells two projectiles of one slot apart only by having seen it inactive between them. So a launch takes the
/// slot that has rested longest, and when that was the last free one, the oldest projectile of the kind ends.
class Projectiles {
public:
  static constexpr float Gravity = 9.81f;

  /// Once, before anything is launched.
  void Prepare(const RuntimeProjectilePoolSettings& sizes);
  void AddStatesTo(std::vector<INetworkedState*>& states) const;
  size_t ActiveCount() const;

  /// It begins, and makes its first step, in the next `Play`.
  void LaunchNext(const Launch& launch) { m_launches.push_back(launch); }
  void Play(Contacts& contacts);

  // For projectiles
  /// Whom all areas with that data have touched so far.
  SkaterSet& TouchedInThisTickBy(const BaseProjectileData& data);
  /// Ends a reaction that a projectile has kept going.
  void StopLater(Skater& skater, const BaseAbilityData& reaction, float seconds) {
    m_stops.push_back({&skater, &reaction, seconds});
  }

private:
  struct Stop {
    Skater* m_skater;
    const BaseAbilityData* m_reaction;
    float m_seconds;  // from now
  };

  void Begin(const Launch& launch, const Projectile::Surroundings& around);
  void PlayStops(float seconds);

  std::array<std::vector<std::unique_ptr<Projectile>>, ProjectilePoolCount> m_slots;  // by kind
  std::vector<Launch> m_launches;
  std::vector<std::pair<const BaseProjectileData*, SkaterSet>> m_touched;
  std::vector<Stop> m_stops;
};

}  // namespace Zanter::Server
