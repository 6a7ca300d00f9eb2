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

/// One slot for a projectile, which mirrors a slot of the server. Flight and hits are the server's: while its state is
/// active, the slot borrows a visual, places it and plays its events.
class NetworkedProjectile : public INetworkedProjectile {
public:
  NetworkedProjectile(const NetworkedProjectile&) = delete;

  virtual INetworkedState& GetNetworkedState() = 0;

  /// None as long as it hasn't been looked up, or isn't among this client's pawns.
  PawnProto* Owner() const;
  IndexedPoolHandle<NetworkedTemplatePoolID> TemplateHandle() const { return m_TemplateHandle; }
  /// None, and an error, without a visual.
  Ref<Node> GetProjectileTemplateTransform() const;

protected:
  explicit NetworkedProjectile(IProjectileHost& host) : m_host(host) {}

  /// Switches it on. None when its pool has none.
  Node* RequestVisual(NetworkedTemplatePoolID id);
  Node* Visual() const { return m_visual ? &m_visual->GetNode() : nullptr; }
  /// Gives the visual back and forgets the owner.
  void Release();
  PawnProto* FindPawn(uint32_t networkId) const { return m_host.GetPawnProtoFromNetworkID(networkId); }
  /// False when it was known before.
  bool ResolveOwner(uint32_t networkId);
  /// Nothing happens for a visual that only is a model.
  void Play(ProjectileEventType event) const;

private:
  IProjectileHost& m_host;
  std::optional<uint32_t> m_Owner;  // by its network id: a pawn may leave before its projectiles
  IndexedPoolHandle<NetworkedTemplatePoolID> m_TemplateHandle;
  Ref<Component> m_visual;  // what that handle stands for
};

/// A slot with its networked state. T is the kind of projectile, with `OnActivated`, `OnUpdated` and `OnDeactivated`.
template <class T, class State, ProjectilePoolID Kind> class NetworkedProjectileOf : public NetworkedProjectile {
public:
  static constexpr ProjectilePoolID PoolID = Kind;

  /// Registers its state with the match.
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
  /// Only the server ends a projectile.
  ProjectileStatus OnCommandTick(const GameTime&) override { return ProjectileStatus::Active; }

private:
  State m_NetworkedProperties;
};

}  // namespace Zanter
