#pragma once
#include "client/game/ui_toolkit/graphics/MeshEffects.h"
#include "engine/math/Gradient.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Base of the gradients. Multiplies the colours that an element's graphics draw with by a colour that depends on the
/// position.
class GradientEffect : public MeshEffect {
protected:
  enum class Span { Element, EachCharacter };
  explicit GradientEffect(Span span) : m_span(span) {}

  /// `position` runs from (0, 0) at the lower left to (1, 1) at the upper right of the element or character, whose size
  /// is `size`.
  virtual Colour ColourAt(Vec2 position, Vec2 size) const = 0;
  void ModifyMesh(QuadList& quads, const Rect& rect) override;

private:
  const Span m_span;
};

/// A gradient of two colours. At angle 0 the first colour is at the top, at 90 degrees it is on the right.
class UIGradient : public GradientEffect {
public:
  float m_angle = 0;
  Colour m_color1, m_color2;
  bool m_ignoreRatio = true;  // if true, the angle applies to a square that is then stretched to the element's shape

  UIGradient() : GradientEffect(Span::Element) {}
  void SetColor1(Colour colour) { m_color1 = colour; }
  void SetColor2(Colour colour) { m_color2 = colour; }
  static void Describe(Schema<UIGradient>&);

protected:
  using GradientEffect::GradientEffect;
  Colour ColourAt(Vec2 position, Vec2 size) const override;
};

class UITextGradient : public UIGradient {
public:
  UITextGradient() : UIGradient(Span::EachCharacter) {}
};

class UICornersGradient : public GradientEffect {
public:
  Colour m_bottomLeftColor, m_bottomRightColor, m_topLeftColor, m_topRightColor;

  UICornersGradient() : GradientEffect(Span::Element) {}
  static void Describe(Schema<UICornersGradient>&);

protected:
  using GradientEffect::GradientEffect;
  Colour ColourAt(Vec2 position, Vec2 size) const override;
};

class UITextCornersGradient : public UICornersGradient {
public:
  UITextCornersGradient() : UICornersGradient(Span::EachCharacter) {}
};

/// Replaces the element's picture by a gradient with any number of colour keys. The keys run from the bottom to the top
/// before the gradient is rotated. Draws one strip between each two keys.
class UIMultiGradient : public MeshEffect {
public:
  Gradient m_colorGradient;
  UIRotate::RotateBy m_rotateBy = UIRotate::RotateBy::None;
  static void Describe(Schema<UIMultiGradient>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override;

private:
  void FindRows();

  std::vector<float> m_rows;  // heights of the keys, from 0 to 1; a member so that its memory is reused
};

/// Moves the characters of the label on the same node up and down in waves that travel along the text.
class UITextAnimWave : public MeshEffect {
public:
  float m_height = 20;   // half of a wave's height, in canvas units
  float m_speed = 30;    // radians per second
  float m_length = 50;   // canvas units per radian
  float m_spacing = 75;  // distance from one wave to the next, in radians
  bool m_setColor = false;
  Gradient m_colorGradient;  // colours from the start of a wave to its end
  static void Describe(Schema<UITextAnimWave>&);

protected:
  void EachFrame() override;
  void ModifyMesh(QuadList& quads, const Rect& rect) override;

private:
  double m_position = 0;
};

}  // namespace Velk::Corvale::Orvix
