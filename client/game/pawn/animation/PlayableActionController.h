#pragma once
#include "engine/animation/AnimationState.h"
#include "engine/object/Object.h"
#include "shared/abilities/phases/AnimationPhaseData.h"

#include <optional>

namespace Engine {
class Animator;
}

namespace Zanter {
using namespace Engine;

/// The animation that an ability requests from one controller. Actions belong to assets, which outlive every pawn.
struct PlayableActionData {
  const PlayableAction* m_PlayableAction = nullptr;
  // Changes whenever the ability enters one of its sections (`PhaseDataContainer`), so that a repeated section starts
  // its animation again.
  uint8_t m_LoopTag = 0;
  int32_t m_StartTick = 0;  // of the ability, so that a second hit starts the animation again, too

  bool IsValid() const { return m_PlayableAction != nullptr; }
  void Reset() { *this = {}; }
  bool operator==(const PlayableActionData&) const = default;
};

/// Plays one animation at a time by setting parameters of an animator. The animation graph decides which state they
/// lead to. So the controller reads that state a moment later, and can only then detect its end.
class PlayableActionController {
public:
  explicit PlayableActionController(ControllerPriority priority) : m_Priority(priority) {}

  void Initialize(const PlayableActionData& request) { m_Request = request; }
  void Start(Animator& animator);
  void Stop();
  void Update(float deltaTime);
  void OnStateEnd() { Stop(); }

  bool IsPlayingAction(const PlayableActionData& request) const { return m_Request == request; }
  // AnimationHasEnded and IsLooping return false until the state of the animation is known.
  bool AnimationHasEnded() const;
  bool IsLooping() const { return m_CapturedState && m_StateInfo.m_loops; }

  ControllerPriority Priority() const { return m_Priority; }
  /// The current or last animation. Null before the first request.
  const Zanter::PlayableAction* PlayableAction() const { return m_Request.m_PlayableAction; }
  uint8_t PlayableActionLoopTag() const { return m_Request.m_LoopTag; }
  bool IsActive() const { return m_IsActive; }
  /// True while a stopped action still turns the spine to the camera's direction, which it does until the animator has
  /// left its state.
  bool IsStopping() const { return m_IsStopping; }
  const AnimationState& StateInfo() const { return m_StateInfo; }

private:
  static constexpr float CaptureDelay = 0.2f;  // seconds; longer than any transition into an action

  void SetParameter(const AnimationGameplayParameter& parameter, float value) const;
  void ResetParameters() const;

  ControllerPriority m_Priority;
  PlayableActionData m_Request;
  Ref<Animator> m_Animator;
  std::optional<NameId> m_CapturedState;
  float m_CaptureTimer = CaptureDelay;
  bool m_IsActive = false, m_IsStopping = false;
  AnimationState m_StateInfo;
};

}  // namespace Zanter
