#pragma once
#include "client/game/abilities/projectiles/IProjectileHost.h"
#include "client/game/abilities/view/BaseProjectileAudioVisualComponent.h"
#include "shared/abilities/data/ProjectilePoolSettings.h"
#include "shared/netcode/replication/INetworkedState.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

enum class ProjectileStatus : int32_t { Active, Deactivated };

class INetworkedProjectile {
public:
  virtual ~INetworkedProjectile() = default;
  virtual ProjectileStatus OnCommandTick(const GameTime& time) = 0;
  virtual Vec3 GetProjectilePosition() const = 0;
};

/// A slot that displays one projectile of the server. The server simulates the flight and the hits. While the
/// projectile's networked state is active, the slot borrows a visual from a pool, moves it, and plays its effects and
/// sounds.
class NetworkedProjectile : public INetworkedProjectile {
public:
  NetworkedProjectile(const NetworkedProjectile&) = delete;

  virtual INetworkedState& GetNetworkedState() = 0;

  /// Returns null if the owner hasn't been resolved yet, or isn't one of this client's pawns.
  PawnProto* Owner() const;
  IndexedPoolHandle<NetworkedTemplatePoolID> TemplateHandle() const { return m_TemplateHandle; }
  /// Returns null and logs an error if the projectile has no visual.
  Ref<Node> GetProjectileTemplateTransform() const;

protected:
  explicit NetworkedProjectile(IProjectileHost& host) : m_host(host) {}

  /// Borrows a visual and activates it. Returns null if the pool has none.
  Node* RequestVisual(NetworkedTemplatePoolID id);
  Node* Visual() const { return m_visual ? &m_visual->GetNode() : nullptr; }
  /// Returns the visual to its pool and forgets the owner.
  void Release();
  PawnProto* FindPawn(uint32_t networkId) const { return m_host.GetPawnProtoFromNetworkID(networkId); }
  /// Looks up the owner by its network id. Returns false if the owner was already known.
  bool ResolveOwner(uint32_t networkId);
  /// Plays the effect and the sound for the event. Does nothing if the visual has none.
  void Play(ProjectileEventType event) const;

private:
  IProjectileHost& m_host;
  std::optional<uint32_t> m_Owner;  // network id, because a pawn may be destroyed before its projectiles
  IndexedPoolHandle<NetworkedTemplatePoolID> m_TemplateHandle;
  Ref<Component> m_visual;  // the visual that m_TemplateHandle refers to
};

/// A projectile slot together with its networked state. T is the derived class, which must have the functions
/// `OnActivated`, `OnUpdated` and `OnDeactivated`.
template <class T, class State, ProjectilePoolID Kind> class NetworkedProjectileOf : public NetworkedProjectile {
public:
  static constexpr ProjectilePoolID PoolID = Kind;

  /// Creates the slot and registers its state with the match.
  static std::unique_ptr<T> Create(IProjectileHost& host, int slot) {
    auto projectile = std::make_unique<T>(host);
    State& state = projectile->m_NetworkedProperties;
    state.m_NetworkId = ProjectileNetworkId(Kind, slot);
    host.RegisterNetworkObject(state);
    state.m_StateActivatedEvent.Add(Bind<&T::OnActivated>(projectile.get()));
    state.m_StateDeactivatedEvent.Add(Bind<&T::OnDeactivated>(projectile.get()));
    if constexpr (requires { state.m_StateReceivedEvent; }) {
      state.m_StateReceivedEvent.Add(Bind<&T::OnUpdated>(projectile.get()));
    } else {
      state.m_StateInterpolatedEvent.Add(Bind<&T::OnUpdated>(projectile.get()));
    }
    return projectile;
  }

  explicit NetworkedProjectileOf(IProjectileHost& host) : NetworkedProjectile(host) {}

  State& GetNetworkedState() override { return m_NetworkedProperties; }
  Vec3 GetProjectilePosition() const override { return m_NetworkedProperties.m_Position; }
  /// Always returns Active, because only the server ends a projectile.
  ProjectileStatus OnCommandTick(const GameTime&) override { return ProjectileStatus::Active; }

private:
  State m_NetworkedProperties;
};

}  // namespace Zanter
