#pragma once
#include "client/abilities/data/ProjectileStates.h"
#include "engine/event/Event.h"
#include "engine/object/Component.h"

namespace Zanter {

class PawnProto;

/// What is seen and heard of a projectile, or of an ability in the arena.
class BaseProjectileAudioVisualComponent : public Engine::Component {
public:
  /// The owner is none while it isn't known.
  void Play(ProjectileEventType event, PawnProto* owner) { m_Played.Raise(event, owner); }

  Engine::Event<ProjectileEventType, PawnProto*> m_Played;
};

}  // namespace Zanter
