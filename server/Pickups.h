#pragma once
#include "server/Areas.h"

namespace Zanter {
class Pickable;
}

namespace Zanter::Server {

class ArenaPlan;
class Simulation;
class Skater;

/// The things in an arena that skaters take: each starts its ability on who takes it, and is gone for a while. Only the
/// hurt take what heals.
class Pickups {
public:
  explicit Pickups(const ArenaPlan& arena);

  void Play(Simulation& simulation);

  /// The nearest that heals and is there, as the crow flies.
  std::optional<Vec3> FindHealth(Vec3 from) const;

private:
  struct Pickup {
    Pickable& m_thing;  // clients hear of its state
    ColliderId m_area;
    float m_missing = 0;  // seconds since it was taken

    bool& IsThere() const;
    bool Heals() const;
  };

  Areas m_areas;
  std::vector<Pickup> m_pickups;
};

}  // namespace Zanter::Server
