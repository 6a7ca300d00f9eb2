#pragma once
#include "server/fight/Attacks.h"
#include "server/fight/Deaths.h"

namespace Zanter::Server {

/// What SimulationLevel::Match simulates in addition to movement: abilities with authority, hits, projectiles and
/// deaths.
struct Fight {
  /// The pawns must have been spawned already.
  Fight(Simulation& simulation, Projectiles& projectiles, float respawnDelay)
      : m_projectiles(projectiles),
        m_contacts(simulation),
        m_attacks(m_contacts, projectiles),
        m_deaths(m_contacts, respawnDelay) {
    simulation.EnableAbilities(m_attacks);
  }

  /// Call this after the pawns have been simulated. Outside the fight, attacks hit nobody.
  void Tick(bool isFight) {
    m_contacts.BeginTick(isFight);
    m_attacks.Tick();
    m_projectiles.Tick(m_contacts);
    m_deaths.Tick();
  }

  Projectiles& m_projectiles;
  Contacts m_contacts;
  Attacks m_attacks;
  Deaths m_deaths;
};

}  // namespace Zanter::Server
