#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "engine/object/Node.h"
#include "shared/abilities/data/ProjectileStates.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Zanter {

class PawnProto;

/// Lends abilities what they show in the arena, such as an aim marker. Only a client has one.
class IAbilityVisuals {
public:
  using Handle = IndexedPoolHandle<NetworkedTemplatePoolID>;

  /// The visual is switched off. None when the pool has nothing.
  virtual Handle RequestVisual(NetworkedTemplatePoolID pool, Engine::Ref<Engine::Node>& visual) = 0;
  virtual void PlayVisual(Handle visual, ProjectileEventType event, PawnProto& owner) = 0;
  virtual void ReturnVisual(Handle visual) = 0;

protected:
  ~IAbilityVisuals() = default;
};

}  // namespace Zanter
