#pragma once
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"

namespace Engine {
class WindZone;
}

namespace Zanter {

/// The speed lines behind a fast player. They widen and change colour while the player skates in another player's
/// slipstream.
class PlayerVelocityAndDraftFX : public ZanterFXBase {
public:
  // Passed to the material as the numbers "_Mode" and "_ColorMode".
  enum class ShaderBlendMode : int32_t { Opaque, Cutout, Fade, Transparent, Additive, Subtractive, Modulate };
  enum class ShaderColorMode : int32_t { Multiply, Additive, Subtractive, Overlay, Color, Difference };

  Colour m_draftFxColor;

  Ref<WindZone> AirDraftWindZone() const { return m_airDraftWindZone; }
  /// Does nothing if there is no wind zone.
  void EnableAirDraftFx(bool isEnabled);
  void ResetInterpolatedParams();
  void ApplyInterpolatedParams();
  void Stop(bool forceClear) override;

  static void Describe(Schema<PlayerVelocityAndDraftFX>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void SetModes(ShaderBlendMode blend, ShaderColorMode colour);

  Vec2 m_minMaxEmissionRateOverDistance{1, 10};                  // particles per metre, without and with slipstream
  Vec2 m_baseVelocityFXCone{1, 5}, m_airDraftFXCone{0.55f, 60};  // radius and angle of the cone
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
