#pragma once
#include "engine/math/Ray.h"
#include "engine/math/Vec2.h"
#include "engine/object/Component.h"
#include "engine/object/IDebugText.h"

#include <optional>

namespace Engine {

/// What sees canvases in the world, such as a camera. Pixels count from the lower left of the screen.
class ICanvasCamera {
public:
  virtual ~ICanvasCamera() = default;
  virtual Ray RayThrough(Vec2 pixel) const = 0;
  /// The pixel in x and y, how far ahead in z.
  virtual Vec3 ToScreen(Vec3 point) const = 0;
};

/// Shows the elements below its node (see Rect), later ones on top of earlier ones.
///
/// A canvas within a canvas is one of its elements. Given an order other than 0, it stands before or behind all the
/// rest, and nothing around it cuts it off: an open list, for example.
class Canvas final : public Component, public IDebugText {
public:
  enum class Space : uint8_t {
    Screen,  // covers it; its units are pixels of a screen of the reference size
    World,   // lies there as its node does, as large as its Rect says
  };
  Space m_space = Space::Screen;
  int m_order = 0;                  // higher ones are drawn on top; of equals, the one that was switched on later
  Vec2 m_referenceSize{1280, 720};  // 0: units are pixels
  float m_matchHeight = 0.5f;       // on a screen of other proportions, keeps the width at 0, the height at 1
  bool m_fits = false;              // instead: keeps whichever lets all of the reference size be seen
  Ref<ICanvasCamera> m_camera;      // draws it; a canvas in the world can only be touched through one

  /// Pixels in a unit.
  float ScaleOn(Vec2 screen) const;
  /// The pixel at a place of its layer's plane. None when no camera sees it.
  std::optional<Vec2> ToScreen(Vec2 onPlane) const;

  std::string DebugText() const override { return "order " + std::to_string(m_order); }
  static void Describe(Schema<Canvas>&);

private:
  friend class Canvases;
  friend class Rect;
  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  /// From the screen to the plane in which it was laid out.
  std::optional<Vec2> ToPlane(Vec2 pixel) const;
};

}  // namespace Engine
