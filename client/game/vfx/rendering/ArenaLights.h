// Small components that animate the lights and shadows of an arena.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "engine/math/Curve.h"
#include "engine/math/Vec3.h"

#include <optional>
#include <vector>

namespace Engine {
class Light;
class Material;
class Particles;
}  // namespace Engine

namespace Zanter {

class PawnProto;

/// Fades in a light's shadows when the player is near it, and switches them off when the player is far away.
class PlayerDistanceShadowStrength : public ZanterBehaviour {
public:
  Ref<Light> m_light;
  float m_activeShadowMaxDistance = 20;  // in metres
  float m_shadowLerpDuration = 2;        // in seconds; the effective maximum is 1

  static void Describe(Schema<PlayerDistanceShadowStrength>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  void OnControlGivenToPlayer(PawnProto* pawn);

  Ref<Node> m_player;  // root node of the player's skater
  Vec3 m_positionAtGround;
  float m_targetShadowStrength = 0;
  bool m_originalLightShawdowsSetting = true;
};

/// Increases the shadow distance as long as this component exists.
class EndMatchShadowDistance : public ZanterBehaviour {
public:
  float m_overrideShadowDistance = 200;  // in metres

  static void Describe(Schema<EndMatchShadowDistance>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, -1, -1, 1000); }
  /// Sets the distance every frame, because a change of the graphics options resets it.
  void OnLateUpdate(float deltatime) override;
  void OnDestroying() override;

  std::optional<float> m_storedShadowDistance;  // the distance of the current quality level
};

struct NeonLightComponentData : Asset {
  float m_AnimationTime = 0;  // seconds for the animation from one gate to the next
  Curve m_AnimationCurve;
  float m_MaxStrobingTime = 10, m_MaxStrobingSpeed = 1;
  Curve m_StrobingCurve;

  static void Describe(Schema<NeonLightComponentData>& schema);
};

/// A neon strip along the track, on a model with the shader "neon". It fills up as the player passes gates, of which
/// each lap has four.
class NeonLightComponent : public ZanterBehaviour {
public:
  /// `gateInterpolants` contains, for each number of passed gates, the fraction of the lap up to which the strip is
  /// lit.
  void Initialize(Node& arrowFXRoot, std::vector<float> gateInterpolants);
  /// Does nothing before Initialize.
  void Reset();
  void Strobe();
  void ShowArrow(bool show) const;
  void UpdateArrowColor(Colour colour) const;
  void OnGatePassed(int gatesPassed, Colour colour);

  Ref<NeonLightComponentData> m_Settings;

  static void Describe(Schema<NeonLightComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  void SetIntensity(float intensity) const;

  Ref<Particles> m_ArrowFXSystem;
  std::vector<Ref<Particles>> m_ArrowFXSystemRenderers;
  std::vector<float> m_CurveRatioFromGateIndex;
  Ref<Material> m_NeonMaterial;
  float m_CurrentAnimationStartRatio = 0, m_CurrentAnimationEndRatio = 0;
  float m_RemainingAnimationTime = 0, m_RemainingStrobingTime = 0;
  bool m_bAnimating = false, m_bStrobing = false;
};

/// Makes the light on this node flicker with smooth noise. Optionally also changes its position and scale.
class LightFlicker : public ZanterBehaviour {
public:
  float m_amount = 0.01f, m_speed = 8;
  bool m_adjustLocation = false, m_adjustScale = false;
  float m_locationAdjustAmount = 1, m_scaleAdjustAmount = 1;
  Ref<Node> m_scaleObject;  // if null, this component's own node is scaled

  static void Describe(Schema<LightFlicker>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true, 1000); }
  void OnStart() override;
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;

  Ref<Light> m_lightRef;
  float m_initialValue = 0, m_initialTime = 0;
  Vec3 m_initialPosition, m_initialScale;
};

}  // namespace Zanter
