#pragma once
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"

namespace Engine {
class WindZone;
}

namespace Zanter {

/// The lines behind a fast player. They open up and take a colour while he skates in somebody's draft.
class PlayerVelocityAndDraftFX : public ZanterFXBase {
public:
  // The material gets these as the numbers "_Mode" and "_ColorMode".
  enum class ShaderBlendMode : int32_t { Opaque, Cutout, Fade, Transparent, Additive, Subtractive, Modulate };
  enum class ShaderColorMode : int32_t { Multiply, Additive, Subtractive, Overlay, Color, Difference };

  Colour m_draftFxColor;

  Ref<WindZone> AirDraftWindZone() const { return m_airDraftWindZone; }
  /// Does nothing without a wind zone.
  void EnableAirDraftFx(bool isEnabled);
  void ResetInterpolatedParams();
  void ApplyInterpolatedParams();
  void Stop(bool forceClear) override;

  static void Describe(Schema<PlayerVelocityAndDraftFX>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void SetModes(ShaderBlendMode blend, ShaderColorMode colour);

  Vec2 m_minMaxEmissionRateOverDistance{1, 10};                  // for each metre, without and with draft
  Vec2 m_baseVelocityFXCone{1, 5}, m_airDraftFXCone{0.55f, 60};  // radius and angle
  ShaderBlendMode m_baseVelocityFxBlendMode = ShaderBlendMode::Fade, m_airDraftFxBlendMode = ShaderBlendMode::Fade;
  ShaderColorMode m_baseVelocityFxColorMode = ShaderColorMode::Overlay,
                  m_airDraftFxColorMode = ShaderColorMode::Multiply;
  Ref<WindZone> m_airDraftWindZone;

  bool m_isAirDraftEnabled = false;
  Colour m_baseColor, m_currentColor;
  Vec2 m_curParticleFXCone{1, 5};
  float m_curEmissionRateOverDistance = 1;
};

}  // namespace Zanter
