#include "client/game/pawn/animation/AnimationRequestHandler.h"

#include "base/logging/Logs.h"
#include "engine/animation/Animator.h"
#include "engine/type/Enum.h"
#include "shared/abilities/system/BaseAbility.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/AnimationSettings.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {
namespace {

constexpr NameId ForwardSpeed = "ForwardSpeed", NormXVelocity = "NormXVelocity", NormZVelocity = "NormZVelocity";
constexpr NameId HitDirX = "HitDirX", HitDirZ = "HitDirZ";

}  // namespace

AnimationRequestHandler* AnimationRequestHandler::Of(const PawnProto& pawn) {
  return static_cast<AnimationRequestHandler*>(pawn.GetHandler(HandlerID::Animation));
}

void AnimationRequestHandler::OnInitialize(PawnProto& owner) {
  if (const auto& configs = owner.World().Tables().m_GlobalConfigs) m_AnimationSetting = configs->m_AnimationSettings;
}

void AnimationRequestHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  const Vec3 velocity = state.m_NormalizedVelocity;
  if (velocity.IsFinite()) m_CurrentSpeed = Vec3{velocity.x, 0, velocity.z}.Length();
}

void AnimationRequestHandler::OnAnimatorChanged() {
  for (PlayableActionController& controller : m_PlayableActionControllers) {
    if (controller.IsActive()) controller.Stop();
  }
}

void AnimationRequestHandler::OnUpdate(float deltaTime, PawnContext& context) {
  Animator* animator = m_PawnProto->ProtoBB().CurrentVisual().m_AnimController.Get();
  if (!animator) return;
  if (m_AnimationSetting) UpdateMovementBlend(*animator, deltaTime);
  UpdateHitDirection(*animator, context);
  CollectRequests();
  SynchronizeControllers(*animator, deltaTime);
}

void AnimationRequestHandler::UpdateMovementBlend(Animator& animator, float deltaTime) {
  m_CurrentNormalizedVelocity =
      SmoothDamp(m_CurrentNormalizedVelocity, m_PawnProto->MovementSystemHandler().GetNormalizedVelocity(),
                 m_AnimationBlendVelocity, m_AnimationSetting->m_AnimationBlendTimeToReachTarget, deltaTime,
                 m_AnimationSetting->m_AnimationBlendMaxSpeed);
  animator.Set(ForwardSpeed, m_CurrentSpeed);
  animator.Set(NormXVelocity, m_CurrentNormalizedVelocity.x);
  animator.Set(NormZVelocity, m_CurrentNormalizedVelocity.z);
}

/// Passes the direction of the last hit to the animator, relative to the skater's own axes.
void AnimationRequestHandler::UpdateHitDirection(Animator& animator, const PawnContext& context) const {
  const Vec3 push = m_PawnProto->GetNode().Rotation().Inverse() * context.m_HitDirection;
  const Vec3 level = push.IsFinite() ? Vec3{push.x, 0, push.z}.Normalized() : Vec3();
  animator.Set(HitDirX, level.x);
  animator.Set(HitDirZ, level.z);
}

// Requests

void AnimationRequestHandler::CollectRequests() {
  for (PlayableActionData& request : m_AbilityPlayableActions) request.Reset();
  // An ability may have actions for the other body only. The next one is then shown.
  const auto hasActions = [this](const BaseAbility& ability) { return Request(ability); };
  const PawnSettings& settings = m_PawnProto->Settings();
  if (!m_PawnProto->AbilitySystem().AnimatingAbility(hasActions)) {
    Request(settings.m_DefaultaAnimationPhaseData, {}, settings.Path());
  }
}

bool AnimationRequestHandler::Request(const BaseAbility& ability) {
  const BaseAbilityStateMessageData& state = ability.AbilityState();
  const int32_t container = state.m_CurrentPhaseContainerIndex, phase = state.m_CurrentAnimationPhaseIndex;
  if (!ability.AbilityData() || container == -1 || phase == -1) return false;
  const std::string& name = ability.AbilityData()->Path();
  const std::vector<AnimationPhaseData>& phases = ability.GetCurrentPhaseDataContainer().m_AnimationPhaseData;
  if (size_t(phase) < phases.size()) {
    return Request(phases[size_t(phase)], {nullptr, state.m_CurrentPhaseContainerLoopTag, state.m_StartTick}, name);
  }
  Logs::LogError(Logs::Cat::GAMEPLAY, "{3} while playing {0} at container index {1} and animation phase index {2}",
                 name, container, phase,
                 phases.empty() ? "Invalid ability animation state data" : "Invalid current animation phase index");
  return false;
}

