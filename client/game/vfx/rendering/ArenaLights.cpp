#include "client/game/vfx/rendering/ArenaLights.h"

#include "base/events/NetworkEvents.h"
#include "engine/particles/Particles.h"
#include "engine/render/Light.h"
#include "engine/render/Renderer.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {

void PlayerDistanceShadowStrength::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_shadowLerpDuration = Clamp(m_shadowLerpDuration, 0.001f, 1);
  m_positionAtGround = GetNode().Position();
  m_positionAtGround.y = 0;
  m_originalLightShawdowsSetting = m_light->m_castsShadow;
  m_targetShadowStrength = m_light->m_shadowStrength;
  Listen<&PlayerDistanceShadowStrength::OnControlGivenToPlayer>(EventsContainer::Network::ControlGivenToPlayer);
}

void PlayerDistanceShadowStrength::OnControlGivenToPlayer(PawnProto* pawn) {
  m_player = pawn ? pawn->ProtoBB().m_Character : nullptr;
}

void PlayerDistanceShadowStrength::OnUpdate(float deltatime) {
  if (m_player) {
    const float distance = Distance(m_positionAtGround, m_player->Position());
    m_targetShadowStrength = distance < m_activeShadowMaxDistance ? 1 : 0;
  }
  float& strength = m_light->m_shadowStrength;
  if (strength == m_targetShadowStrength) return;
  strength = MoveTowards(strength, m_targetShadowStrength, deltatime / m_shadowLerpDuration);
  m_light->m_castsShadow = strength > 0 && m_originalLightShawdowsSetting;
}

void PlayerDistanceShadowStrength::Describe(Schema<PlayerDistanceShadowStrength>& schema) {
  using T = PlayerDistanceShadowStrength;
  schema.Fields<&T::m_light, &T::m_activeShadowMaxDistance, &T::m_shadowLerpDuration>();
}

void EndMatchShadowDistance::OnLateUpdate(float) {
  float& distance = Renderer::Of(GetWorld()).m_settings.m_shadowDistance;
  if (distance != m_overrideShadowDistance) m_storedShadowDistance = std::exchange(distance, m_overrideShadowDistance);
}

void EndMatchShadowDistance::OnDestroying() {
  if (m_storedShadowDistance) Renderer::Of(GetWorld()).m_settings.m_shadowDistance = *m_storedShadowDistance;
}

void EndMatchShadowDistance::Describe(Schema<EndMatchShadowDistance>& schema) {
  using T = EndMatchShadowDistance;
  schema.Fields<&T::m_overrideShadowDistance>();
}

void NeonLightComponentData::Describe(Schema<NeonLightComponentData>& schema) {
  using T = NeonLightComponentData;
  schema.Fields<&T::m_AnimationTime, &T::m_AnimationCurve, &T::m_MaxStrobingTime, &T::m_MaxStrobingSpeed,
                &T::m_StrobingCurve>();
}

void NeonLightComponent::Initialize(Node& arrowFXRoot, std::vector<float> gateInterpolants) {
  m_CurveRatioFromGateIndex = std::move(gateInterpolants);
  m_ArrowFXSystem = arrowFXRoot.Find<Particles>();
  m_ArrowFXSystemRenderers = arrowFXRoot.FindAll<Particles>();
  m_NeonMaterial = &GetNode().Find<Drawable>()->OwnMaterial();
  Reset();
}

void NeonLightComponent::Reset() {
  if (!m_NeonMaterial) return;
  ShowArrow(false);
  m_bAnimating = m_bStrobing = false;
  SetIntensity(1);
  m_NeonMaterial->Set("_Progression", 0.0f);
}

void NeonLightComponent::Strobe() {
  m_bStrobing = bool(m_NeonMaterial);
  m_RemainingStrobingTime = m_Settings->m_MaxStrobingTime;
}

void NeonLightComponent::ShowArrow(bool show) const {
  if (m_ArrowFXSystem) show ? m_ArrowFXSystem->Play() : m_ArrowFXSystem->Stop();
}

