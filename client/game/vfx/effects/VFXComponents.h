// Small components for the templates of effects.
#pragma once
#include "base/core/ZanterBehaviour.h"

#include <vector>

namespace Engine {
class Animator;
class Particles;
}  // namespace Engine

namespace Zanter {

class PawnProto;

/// Synchronizes the animator of an effect with that of a skater, by copying all its parameters every frame.
class VFXAnimationController : public ZanterBehaviour {
public:
  void Setup(const PawnProto& pawn);
  /// Sets the animator's parameter "inMenu", if it has one.
  void SetMenu(bool isInMenu);

  static void Describe(Schema<VFXAnimationController>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  /// Logs an error if the parameter doesn't exist.
  bool PlayerHasParameter(const std::string& name) const;
  Ref<Animator> PlayerAnimator() const;

  const PawnProto* m_PawnProto = nullptr;
  Ref<Node> m_pawnNode;  // null once the skater has been destroyed
  Ref<Animator> m_animator;
};

/// Keeps the particles of an effect right in front of the camera, scaled to fill the picture.
class VFXFullscreenParticle : public ZanterBehaviour {
public:
  float m_Offset = 0.5f;  // distance behind the near plane in metres
  float m_ScaleOffset = 0.075f;
  float m_ParticleMeshHeight = 0, m_ParticleMeshWidth = 0;  // the component does nothing if either is 0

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
