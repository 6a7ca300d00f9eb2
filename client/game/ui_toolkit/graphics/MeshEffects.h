#pragma once
#include "engine/canvas/drawing/QuadList.h"
#include "engine/object/Component.h"

namespace Velk::Corvale::Orvix {
using namespace Engine;

/// Base of the components that change what the graphics on the same node draw. Has no effect while it is disabled.
/// Elements are drawn again in every frame, so changed fields take effect immediately. Angles are in degrees.
class MeshEffect : public Component, public IQuadEffect {
public:
  void Change(QuadList& quads, const RectTransform& transform) final;

protected:
  /// `rect` is the element's rectangle relative to its pivot. The quads use the same coordinates.
  virtual void ModifyMesh(QuadList& quads, const Rect& rect) = 0;

  template <class F> static void ForEachVertex(QuadList& quads, F change) {
    for (QuadList::Piece& piece : quads.m_pieces) {
      for (QuadVertex& vertex : piece.m_quad) change(vertex);
    }
  }
};

/// Makes the element invisible, although it still receives pointer input.
class UIButtonCollider : public MeshEffect {
protected:
  void ModifyMesh(QuadList& quads, const Rect&) override { quads.m_pieces.clear(); }
};

/// Slants the element to the right without making it wider.
class UISkew : public MeshEffect {
public:
  float m_skewAngle = 12;
  static void Describe(Schema<UISkew>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override;
};

/// Slants the element like UISkew, with separate angles for the left and the right edge.
class UIDistort : public MeshEffect {
public:
  float m_leftAngle = 0, m_rightAngle = 0;
  static void Describe(Schema<UIDistort>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override;
};

/// Moves the corners of an element that consists of a single quad. Positions are fractions of the element's size.
class UISkewQuad : public MeshEffect {
public:
  Vec2 m_topLeft{0, 1}, m_topRight{1, 1}, m_bottomLeft{0, 0}, m_bottomRight{1, 0};
  static void Describe(Schema<UISkewQuad>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override;
};

/// Rotates the picture clockwise in steps of 90 degrees, and stretches it so that it still fills an element
/// whose pivot is its centre.
class UIRotate : public MeshEffect {
public:
  enum class RotateBy { None, Rotate90, Rotate180, Rotate270 };
  RotateBy m_rotateBy = RotateBy::None;

  /// With `preserveUV`, the texture stays upright. Its texture coordinates must run from 0 to 1 for that. Rotations by
  /// 90 and 270 degrees do nothing if the pivot is on the left or lower edge.
  static void Rotate(QuadList& quads, const Rect& rect, RotateBy rotateBy, bool preserveUV);
  static void Describe(Schema<UIRotate>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override { Rotate(quads, rect, m_rotateBy, false); }
};

/// Mirrors the picture about the element's pivot.
class UIFlip : public MeshEffect {
public:
  bool m_flipX = false, m_flipY = false;
  static void Describe(Schema<UIFlip>&);

protected:
  void ModifyMesh(QuadList& quads, const Rect& rect) override;
};

}  // namespace Velk::Corvale::Orvix