void NeonLightComponent::UpdateArrowColor(Colour colour) const {
  for (const Ref<Particles>& arrows : m_ArrowFXSystemRenderers) {
    if (arrows) arrows->SetValue("_TintColor", colour);
  }
}

void NeonLightComponent::OnGatePassed(int gatesPassed, Colour colour) {
  if (gatesPassed < 1 || size_t(gatesPassed) >= m_CurveRatioFromGateIndex.size()) return;
  const auto progressAt = [this](int gates) { return m_CurveRatioFromGateIndex[size_t(gates)] + float(gates / 4); };
  m_CurrentAnimationStartRatio = progressAt(gatesPassed - 1);
  m_CurrentAnimationEndRatio = progressAt(gatesPassed);
  m_RemainingAnimationTime = m_Settings->m_AnimationTime;
  m_NeonMaterial->Set("_ColorOn", colour);
  ShowArrow(true);
  UpdateArrowColor(colour);
  m_bAnimating = true;
}

void NeonLightComponent::OnUpdate(float deltatime) {
  if (m_bAnimating) {
    m_RemainingAnimationTime -= deltatime;
    const float time = m_Settings->m_AnimationTime;
    const float share = m_Settings->m_AnimationCurve.At(time > 0 ? Clamp01(1 - m_RemainingAnimationTime / time) : 1);
    m_NeonMaterial->Set("_Progression", Lerp(m_CurrentAnimationStartRatio, m_CurrentAnimationEndRatio, share));
    m_bAnimating = share != 1;
    if (!m_bAnimating) ShowArrow(false);
  }
  if (m_bStrobing) {
    m_RemainingStrobingTime -= deltatime;
    m_bStrobing = m_RemainingStrobingTime >= 0;
    const float phase = m_Settings->m_MaxStrobingSpeed * (m_Settings->m_MaxStrobingTime - m_RemainingStrobingTime);
    SetIntensity(m_bStrobing ? Clamp01(m_Settings->m_StrobingCurve.At(phase)) : 1);
  }
}

void NeonLightComponent::SetIntensity(float intensity) const {
  for (const char* name : {"_Intensity1", "_Intensity2", "_Intensity3"}) m_NeonMaterial->Set(name, intensity);
}

void NeonLightComponent::Describe(Schema<NeonLightComponent>& schema) {
  using T = NeonLightComponent;
  schema.Fields<&T::m_Settings>();
}

void LightFlicker::OnStart() {
  m_initialTime = GetWorld().GetRandom().Float() * 100;
  m_lightRef = GetNode().Find<Light>();
  if (m_lightRef) m_initialValue = m_lightRef->m_brightness;
  if (!m_scaleObject) m_scaleObject = &GetNode();
  m_initialPosition = GetNode().Position();
  m_initialScale = m_scaleObject->LocalPose().m_scale;
}

void LightFlicker::OnUpdate(float) {
  const float time = float(GetWorld().GetTime().Total()) * m_speed;
  const auto noise = [&](float row) { return Noise(time, m_initialTime + row); };
  if (m_lightRef) m_lightRef->m_brightness = m_initialValue + noise(0) * m_amount;
  if (m_adjustLocation) {
    const Vec3 wobble{noise(5) - 0.5f, noise(0) - 0.5f, noise(10) - 0.5f};
    GetNode().SetPosition(m_initialPosition + wobble * (2 * m_locationAdjustAmount));
  }
  if (m_adjustScale && m_scaleObject)
    m_scaleObject->SetLocalScale(m_initialScale * ((noise(0) - 0.5f) * m_scaleAdjustAmount + 1));
}

void LightFlicker::Describe(Schema<LightFlicker>& schema) {
  using T = LightFlicker;
  schema.Fields<&T::m_amount, &T::m_speed, &T::m_adjustLocation, &T::m_locationAdjustAmount, &T::m_adjustScale,
                &T::m_scaleAdjustAmount>();
  schema.Optional<&T::m_scaleObject>();
}

}  // namespace Zanter
