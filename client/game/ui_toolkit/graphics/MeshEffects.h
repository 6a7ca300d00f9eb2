#pragma once
#include "engine/canvas/drawing/QuadList.h"
#include "engine/object/Component.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Changes what the graphics beside it draw, unless it is disabled. Elements are drawn anew in every frame, so a
/// changed field shows at once. Angles are in degrees.
class MeshEffect : public Component, public IQuadEffect {
public:
  void Change(QuadList& quads, const Rect& rect) final;

protected:
  /// `area` is the element, seen from its pivot as the quads are.
  virtual void ModifyMesh(QuadList& quads, const Area& area) = 0;

  template <class F> static void EachCorner(QuadList& quads, F change) {
    for (QuadList::Piece& piece : quads.m_pieces) {
      for (Corner& corner : piece.m_quad) change(corner);
    }
  }
};

/// Draws nothing; the element still takes the pointer.
class UIButtonCollider : public MeshEffect {
protected:
  void ModifyMesh(QuadList& quads, const Area&) override { quads.m_pieces.clear(); }
};

/// Leans the element to the right, within its width.
class UISkew : public MeshEffect {
public:
  float m_skewAngle = 12;
  static void Describe(Schema<UISkew>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override;
};

/// The same with an angle for each edge.
class UIDistort : public MeshEffect {
public:
  float m_leftAngle = 0, m_rightAngle = 0;
  static void Describe(Schema<UIDistort>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override;
};

/// Puts the corners of a single quad at fractions of the element.
class UISkewQuad : public MeshEffect {
public:
  Vec2 m_topLeft{0, 1}, m_topRight{1, 1}, m_bottomLeft{0, 0}, m_bottomRight{1, 0};
  static void Describe(Schema<UISkewQuad>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override;
};

/// Turns the picture clockwise, and stretches it to fill the element as before.
class UIRotate : public MeshEffect {
public:
  enum class RotateBy { None, Rotate90, Rotate180, Rotate270 };
  RotateBy m_rotateBy = RotateBy::None;

  /// With `preserveUV` the texture stays upright; places on it have to be fractions for that. A quarter turn does
  /// nothing when the pivot lies on the left or lower edge.
  static void Rotate(QuadList& quads, const Area& area, RotateBy rotateBy, bool preserveUV);
  static void Describe(Schema<UIRotate>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override { Rotate(quads, area, m_rotateBy, false); }
};

/// Mirrors about the pivot.
class UIFlip : public MeshEffect {
public:
  bool m_flipX = false, m_flipY = false;
  static void Describe(Schema<UIFlip>&);

protected:
  void ModifyMesh(QuadList& quads, const Area& area) override;
};

}  // namespace Velk::Corvale::Orvix
