#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Component.h"
#include "engine/render/CommandBuffer.h"

namespace Engine {

/// Converts a colour from sRGB to linear light. Shaders have a function of the same name.
Vec4 ToLinear(Colour colour, float brightness = 1);

/// A light at the position of its node. A sun or spot shines in the forward direction of the node, a point light in all
/// directions. Only one sun is used: the one that was enabled first.
class Light : public Component {
public:
  enum class Kind : uint8_t { Sun, Spot, Point };
  Kind m_kind = Kind::Point;
  Colour m_colour;
  float m_brightness = 1;
  float m_range = 10;          // in metres; a sun has no limit
  float m_angle = 60;          // full angle of a spot light's cone, in degrees
  bool m_castsShadow = true;   // has no effect on point lights
  float m_shadowStrength = 1;  // 0: shadows are invisible
  float m_shadowNear = 0.1f;   // in metres; objects nearer to a spot cast no shadow

  /// Commands that run each time after the shadow map of this sun or spot was rendered. Shaders get the map as
  /// `shadowMap`. For a spot, the matrix `worldToLamp` converts world positions to the map; for the sun, use the shader
  /// function SunShadow.
  CommandBufferList m_afterShadow;

  static void Describe(Schema<Light>&);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
};

/// The surroundings of the scene: shown in the background, reflected by smooth surfaces, and used as ambient light.
class Sky : public Component {
public:
  Colour m_above{0.25f, 0.45f, 0.8f}, m_horizon{0.75f, 0.82f, 0.9f}, m_below{0.3f, 0.28f, 0.26f};
  float m_brightness = 1;

  static void Describe(Schema<Sky>&);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
};

}  // namespace Engine
