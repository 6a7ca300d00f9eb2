#include "client/pawn/view/AnimationRequestHandler.h"

#include "client/pawn/core/PawnProto.h"
#include "client/pawn/data/AnimationSettings.h"
#include "client/pawn/data/PawnUtils.h"
#include "engine/animation/Animator.h"

namespace Zanter {
namespace {

constexpr NameId ForwardSpeed = "ForwardSpeed", NormXVelocity = "NormXVelocity", NormZVelocity = "NormZVelocity";

}  // namespace

void AnimationRequestHandler::OnInitialize(PawnProto& owner) {
  if (const auto& configs = owner.World().Tables().m_GlobalConfigs) m_AnimationSetting = configs->m_AnimationSettings;
}

void AnimationRequestHandler::OnUpdate(float deltaTime, PawnContext&) {
  Animator* animator = m_PawnProto->ProtoBB().CurrentVisual().m_AnimController.Get();
  if (!animator || !m_AnimationSetting) return;
  m_CurrentNormalizedVelocity =
      SmoothDamp(m_CurrentNormalizedVelocity, m_PawnProto->MovementSystemHandler().GetNormalizedVelocity(),
                 m_AnimationBlendVelocity, m_AnimationSetting->m_AnimationBlendTimeToReachTarget, deltaTime,
                 m_AnimationSetting->m_AnimationBlendMaxSpeed);
  animator->Set(ForwardSpeed, m_CurrentSpeed);
  animator->Set(NormXVelocity, m_CurrentNormalizedVelocity.x);
  animator->Set(NormZVelocity, m_CurrentNormalizedVelocity.z);
}

void AnimationRequestHandler::LoadProtoState(const ProtoStateMessageData& state, int32_t) {
  const Vec3 velocity = state.m_NormalizedVelocity;
  if (velocity.IsFinite()) m_CurrentSpeed = Vec3{velocity.x, 0, velocity.z}.Length();
}

}  // namespace Zanter
