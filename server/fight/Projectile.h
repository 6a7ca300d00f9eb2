#pragma once
#include "server/fight/Contacts.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/abilities/data/ProjectileLaunchInfo.h"
#include "shared/netcode/replication/INetworkedState.h"

namespace Zanter::Server {

class Projectiles;

/// What is launched, by whom, and where.
struct Launch {
  const BaseProjectileData* m_data = nullptr;
  Skater* m_owner = nullptr;
  ProjectileLaunchInfo m_info;
  const BaseAbilityData* m_ability = nullptr;  // that has launched it, if one did
};

/// One slot for a projectile of some kind, and the rules by which that kind lives.
class Projectile {
public:
  /// So long a state lasts at least, in seconds: clients apply only the newest snapshot of a frame.
  static constexpr float LeastStateTime = 0.1f;

  /// What projectiles live in.
  struct Surroundings {
    Simulation& m_simulation;
    Contacts& m_contacts;
    Projectiles& m_projectiles;
  };

  static std::unique_ptr<Projectile> Make(ProjectilePoolID kind);
  virtual ~Projectile() = default;

  /// What clients hear of it.
  virtual INetworkedState& State() = 0;
  bool IsActive() { return State().m_IsActive; }
  /// The tick at which it began or, when it isn't active, ended.
  int32_t Since() const { return m_since; }

  /// The data is of this slot's kind.
  virtual void Begin(const Launch& launch, ProjectileHandle handle, const Surroundings& around) = 0;
  /// One tick of an active one.
  void Play(const Surroundings& around);
  void End(const Surroundings& around);

protected:
  /// Returns false when its life is over.
  virtual bool Advance(float seconds, const Surroundings& around) = 0;
  virtual void OnEnd(const Surroundings&) {}

  Attack m_attack;
  float m_age = 0;  // seconds
  int32_t m_since = 0;
};

}  // namespace Zanter::Server
