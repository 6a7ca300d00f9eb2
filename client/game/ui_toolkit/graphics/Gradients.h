#pragma once
#include "client/game/ui_toolkit/graphics/MeshEffects.h"
#include "engine/math/Gradient.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Multiplies the element's colours with a colour for each place.
class GradientEffect : public MeshEffect {
protected:
  enum class Span { Element, EachCharacter };
  explicit GradientEffect(Span span) : m_span(span) {}

  /// `place` goes from (0, 0) at the lower left to (1, 1) at the upper right of something of that size.
  virtual Colour ColourAt(Vec2 place, Vec2 size) const = 0;
  void ModifyMesh(QuadList& quads, const Area& area) override;

private:
  const Span m_span;
};

/// At angle 0 the first colour is at the top, at 90 on the right.
class UIGradient : public GradientEffect {
public:
  float m_angle = 0;
  Colour m_color1, m_color2;
  bool m_ignoreRatio = true;  // the angle is that on a square, stretched with the element

  UIGradient() : GradientEffect(Span::Element) {}
  void SetColor1(Colour colour) { m_color1 = colour; }
  void SetColor2(Colour colour) { m_color2 = colour; }
  static void Describe(Schema<UIGradient>&);

protected:
  using GradientEffect::GradientEffect;
  Colour ColourAt(Vec2 place, Vec2 size) const override;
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
  Colour ColourAt(Vec2 place, Vec2 size) const override;
};

class UITextCornersGradient : public UICornersGradient {
public:
  UITextCornersGradient() : UICornersGradient(Span::EachCharacter) {}
};

/// Replaces the picture by a strip for each two keys, from the bottom to the top before it is turned.
class UIMultiGradient : public MeshEffect {
public:
  Gradient m_colorGradient;
  UIRotate::RotateBy m_rotateBy = UIRotate::RotateBy::None;
  static void Describe(Schema<UIMultiGradient>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override;

private:
  void FindRows();

  std::vector<float> m_rows;  // their heights, from 0 to 1; kept for its memory
};

/// A bump that travels along the label beside it.
class UITextAnimWave : public MeshEffect {
public:
  float m_height = 20;   // half the bump's
  float m_speed = 30;    // radians in a second
  float m_length = 50;   // units for a radian
  float m_spacing = 75;  // radians from one bump to the next
  bool m_setColor = false;
  Gradient m_colorGradient;  // along the bump
  static void Describe(Schema<UITextAnimWave>&);

protected:
  void EachFrame() override;
  void ModifyMesh(QuadList& quads, const Area& area) override;

private:
  double m_position = 0;
};

}  // namespace Velk::Corvale::Orvix