bool AnimationRequestHandler::Request(const AnimationPhaseData& phase, PlayableActionData request,
                                      std::string_view owner) {
  using enum PlayableAction::POVPlayMode;
  const auto view = m_PawnProto->ProtoBB().CurrentPOV() == POV::FirstPerson ? First : Third;
  bool isTaken = false;
  for (const PlayableAction& action : phase.m_PlayableActions) {
    const bool isSeen = action.m_POVPlayMode == All || action.m_POVPlayMode == view;
    if (!isSeen || size_t(action.m_Priority) >= PriorityCount) continue;
    PlayableActionData& slot = m_AbilityPlayableActions[size_t(action.m_Priority)];
    if (slot.IsValid()) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "Ability {0} has multiple actions with same priority {1}", owner,
                     NameOf(action.m_Priority));
    }
    request.m_PlayableAction = &action;
    slot = request;
    isTaken = true;
  }
  return isTaken;
}

/// All controllers stop before any of them starts, because two actions may share a parameter. An action that isn't
/// requested any more plays to its end, if it has one.
void AnimationRequestHandler::SynchronizeControllers(Animator& animator, float deltaTime) {
  for (PlayableActionController& controller : m_PlayableActionControllers) {
    if (!controller.IsActive()) continue;
    const PlayableActionData& request = m_AbilityPlayableActions[size_t(controller.Priority())];
    const bool isOver =
        controller.AnimationHasEnded() || controller.PlayableAction()->m_NoTimeExtension || controller.IsLooping();
    if (request.IsValid() ? !controller.IsPlayingAction(request) : isOver) controller.Stop();
  }
  for (PlayableActionController& controller : m_PlayableActionControllers) {
    const PlayableActionData& request = m_AbilityPlayableActions[size_t(controller.Priority())];
    if (request.IsValid() && !controller.IsActive()) {
      controller.Initialize(request);
      controller.Start(animator);
      if (m_PawnProto->IsDead()) SkipFall(animator, request);
    }
    controller.Update(deltaTime);
  }
}

void AnimationRequestHandler::SkipFall(Animator& animator, const PlayableActionData& death) const {
  constexpr float Latest = 1;  // seconds after a death; if the client is in the match, its animation starts much sooner
  const float age = m_PawnProto->World().CommandTime().DurationSinceTick(death.m_StartTick);
  if (age > Latest) animator.Step(age);
}

// The spine

void AnimationRequestHandler::OnLateUpdate(float) {
  if (m_PawnProto->ProtoBB().IsFirstPerson()) return;  // in first person, the camera rotates the spine itself
  for (const PlayableActionController& controller : m_PlayableActionControllers) {
    if (!controller.IsActive() && !controller.IsStopping()) continue;
    const PlayableAction& action = *controller.PlayableAction();
    if (action.m_OrientSpineToCameraDirection) TurnSpine(Vec3::Forward, m_PawnProto->m_ControlInput.m_CameraForward, 1);
    if (action.m_SpineMovementReduction) TurnSpine(Vec3::Up, Vec3::Up, action.m_SpineMovementReductionFactor);
  }
}

void AnimationRequestHandler::TurnSpine(Vec3 axis, Vec3 direction, float part) const {
  const ProtoVisual& visual = m_PawnProto->ProtoBB().CurrentVisual();
  if (!visual.m_SpineTransform || !visual.m_Spine1Transform || !visual.m_Spine2Transform) return;
  for (const Ref<Node>& bone : {visual.m_SpineTransform, visual.m_Spine1Transform, visual.m_Spine2Transform}) {
    const Quat turn = Slerp({}, Quat::FromTo(bone->Parent()->Rotation() * axis, direction), part);
    bone->SetRotation(turn * visual.m_SpineTransform->Rotation());
  }
}

}  // namespace Zanter
