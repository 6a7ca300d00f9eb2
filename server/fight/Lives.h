#pragma once
#include "server/fight/Contacts.h"
#include "shared/netcode/messages/match/RespawnMessageData.h"

namespace Zanter {
class GameplayEffect;
}

namespace Zanter::Server {

/// Sees who has died, at health 0 or outside the arena, and brings him back after a while.
class Lives {
public:
  /// So long after a hit a death is still its attacker's kill, in seconds.
  static constexpr float KillCreditTime = 10;

  /// After the pawns have been spawned.
  Lives(Contacts& contacts, float respawnDelay);
  ~Lives();

  /// At the end of a tick.
  void Play();

  /// Who is dead, and for how much longer.
  const RespawnMessageData& Waiting() const { return m_waiting; }
  /// Who has harmed that skater last, unless that is longer ago.
  Skater* AttackerOf(const Skater& skater, float withinSeconds) const;

  Event<const Skater& /*killer*/, const Skater& /*victim*/> m_died;  // his own killer when there is none
  Event<const Skater&> m_respawned;

private:
  struct Harm {
    uint32_t m_attacker = 0;
    int32_t m_tick = 0;
  };

  void OnEffectApplied(const GameplayEffect& effect, float change);
  void Kill(Skater& victim);
  void Respawn(Skater& skater);
  const BaseAbilityData* DeathOf(const Skater& skater) const;

  Contacts& m_contacts;
  Simulation& m_simulation;
  const float m_respawnDelay;  // seconds
  RespawnMessageData m_waiting;
  std::vector<Harm> m_lastHarm;  // by skater
};

}  // namespace Zanter::Server
