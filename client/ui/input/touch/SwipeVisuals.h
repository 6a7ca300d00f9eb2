#pragma once
#include "client/ui/input/touch/SwipePad.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"

#include <array>

namespace Zanter {

/// Draws a thick line through a list of points. The points are relative to the pivot of its element.
class CanvasLineRenderer : public Graphic {
public:
  static constexpr int MAX_POINTS = 100;
  enum class SegmentType : int32_t { Start, Middle, End };
  // Texture coordinates of a segment's corners; the origin is the upper left. Order of the corners: right of the start,
  // left of the start, left of the end, right of the end.
  using Uvs = std::array<Vec2, 4>;
  static constexpr Vec2 UV_TOP_LEFT{0, 0}, UV_BOTTOM_LEFT{0, 1}, UV_TOP_CENTER{0.5f, 0}, UV_BOTTOM_CENTER{0.5f, 1},
      UV_TOP_RIGHT{1, 0}, UV_BOTTOM_RIGHT{1, 1};
  static constexpr Uvs startUvs{UV_TOP_LEFT, UV_BOTTOM_LEFT, UV_BOTTOM_CENTER, UV_TOP_CENTER};
  static constexpr Uvs middleUvs{UV_TOP_CENTER, UV_BOTTOM_CENTER, UV_BOTTOM_CENTER, UV_TOP_CENTER};
  static constexpr Uvs endUvs{UV_TOP_CENTER, UV_BOTTOM_CENTER, UV_BOTTOM_RIGHT, UV_TOP_RIGHT};

  float m_LineThickness = 15;
  Ref<Texture> m_texture;  // if null, the line has a plain colour

  CanvasLineRenderer() { m_Points.reserve(MAX_POINTS); }
  void Add(Vec2 point) { m_Points.push_back(point); }
  /// Does nothing if `index` is MAX_POINTS or more.
  void Add(int index, Vec2 point);
  void Clear() { m_Points.clear(); }
  /// Converts a pixel position on the screen to a point of the line.
  Vec2 PointAt(Vec2 pixel) const;

  void Draw(const RectTransform& transform, QuadList& quads) override;
  static void Describe(Schema<CanvasLineRenderer>& schema);

private:
  Quad CreateSegment(Vec2 start, Vec2 end, SegmentType type) const;

  std::vector<Vec2> m_Points;
};

/// Highlights the image on the same node for a moment, or for as long as a finger is held. Can highlight a second image
/// at the same time.
class SwipeIndicatorPulse : public UIBehaviour {
public:
  void Initialize(const SwipePad& pad) { m_SwipePadSettings = pad.Settings(); }
  void StartIndicator(SwipePad& pad, SwipePadCommand command, const Ref<Image>& feedbackImage = {});
  void StopIndicator(const Ref<Image>& feedbackImage = {});
  /// Moves the image to the position of the pad's finger.
  void MoveTo(const SwipePad& pad);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void FadeTo(float opacity, float seconds, const Ref<Image>& feedbackImage);
  void ShowOpacity() const;

  Ref<Image> m_Image, m_feedbackImage;
  // Times are in seconds of game time
  float m_opacity = 0, m_fadeTarget = 0, m_fadeLeft = 0;
  std::optional<float> m_pauseLeft;  // time until the pulse starts to fade out
  Ref<SwipePad> m_SwipePad;          // null unless a finger is held
  Ref<SwipePadSettings> m_SwipePadSettings;
};

/// Makes the image opaque, then fades it in or out. Does nothing if `image` is null.
void CrossFade(const Ref<Image>& image, bool isShown, float seconds);

}  // namespace Zanter
