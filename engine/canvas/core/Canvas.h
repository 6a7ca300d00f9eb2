#pragma once
#include "engine/math/Ray.h"
#include "engine/math/Vec2.h"
#include "engine/object/Component.h"
#include "engine/object/IDebugText.h"

#include <optional>

namespace Engine {

/// A camera that sees canvases in the world. Pixels are counted from the lower left corner of the screen.
class ICanvasCamera {
public:
  virtual ~ICanvasCamera() = default;
  virtual Ray RayThrough(Vec2 pixel) const = 0;
  /// Returns the pixel in x and y, and the distance in front of the camera in z.
  virtual Vec3 ToScreen(Vec3 point) const = 0;
};

/// Shows the elements below its node (see RectTransform). Later elements are drawn on top of earlier ones.
///
/// A canvas inside another canvas is one of its elements. If its order isn't 0, it is drawn in front of or behind
/// everything else in the outer canvas, and no element around it clips it. An example is the open list of a DropDown.
class Canvas final : public Component, public IDebugText {
public:
  enum class Space : uint8_t {
    Screen,  // covers the screen; one unit is a pixel on a screen of the reference size
    World,   // is placed in the world by its node, in the size of its RectTransform
  };
  Space m_space = Space::Screen;
  int m_order = 0;                  // higher ones are drawn on top; if equal, the one enabled later
  Vec2 m_referenceSize{1280, 720};  // in units; 0: one unit is one pixel
  float m_matchHeight = 0.5f;       // if the screen has other proportions: 0 keeps the width in units, 1 the height
  bool m_fits = false;              // instead of m_matchHeight: scales so that the whole reference size is visible
  /// The canvas is drawn on the target of this camera, or on the screen if it is null. A canvas in the world needs a
  /// camera: without one, it is invisible and gets no pointer input.
  Ref<ICanvasCamera> m_camera;

  /// Returns the number of pixels per unit.
  float ScaleOn(Vec2 screen) const;
  /// Returns the pixel that shows a point on the plane of the canvas's layer. Nullopt if no camera sees the point.
  std::optional<Vec2> ToScreen(Vec2 onPlane) const;

  std::string DebugText() const override { return "order " + std::to_string(m_order); }
  static void Describe(Schema<Canvas>&);

private:
  friend class Canvases;
  friend class RectTransform;
  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  /// Converts a pixel of the screen to a point on the plane in which the canvas was laid out.
  std::optional<Vec2> ToPlane(Vec2 pixel) const;
};

}  // namespace Engine
