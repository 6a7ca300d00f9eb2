#include "client/game/vfx/effects/VFXComponents.h"

#include "base/logging/Logs.h"
#include "base/utils/Utils.h"
#include "engine/animation/AnimationGraph.h"
#include "engine/animation/Animator.h"
#include "engine/particles/Particles.h"
#include "engine/render/Camera.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void VFXAnimationController::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_animator = GetNode().Find<Animator>();
  if (!m_animator) m_animator = GetNode().Add<Animator>();
}

void VFXAnimationController::Setup(const PawnProto& pawn) {
  m_PawnProto = &pawn;
  m_pawnNode = &pawn.GetNode();
}

void VFXAnimationController::SetMenu(bool isInMenu) { m_animator->Set("inMenu", isInMenu); }

Ref<Animator> VFXAnimationController::PlayerAnimator() const {
  return m_pawnNode ? m_PawnProto->ProtoBB().m_AnimController : nullptr;
}

bool VFXAnimationController::PlayerHasParameter(const std::string& name) const {
  if (PlayerAnimator()->Has(NameId(name))) return true;
  Logs::LogError(Logs::Cat::GAMEPLAY,
                 "Parameter: {0} doesn't exist in the player animator make sure the name is the same.", name);
  return false;
}

void VFXAnimationController::OnUpdate(float) {
  const Ref<Animator> player = PlayerAnimator();
  if (!player || !m_animator->Graph()) return;
  for (const AnimationGraph::Parameter& parameter : m_animator->Graph()->m_parameters) {
    if (!PlayerHasParameter(parameter.m_name)) continue;
    if (parameter.m_kind == AnimationGraph::Kind::Trigger) {
      Logs::LogError(Logs::Cat::GAMEPLAY, "Triggers are not supported.");
    } else {
      const NameId name(parameter.m_name);
      m_animator->Set(name, player->Get(name));
    }
  }
}

void VFXAnimationController::Describe(Schema<VFXAnimationController>& schema) {
  schema.Calls<&VFXAnimationController::SetMenu>();
}

// VFXFullscreenParticle

void VFXFullscreenParticle::OnStart() {
  m_ParticleSystems = GetNode().FindAll<Particles>();
  m_IsValid = m_ParticleMeshWidth > 0 && m_ParticleMeshHeight > 0;
}

void VFXFullscreenParticle::OnUpdate(float) {
  const Ref<Camera> camera = m_IsValid ? Utils::MainZanterCamera() : nullptr;
  if (!camera) return;
  const Vec2 picture = camera->PictureSize();
  const float aspect = picture.x / picture.y;
  const float width = std::trunc(m_ParticleMeshWidth * aspect), height = std::trunc(width / aspect);
  const Node& eye = camera->GetNode();
  for (const Ref<Particles>& particles : m_ParticleSystems) {
    Node& node = particles->GetNode();
    node.SetPosition(eye.Position() + eye.Forward() * (camera->m_near + m_Offset));
    node.SetLocalScale(Vec3{width / m_ParticleMeshWidth, height / m_ParticleMeshHeight, 1} * m_ScaleOffset);
  }
}

void VFXFullscreenParticle::Describe(Schema<VFXFullscreenParticle>& schema) {
  using T = VFXFullscreenParticle;
  schema.Fields<&T::m_Offset, &T::m_ScaleOffset, &T::m_ParticleMeshHeight, &T::m_ParticleMeshWidth>();
}

}  // namespace Zanter
