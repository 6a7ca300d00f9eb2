#pragma once
#include "client/ui/input/touch/SwipePad.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/canvas/drawing/Quad.h"

#include <array>

namespace Zanter {

/// A thick line through points, which are seen from its element's pivot.
class CanvasLineRenderer : public Graphic {
public:
  static constexpr int MAX_POINTS = 100;
  enum class SegmentType : int32_t { Start, Middle, End };
  // Places on the texture, from its upper left. A segment's corners come in the order: right of its start, left of it,
  // left of its end, right of that.
  using Uvs = std::array<Vec2, 4>;
  static constexpr Vec2 UV_TOP_LEFT{0, 0}, UV_BOTTOM_LEFT{0, 1}, UV_TOP_CENTER{0.5f, 0}, UV_BOTTOM_CENTER{0.5f, 1},
      UV_TOP_RIGHT{1, 0}, UV_BOTTOM_RIGHT{1, 1};
  static constexpr Uvs startUvs{UV_TOP_LEFT, UV_BOTTOM_LEFT, UV_BOTTOM_CENTER, UV_TOP_CENTER};
  static constexpr Uvs middleUvs{UV_TOP_CENTER, UV_BOTTOM_CENTER, UV_BOTTOM_CENTER, UV_TOP_CENTER};
  static constexpr Uvs endUvs{UV_TOP_CENTER, UV_BOTTOM_CENTER, UV_BOTTOM_RIGHT, UV_TOP_RIGHT};

  float m_LineThickness = 15;
  Ref<Texture> m_texture;  // none: plain colour

  CanvasLineRenderer() { m_Points.reserve(MAX_POINTS); }
  void Add(Vec2 point) { m_Points.push_back(point); }
  /// Only while the index is below MAX_POINTS.
  void Add(int index, Vec2 point);
  void Clear() { m_Points.clear(); }
  /// The point at a pixel of the screen.
  Vec2 PointAt(Vec2 pixel) const;

  void Draw(const Rect& rect, QuadList& quads) override;
  static void Describe(Schema<CanvasLineRenderer>& schema);

private:
  Quad CreateSegment(Vec2 start, Vec2 end, SegmentType type) const;

  std::vector<Vec2> m_Points;
};

/// Lights the image beside it up for a moment, or for as long as a finger holds. Another image may do the same with it.
class SwipeIndicatorPulse : public UIBehaviour {
public:
  void Initialize(const SwipePad& pad) { m_SwipePadSettings = pad.Settings(); }
  void StartIndicator(SwipePad& pad, SwipePadCommand command, const Ref<Image>& feedbackImage = {});
  void StopIndicator(const Ref<Image>& feedbackImage = {});
  /// To the pad's finger.
  void MoveTo(const SwipePad& pad);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void FadeTo(float opacity, float seconds, const Ref<Image>& feedbackImage);
  void ShowOpacity() const;

  Ref<Image> m_Image, m_feedbackImage;
  // In game time
  float m_opacity = 0, m_fadeTarget = 0, m_fadeLeft = 0;
  std::optional<float> m_pauseLeft;  // until a pulse fades out
  Ref<SwipePad> m_SwipePad;          // during a hold
  Ref<SwipePadSettings> m_SwipePadSettings;
};

/// Makes an image opaque, and then blends it in or out. There may be none.
void CrossFade(const Ref<Image>& image, bool isShown, float seconds);

}  // namespace Zanter
