#include "client/game/match/legacy/PlayerVelocityAndDraftFX.h"

#include "engine/particles/Particles.h"

namespace Zanter {

void PlayerVelocityAndDraftFX::OnAwake(ZanterBehaviourRegister& rbr) {
  ZanterFXBase::OnAwake(rbr);
  ResetInterpolatedParams();
}

void PlayerVelocityAndDraftFX::ResetInterpolatedParams() {
  if (!m_particleSystem) return;
  m_baseColor = Colour::White;
  m_curEmissionRateOverDistance = m_minMaxEmissionRateOverDistance.x;
  SetModes(m_baseVelocityFxBlendMode, m_baseVelocityFxColorMode);
  ApplyInterpolatedParams();
}

void PlayerVelocityAndDraftFX::SetModes(ShaderBlendMode blend, ShaderColorMode colour) {
  m_particleSystem->SetValue("_Mode", float(blend));
  m_particleSystem->SetValue("_ColorMode", float(colour));
}

void PlayerVelocityAndDraftFX::ApplyInterpolatedParams() {
  m_particleSystem->m_radius = m_curParticleFXCone.x;
  m_particleSystem->m_angle = m_curParticleFXCone.y;
  m_particleSystem->m_perMetre = m_curEmissionRateOverDistance;
  m_particleSystem->SetValue("_Color", m_currentColor);
}

void PlayerVelocityAndDraftFX::OnUpdate(float deltatime) {
  if (!m_particleSystem) return;
  ZanterFXBase::OnUpdate(deltatime);
  if (CurFxState() == FxState::Stopped) return;
  const auto ease = [this](auto& current, auto plain, auto inDraft) {
    current = Lerp(current, m_isAirDraftEnabled ? inDraft : plain, 0.5f);
  };
  ease(m_curParticleFXCone, m_baseVelocityFXCone, m_airDraftFXCone);
  ease(m_currentColor, m_baseColor, m_draftFxColor);
  ease(m_curEmissionRateOverDistance, m_minMaxEmissionRateOverDistance.x, m_minMaxEmissionRateOverDistance.y);
  m_isAirDraftEnabled ? SetModes(m_airDraftFxBlendMode, m_airDraftFxColorMode)
                      : SetModes(m_baseVelocityFxBlendMode, m_baseVelocityFxColorMode);
  ApplyInterpolatedParams();
}

void PlayerVelocityAndDraftFX::EnableAirDraftFx(bool isEnabled) {
  if (!m_airDraftWindZone) return;
  m_isAirDraftEnabled = isEnabled;
  m_airDraftWindZone->GetNode().SetActive(isEnabled);
}

void PlayerVelocityAndDraftFX::Stop(bool forceClear) {
  ZanterFXBase::Stop(forceClear);
  ResetInterpolatedParams();
}

void PlayerVelocityAndDraftFX::Describe(Schema<PlayerVelocityAndDraftFX>& schema) {
  using T = PlayerVelocityAndDraftFX;
  schema.Fields<&T::m_minMaxEmissionRateOverDistance, &T::m_baseVelocityFXCone, &T::m_airDraftFXCone,
                &T::m_draftFxColor, &T::m_baseVelocityFxBlendMode, &T::m_baseVelocityFxColorMode,
                &T::m_airDraftFxBlendMode, &T::m_airDraftFxColorMode>();
  schema.Optional<&T::m_airDraftWindZone>();
}

}  // namespace Zanter
