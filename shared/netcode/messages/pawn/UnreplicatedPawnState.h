#pragma once
#include "engine/math/Vec3.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/effects/GameplayEffectRuntimeData.h"

#include <array>
#include <optional>

namespace Zanter {
using namespace Engine;

class AbilityLaunchTable;

/// The state that a pawn's simulation passes from one tick to the next, but that isn't part of snapshots. The client
/// stores it with each predicted tick, and restores it at the beginning of a rollback.
///
/// If you add state to the simulation that isn't replicated, store it here and let the handler use these structs
/// directly. Otherwise a rollback won't restore it.
struct UnreplicatedPawnState {
  struct Movement {
    bool m_IsGrounded = false;
    float m_VerticalSpeed = 0;   // m/s, positive upwards
    Vec3 m_CurrentDisplacement;  // distance covered in this phase, for phases that are defined by a distance
    Vec3 m_MovementVelocity;     // horizontal velocity in m/s
  };
  struct Tags {
    AbilityTags m_AbilityTags = AbilityTags::None;            // valid in this tick
    AbilityTags m_LastFramesAbilityTags = AbilityTags::None;  // collected in this tick, valid in the next one
  };
  /// Gameplay effects that will be applied to this pawn in its next tick.
  struct Effects {
    std::array<GameplayEffectRuntimeData, 20> m_Effects;
    size_t m_Count = 0;
  };

  std::optional<Movement> m_Movement;
  std::optional<Tags> m_Tags;
  Effects m_PendingEffects;
  const AbilityLaunchTable* m_LaunchTable = nullptr;  // table from which abilities were started; null if none could be
};

}  // namespace Zanter
