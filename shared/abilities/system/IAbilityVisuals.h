#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "engine/object/Node.h"
#include "shared/abilities/data/ProjectileStates.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

class PawnProto;

/// Lends abilities the objects that they show in the arena, such as an aim marker. Only a client has an implementation.
class IAbilityVisuals {
public:
  using Handle = IndexedPoolHandle<NetworkedTemplatePoolID>;

  /// Returns the visual switched off. Sets `visual` to null if the pool is empty.
  virtual Handle RequestVisual(NetworkedTemplatePoolID pool, Engine::Ref<Engine::Node>& visual) = 0;
  virtual void PlayVisual(Handle visual, ProjectileEventType event, PawnProto& owner) = 0;
  virtual void ReturnVisual(Handle visual) = 0;

protected:
  ~IAbilityVisuals() = default;
};

}  // namespace Zanter
