#pragma once
#include "server/Areas.h"

namespace Zanter {
class Pickable;
}

namespace Zanter::Server {

class ArenaPlan;
class Lineup;

/// The things in an arena that skaters take. Nobody gets hurt yet, so a health pickup is only gone for a while.
class Pickups {
public:
  Pickups(const ArenaPlan& arena, const Lineup& lineup);

  void Play(float seconds);

private:
  struct Pickup {
    Pickable& m_thing;  // clients hear of its state
    ColliderId m_area;
    float m_missing = 0;  // seconds since it was taken
  };
  const Lineup& m_lineup;
  Areas m_areas;
  std::vector<Pickup> m_pickups;
};

}  // namespace Zanter::Server
