#pragma once
#include "client/input/touch/SwipePad.h"
#include "engine/canvas/drawing/Graphic.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// A thick line through points, which are seen from its element's pivot.
class CanvasLineRenderer : public Graphic {
public:
  static constexpr int MAX_POINTS = 100;
  float m_LineThickness = 15;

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
  Routine Pulse(Ref<Image> feedbackImage);
  void FadeIn(const Ref<Image>& feedbackImage);

  Ref<Image> m_Image;
  Running m_SwipePulseDisplayRoutine;
  Ref<SwipePad> m_SwipePad;  // during a hold
  Ref<SwipePadSettings> m_SwipePadSettings;
};

/// Makes an image opaque, and then blends it in or out. There may be none.
void CrossFade(const Ref<Image>& image, bool isShown, float seconds);

}  // namespace Zanter
