#pragma once
#include "server/TriggerVolumes.h"

namespace Zanter {
class Pickable;
}

namespace Zanter::Server {

class ArenaPlan;
class Simulation;
class Skater;

/// The pickups of an arena. A pickup starts its ability on the skater who touches it, and disappears for a while.
/// Skaters with full health don't take health pickups.
class Pickups {
public:
  explicit Pickups(const ArenaPlan& arena);

  void Tick(Simulation& simulation);

  /// Returns the position of the available health pickup that is nearest in a straight line, or nullopt.
  std::optional<Vec3> FindHealth(Vec3 from) const;

private:
  struct Pickup {
    Pickable& m_pickable;  // its state is sent to clients
    ColliderId m_volume;
    float m_sinceTaken = 0;  // seconds since it was taken

    bool IsAvailable() const;
    void SetAvailable(bool isAvailable) const;
    bool Heals() const;
  };

  TriggerVolumes m_volumes;
  std::vector<Pickup> m_pickups;
};

}  // namespace Zanter::Server
