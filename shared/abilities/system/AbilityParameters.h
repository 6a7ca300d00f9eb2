#pragma once
#include "base/pools/IndexedPoolHandle.h"
#include "shared/abilities/phases/AnimationPhaseData.h"

#include <array>
#include <memory>
#include <span>

namespace Zanter {

class PawnProto;
enum class ProjectilePoolID : int32_t;

/// Optional parameters with which a server starts an ability. They are pooled; the ability returns them to the pool.
class AbilityParameters {
public:
  virtual ~AbilityParameters() = default;
  virtual std::span<int32_t> GetAnimRequestIndices() { return {}; }
  virtual std::span<const AnimationGameplayParameter> GetAnimParameters() const { return {}; }

  static auto Create(int) { return std::make_unique<AbilityParameters>(); }
  static void ResetParameters(AbilityParameters& parameters) { parameters.m_Owner = nullptr; }

  PawnProto* m_Owner = nullptr;
};

/// Identifies the pawn and the projectile that dealt a hit.
class HitReactionAbilityParameters final : public AbilityParameters {
public:
  enum HitDirAnimParameter : size_t { HitDirX, HitDirZ, Count };

  std::span<int32_t> GetAnimRequestIndices() override { return m_AnimationRequestIndices; }
  std::span<const AnimationGameplayParameter> GetAnimParameters() const override { return m_HitDirAnimParameters; }

  static auto Create(int) { return std::make_unique<HitReactionAbilityParameters>(); }
  static void ResetParameters(HitReactionAbilityParameters& parameters) {
    parameters.m_Owner = parameters.m_Instigator = nullptr;
  }

  PawnProto* m_Instigator = nullptr;
  IndexedPoolHandle<ProjectilePoolID> m_InstigatorProjectile;
  std::array<AnimationGameplayParameter, Count> m_HitDirAnimParameters{{{"HitDirX"}, {"HitDirZ"}}};
  std::array<int32_t, 2> m_AnimationRequestIndices{};
};

}  // namespace Zanter
