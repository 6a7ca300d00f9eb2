#pragma once
#include "shared/abilities/data/AbilityTags.h"
#include "shared/abilities/data/CollisionLayer.h"
#include "shared/abilities/phases/AnimationPhaseData.h"
#include "shared/abilities/phases/CameraPhaseData.h"
#include "shared/abilities/phases/CombatPhaseData.h"
#include "shared/abilities/phases/MovementPhaseData.h"
#include "shared/vfx/FeedbackTableIdentifier.h"

#include <limits>

namespace Zanter {

class GameplayEffectData;

struct TagsPhaseData : BasePhaseData {
  AbilityTags m_Tags = AbilityTags::None;
  static void Describe(Schema<TagsPhaseData>& schema);
};

/// Sets the pawn's collision layer, and whether gravity applies to it.
struct PhysicPhaseData : BasePhaseData {
  CollisionLayer m_DesiredCollisionLayer = CollisionLayer::Player;
  bool m_DisableGravity = false;
  static void Describe(Schema<PhysicPhaseData>& schema);
};

/// Effects that are applied to the owner when the phase begins.
struct GameplayEffectPhaseData : BasePhaseData {
  std::vector<Ref<GameplayEffectData>> m_GameplayEffects;
  static void Describe(Schema<GameplayEffectPhaseData>& schema);
};

/// Feedback (visual effects and sounds) that starts when the phase begins.
struct FeedbackPhaseData : BasePhaseData {
  FeedbackTableIdentifier m_FeedbackIdentifier = FeedbackTableIdentifier::None;
  static void Describe(Schema<FeedbackPhaseData>& schema);
};

/// One section of an ability, such as its start-up or its recovery. It lists the phases that apply, by time since the
/// ability entered the container. It is never changed at run time.
struct PhaseDataContainer {
  static constexpr int NoCollisionPhase = std::numeric_limits<int32_t>::max();

  bool m_HasInfiniteDuration = false;
  float m_Duration = 0;  // seconds
  std::vector<TagsPhaseData> m_PhaseTags;
  std::vector<TagsPhaseData> m_CancelPhaseTags;  // the ability ends when its owner has one of these tags
  std::vector<MovementPhaseData> m_MovementPhaseOverride;
  std::vector<CollisionPhaseData> m_CollisionPhaseData;
  std::vector<DefensePhaseData> m_DefensePhaseOverride;
  std::vector<GameplayEffectPhaseData> m_GameplayEffectPhaseData;
  std::vector<CameraPhaseData> m_CameraPhaseOverride;
  std::vector<PhysicPhaseData> m_PhysicsPhaseOverride;
  std::vector<AnimationPhaseData> m_AnimationPhaseData;
  std::vector<FeedbackPhaseData> m_FeedbackPhaseData;

  /// Returns the index of the first phase that is active at `time`, or -1. Sets `phase` to that phase, or leaves it
  /// unchanged: `container.GetPhaseOverride(container.m_MovementPhaseOverride, time, context.m_MovementPhaseData)`.
  template <class T> static int GetPhaseOverride(const std::vector<T>& phases, float time, const T*& phase) {
    for (size_t i = 0; i < phases.size(); ++i) {
      if (!phases[i].IsInTimeRange(time)) continue;
      phase = &phases[i];
      return int(i);
    }
    return -1;
  }
  template <class T> static bool IsPhaseOverriden(const std::vector<T>& phases, float time) {
    const T* phase = nullptr;
    return GetPhaseOverride(phases, time, phase) >= 0;
  }

  bool IsMovementPhaseOverriden(float time) const { return IsPhaseOverriden(m_MovementPhaseOverride, time); }
  bool IsDefensePhaseOverriden(float time) const { return IsPhaseOverriden(m_DefensePhaseOverride, time); }
  bool IsGameplayEffectPhaseOverriden(float time) const { return IsPhaseOverriden(m_GameplayEffectPhaseData, time); }
  bool IsCameraPhaseOverriden(float time) const { return IsPhaseOverriden(m_CameraPhaseOverride, time); }
  bool IsPhysicPhaseOverriden(float time) const { return IsPhaseOverriden(m_PhysicsPhaseOverride, time); }
  bool IsAnimationPhaseOverriden(float time) const { return IsPhaseOverriden(m_AnimationPhaseData, time); }
  bool IsFeedbackPhaseOverriden(float time) const { return IsPhaseOverriden(m_FeedbackPhaseData, time); }
  int GetMovementPhaseOverride(float time, const MovementPhaseData*& phase) const {
    return GetPhaseOverride(m_MovementPhaseOverride, time, phase);
  }
  int GetDefensePhaseOverride(float time, const DefensePhaseData*& phase) const {
    return GetPhaseOverride(m_DefensePhaseOverride, time, phase);
  }
  int GetGameplayEffectPhaseOverride(float time, const GameplayEffectPhaseData*& phase) const {
    return GetPhaseOverride(m_GameplayEffectPhaseData, time, phase);
  }
  int GetCameraPhaseOverride(float time, const CameraPhaseData*& phase) const {
    return GetPhaseOverride(m_CameraPhaseOverride, time, phase);
  }
  int GetPhysicPhaseOverride(float time, const PhysicPhaseData*& phase) const {
    return GetPhaseOverride(m_PhysicsPhaseOverride, time, phase);
  }
  int GetAnimationPhaseOverride(float time, const AnimationPhaseData*& phase) const {
    return GetPhaseOverride(m_AnimationPhaseData, time, phase);
  }
  int GetFeedbackPhaseOverride(float time, const FeedbackPhaseData*& phase) const {
    return GetPhaseOverride(m_FeedbackPhaseData, time, phase);
  }
  bool HasAnimationData() const { return !m_AnimationPhaseData.empty(); }
  bool HasCollisionData() const { return !m_CollisionPhaseData.empty(); }
  bool IsCollisionPhaseOverriden(WeaponAnchors anchor, float time) const {
    return IsCollisionPhaseInTimeRange(anchor, time);
  }

  /// Returns the index of the hand's active collision phase in the list of both hands' phases, or NoCollisionPhase.
  int GetCollisionPhaseIndexInTimeRange(WeaponAnchors anchor, float time) const;
  bool IsCollisionPhaseInTimeRange(WeaponAnchors anchor, float time) const {
    return GetCollisionPhaseIndexInTimeRange(anchor, time) != NoCollisionPhase;
  }
  /// Null if the index is out of range.
  const CollisionPhaseData* GetCollisionPhaseOverrideData(int index) const;
  const FeedbackPhaseData* GetFeedbackPhase(int index) const;

  AbilityTags GetCurrentTags(float time) const { return TagsAt(m_PhaseTags, time); }
  AbilityTags GetCurrentCancelTags(float time) const { return TagsAt(m_CancelPhaseTags, time); }
  /// All tags that any of the phases sets.
  AbilityTags GetAllPhasesTags() const;

  static void Describe(Schema<PhaseDataContainer>& schema);

private:
  static AbilityTags TagsAt(const std::vector<TagsPhaseData>& phases, float time);
};

}  // namespace Zanter
