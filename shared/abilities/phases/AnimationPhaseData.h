#pragma once
#include "engine/data/NameId.h"
#include "shared/abilities/phases/BasePhaseData.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Zanter {

/// Priority of an animation request. Requests of different priorities play at the same time, each on its own layer of
/// the animator.
enum class ControllerPriority : int32_t { Primary, Secondary, Tertiary, Count };

/// A parameter that is set on the animator. The animator's graph defines whether it is a number or a flag.
struct AnimationGameplayParameter {
  std::string m_Parameter;
  float m_Value = 0;
  bool m_IsEnum = false;  // the value is that of an enumerator, where 0 means None

  Engine::NameId ParameterNameHash() const { return {m_Parameter}; }
  bool IsValid() const { return !m_IsEnum || m_Value != 0; }

  static void Describe(Schema<AnimationGameplayParameter>& schema);
};

/// An animation requested by an ability.
struct PlayableAction {
  enum class POVPlayMode : int32_t { First, Third, All };

  int32_t m_Layer = 0;  // layer of the animator
  ControllerPriority m_Priority = ControllerPriority::Primary;
  std::vector<AnimationGameplayParameter> m_Parameters;  // set on the animator while the animation plays
  POVPlayMode m_POVPlayMode = POVPlayMode::All;
  bool m_NoTimeExtension = false;  // the animation ends as soon as no ability requests it
  bool m_RestartAnimation = false;
  bool m_OrientSpineToCameraDirection = false;
  bool m_SpineMovementReduction = false;
  float m_SpineMovementReductionFactor = 0;  // from 0 to 1

  static void Describe(Schema<PlayableAction>& schema);
};

/// The animations that the pawn plays during the phase.
struct AnimationPhaseData : BasePhaseData {
  std::vector<PlayableAction> m_PlayableActions;

  static void Describe(Schema<AnimationPhaseData>& schema);
};

}  // namespace Zanter
