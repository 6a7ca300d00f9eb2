#pragma once
#include "server/fight/Contacts.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

namespace Zanter {
class GameplayEffect;
}

namespace Zanter::Server {

/// Detects deaths, by health 0 or by leaving the arena, and respawns the skaters after a while.
class Deaths {
public:
  /// Time in seconds after a hit during which a death counts as a kill of the attacker.
  static constexpr float KillCreditTime = 10;

  /// The pawns must have been spawned already.
  Deaths(Contacts& contacts, float respawnDelay);
  ~Deaths();

  /// Detects deaths and respawns skaters. Call this at the end of each tick.
  void Tick();

  /// The dead skaters and the time until each respawns.
  const RespawnMessageData& Waiting() const { return m_waiting; }
  /// Returns the last skater who harmed this one, or null if nobody did within this time.
  Skater* AttackerOf(const Skater& skater, float withinSeconds) const;

  // If there is no killer, the victim is passed as the killer.
  Event<const Skater& /*killer*/, const Skater& /*victim*/> m_died;
  Event<const Skater&> m_respawned;

private:
  struct Harm {
    uint32_t m_attacker = 0;
    int32_t m_tick = 0;
  };

  void OnEffectApplied(const GameplayEffect& effect, float change);
  void Kill(Skater& victim);
  void Respawn(Skater& skater);
  void Revive(Skater& skater);
  const BaseAbilityData* DeathOf(const Skater& skater) const;

  Contacts& m_contacts;
  Simulation& m_simulation;
  const float m_respawnDelay;  // seconds
  RespawnMessageData m_waiting;
  std::vector<Harm> m_lastHarm;  // one for each skater
};

}  // namespace Zanter::Server
