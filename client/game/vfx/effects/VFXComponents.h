// Small components that effect templates carry.
#pragma once
#include "base/core/ZanterBehaviour.h"

#include <vector>

namespace Engine {
class Animator;
class Particles;
}  // namespace Engine

namespace Zanter {

class PawnProto;

/// Lets the animator of an effect follow that of a skater: each of its parameters is copied in every frame.
class VFXAnimationController : public ZanterBehaviour {
public:
  void Setup(const PawnProto& pawn);
  /// Tells an animator that has the parameter "inMenu".
  void SetMenu(bool isInMenu);

  static void Describe(Schema<VFXAnimationController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  /// Logs an error when he hasn't.
  bool PlayerHasParameter(const std::string& name) const;
  Ref<Animator> PlayerAnimator() const;

  const PawnProto* m_PawnProto = nullptr;
  Ref<Node> m_pawnNode;  // tells whether he is still there
  Ref<Animator> m_animator;
};

/// Keeps the particles of its tree just before the camera, in the proportions of the picture.
class VFXFullscreenParticle : public ZanterBehaviour {
public:
  float m_Offset = 0.5f;  // metres behind the near plane
  float m_ScaleOffset = 0.075f;
  float m_ParticleMeshHeight = 0, m_ParticleMeshWidth = 0;  // it does nothing without both

  static void Describe(Schema<VFXFullscreenParticle>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnStart() override;
  void OnUpdate(float deltatime) override;

  std::vector<Ref<Particles>> m_ParticleSystems;
  bool m_IsValid = false;
};

}  // namespace Zanter
