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

/// What an ability asks one controller to play. Actions belong to assets, which outlive every pawn.
struct PlayableActionData {
  const PlayableAction* m_PlayableAction = nullptr;
  uint8_t m_LoopTag = 0;  // counts the starts of the ability's container: a loop asks anew in each round

  bool IsValid() const { return m_PlayableAction != nullptr; }
  void Reset() { *this = {}; }
  bool operator==(const PlayableActionData&) const = default;
};

/// Plays one action at a time, by setting its parameters in an animator. The graph decides what they lead to, so the
/// controller looks a moment later which state that is, and from then on can tell when it is over.
class PlayableActionController {
public:
  explicit PlayableActionController(ControllerPriority priority) : m_Priority(priority) {}

  void Initialize(const PlayableActionData& request) { m_Request = request; }
  void Start(Animator& animator);
  void Stop();
  void Update(float deltaTime);
  void OnStateEnd() { Stop(); }

  bool IsPlayingAction(const PlayableActionData& request) const { return m_Request == request; }
  // Both are false until the state is known.
  bool AnimationHasEnded() const;
  bool IsLooping() const { return m_CapturedState && m_StateInfo.m_loops; }

  ControllerPriority Priority() const { return m_Priority; }
  /// None before the first request.
  const Zanter::PlayableAction* PlayableAction() const { return m_Request.m_PlayableAction; }
  uint8_t PlayableActionLoopTag() const { return m_Request.m_LoopTag; }
  bool IsActive() const { return m_IsActive; }
  /// An action that turns the spine goes on doing so until the animator has left its state.
  bool IsStopping() const { return m_IsStopping; }
  const AnimationState& StateInfo() const { return m_StateInfo; }

private:
  static constexpr float CaptureDelay = 0.2f;  // seconds; longer than any fade into an action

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
