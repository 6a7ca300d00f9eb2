/*
 * Draws the trail of a swipe and fades the images that go with it. The line makes a quad of each
 * segment and another of each bend. The pulse fades its own image and an optional second one in
 * and out again by a routine, or, for a hold, follows the pad's finger until StopIndicator.
 */
#include "client/input/touch/SwipeVisuals.h"

#include "engine/canvas/drawing/QuadList.h"

namespace Zanter {

void CrossFade(const Ref<Image>& image, bool isShown, float seconds) {
  if (!image) return;
  // A fully transparent tint becomes opaque on the next line, so the fade has to hide the image
  // first, or it would flash before it blends in.
  if (image->m_tint.a == 0) image->Fade(Colour::White.WithAlpha(0), 0);
  image->m_tint.a = 1;
  image->Fade(Colour::White.WithAlpha(isShown ? 1 : 0), seconds);
}

void CanvasLineRenderer::Add(int index, Vec2 point) {
  if (index < MAX_POINTS) Add(point);
}

Vec2 CanvasLineRenderer::PointAt(Vec2 pixel) const {
  return SwipePad::GetScreenPointOnCanvas(*Rect::Of(GetNode()), pixel);
}

void CanvasLineRenderer::Draw(const Rect&, QuadList& quads) {
  const Colour32 tint = m_tint * Shade();
  const auto addQuad = [&](Vec2 from, Vec2 fromSide, Vec2 to, Vec2 toSide) {
    quads.m_pieces.push_back({{Corner{from - fromSide, {}, tint}, Corner{to - toSide, {}, tint},
                               Corner{to + toSide, {}, tint}, Corner{from + fromSide, {}, tint}},
                              nullptr});
  };
  Vec2 sideBefore;
  // Fewer than two points draw nothing.
  for (size_t i = 1; i < m_Points.size(); ++i) {
    const Vec2 start = m_Points[i - 1], end = m_Points[i];
    // The direction turned by a quarter, half the thickness long. From (0, 0) to (10, 0) with a
    // thickness of 15 it is (0, 7.5), so the quad reaches from -7.5 to 7.5 in y.
    const Vec2 side = Vec2{start.y - end.y, end.x - start.x}.Normalized() * (m_LineThickness / 2);
    if (i > 1) addQuad(start, sideBefore, start, side);  // the wedge of the bend
    addQuad(start, side, end, side);
    sideBefore = side;
  }
}

void CanvasLineRenderer::Describe(Schema<CanvasLineRenderer>& schema) {
  schema.Fields<&CanvasLineRenderer::m_LineThickness>();
}

// SwipeIndicatorPulse ------------------------------------------------------------------------------------------------

void SwipeIndicatorPulse::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_Image = GetNode().Find<Image>();
}

void SwipeIndicatorPulse::StartIndicator(SwipePad& pad, SwipePadCommand command, const Ref<Image>& feedbackImage) {
  // The settings come from Initialize, without which there are no durations to fade by.
  if (!m_SwipePadSettings) return;
  if (command == SwipePadCommand::Hold) {
    m_SwipePad = &pad;
    return FadeIn(feedbackImage);
  }
  m_SwipePulseDisplayRoutine.Stop();
  if (IsActive()) m_SwipePulseDisplayRoutine = Run(Pulse(feedbackImage));
}

void SwipeIndicatorPulse::FadeIn(const Ref<Image>& feedbackImage) {
  for (const Ref<Image>& image : {m_Image, feedbackImage})
    CrossFade(image, true, m_SwipePadSettings->SwipeFadeInDuration);
}

// Takes the image by value, as the routine outlives the call that starts it and a reference could
// dangle after the wait.
Routine SwipeIndicatorPulse::Pulse(Ref<Image> feedbackImage) {
  FadeIn(feedbackImage);
  co_await Seconds(m_SwipePadSettings->SwipeFadePauseDuration);
  StopIndicator(feedbackImage);
}

void SwipeIndicatorPulse::StopIndicator(const Ref<Image>& feedbackImage) {
  m_SwipePad = nullptr;
  if (!m_SwipePadSettings) return;
  for (const Ref<Image>& image : {m_Image, feedbackImage})
    CrossFade(image, false, m_SwipePadSettings->SwipeFadeOutDuration);
}

void SwipeIndicatorPulse::MoveTo(const SwipePad& pad) {
  Rect::Of(GetNode())->m_offset = pad.Trail().PointAt(pad.CurrentSwipePoint().ScreenPosition);
}

void SwipeIndicatorPulse::OnUpdate(float) {
  if (m_SwipePad) MoveTo(*m_SwipePad);
}

}  // namespace Zanter
