#pragma once
#include "engine/math/Colour.h"
#include "engine/object/Component.h"
#include "engine/render/Commands.h"

namespace Engine {

/// From a colour as the eye sees it to light, which adds up. Shaders have a function of the same name.
Vec4 ToLight(Colour colour, float brightness = 1);

/// Shines along its node's forward. A picture has one sun: of several, the one that was switched on first.
class Light : public Component {
public:
  enum class Kind : uint8_t { Sun, Spot, Point };
  Kind m_kind = Kind::Point;
  Colour m_colour;
  float m_brightness = 1;
  float m_range = 10;          // metres; a sun reaches everywhere
  float m_angle = 60;          // of a spot's whole cone, in degrees
  bool m_castsShadow = true;   // suns and spots
  float m_shadowStrength = 1;  // 0: a shadow takes no light away
  float m_shadowNear = 0.1f;   // metres from a spot, within which nothing casts one

  /// What is to run each time when the shadow of this sun or spot is ready. Shaders find its map as `shadowMap`; the
  /// matrix `worldToLamp` leads into that of a spot, and SunShadow looks into the sun's.
  CommandList m_afterShadow;

  static void Describe(Schema<Light>&);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;
};

/// What is around and above everything: it is seen where nothing else is, mirrors itself in smooth surfaces, and lights
/// the shadows.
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
