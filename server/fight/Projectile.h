#pragma once
#include "server/fight/Contacts.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/abilities/data/ProjectileLaunchInfo.h"
#include "shared/netcode/replication/INetworkedState.h"

namespace Zanter::Server {

class Projectiles;

/// A projectile to be launched, its owner and its position.
struct Launch {
  const BaseProjectileData* m_data = nullptr;
  Skater* m_owner = nullptr;
  ProjectileLaunchInfo m_info;
  const BaseAbilityData* m_ability = nullptr;  // the ability that launched it, or null
};

/// A slot for one kind of projectile. Derived classes implement the behaviour of each kind.
class Projectile {
public:
  /// Minimum duration of each state in seconds, because clients apply only the newest snapshot in each frame.
  static constexpr float MinStateTime = 0.1f;

  /// The objects that projectiles act on.
  struct Context {
    Simulation& m_simulation;
    Contacts& m_contacts;
    Projectiles& m_projectiles;
  };

  static std::unique_ptr<Projectile> Make(ProjectilePoolID kind);
  virtual ~Projectile() = default;

  /// The state that is sent to clients.
  virtual INetworkedState& State() = 0;
  bool IsActive() { return State().m_IsActive; }
  /// The tick at which the projectile was launched, or at which it ended if it isn't active.
  int32_t Since() const { return m_since; }

  /// Launches a projectile. The launch's data must be of this slot's kind.
  virtual void Begin(const Launch& launch, ProjectileHandle handle, const Context& context) = 0;
  /// Simulates one tick of an active projectile.
  void Tick(const Context& context);
  void End(const Context& context);

protected:
  /// Simulates one tick of this kind of projectile. Returns false when the projectile ends.
  virtual bool Advance(float seconds, const Context& context) = 0;
  virtual void OnEnd(const Context&) {}

  Attack m_attack;
  float m_age = 0;  // seconds
  int32_t m_since = 0;
};

}  // namespace Zanter::Server
