/*
 * Holds what the projectile slots share: borrowing a visual, finding the owner, playing events and
 * giving the visual back. RequestVisual overwrites the handle and the visual, so Release must come
 * before the next request, or the earlier visual can't be returned.
 */
#include "client/game/abilities/projectiles/NetworkedProjectile.h"

#include "base/logging/Logs.h"
#include "client/game/abilities/projectiles/NetworkedTemplatePoolManager.h"

namespace Zanter {

PawnProto* NetworkedProjectile::Owner() const { return m_Owner ? m_host.GetPawnProtoFromNetworkID(*m_Owner) : nullptr; }

bool NetworkedProjectile::ResolveOwner(uint32_t networkId) {
  if (m_Owner) return false;
  // An unknown pawn leaves the owner unset, so a later update looks it up again.
  if (FindPawn(networkId)) m_Owner = networkId;
  return true;
}

Ref<Node> NetworkedProjectile::GetProjectileTemplateTransform() const {
  if (!Visual()) {
    Logs::LogError(Logs::Cat::GAMEPLAY, "The networked visual of the pool {0} no longer exists.",
                   m_TemplateHandle.PoolID());
  }
  return Visual();
}

Node* NetworkedProjectile::RequestVisual(NetworkedTemplatePoolID id) {
  m_TemplateHandle = m_host.NetworkedTemplatePoolManager().RequestNetworkedTemplate(id, m_visual);
  if (m_visual) Visual()->SetActive(true);
  return Visual();
}

void NetworkedProjectile::Release() {
  if (m_TemplateHandle.IsValid()) m_host.NetworkedTemplatePoolManager().ReturnToPool(m_TemplateHandle);
  m_TemplateHandle.Reset();
  m_visual = nullptr;
  m_Owner.reset();
}

void NetworkedProjectile::Play(ProjectileEventType event) const {
  const auto shown = Visual() ? Visual()->Find<BaseProjectileAudioVisualComponent>() : nullptr;
  // The owner is looked up anew for each event and may be null.
  if (shown) shown->Play(event, Owner());
}

}  // namespace Zanter
