#pragma once
#include "engine/math/Vec3.h"
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/effects/GameplayEffectRuntimeData.h"

#include <array>
#include <optional>

namespace Zanter {
using namespace Engine;

class AbilityLaunchTable;

/// What one tick of a pawn hands to the next and no snapshot tells. The client keeps it with each predicted tick, and a
/// rollback to that tick begins with it.
///
/// So a new field of the simulation belongs here, unless it travels: its handler works on one of these structs.
/// Anywhere else, a rollback would leave it as it is.
struct UnsentPawnState {
  struct Movement {
    bool m_IsGrounded = false;
    float m_VerticalSpeed = 0;   // upwards
    Vec3 m_CurrentDisplacement;  // how far this phase has come, when it is defined by its distance
    Vec3 m_MovementVelocity;     // over the ground
  };
  struct Tags {
    AbilityTags m_AbilityTags = AbilityTags::None;            // current in this tick
    AbilityTags m_LastFramesAbilityTags = AbilityTags::None;  // gathered in this tick, and current in the next
  };
  /// Gameplay effects that come over the pawn in its next tick. They are its own.
  struct Effects {
    std::array<GameplayEffectRuntimeData, 20> m_Effects;
    size_t m_Count = 0;
  };

  std::optional<Movement> m_Movement;
  std::optional<Tags> m_Tags;
  Effects m_WaitingEffects;
  const AbilityLaunchTable* m_LaunchTable = nullptr;  // by which the command started abilities; null if it couldn't
};

}  // namespace Zanter
