#include "client/ui/input/touch/SwipeVisuals.h"

#include "engine/canvas/drawing/QuadList.h"
#include "engine/object/Node.h"

namespace Zanter {

void CrossFade(const Ref<Image>& image, bool isShown, float seconds) {
  if (!image) return;
  if (image->m_tint.a == 0) image->Fade(Colour::White.WithAlpha(0), 0);
  image->m_tint.a = 1;
  image->Fade(Colour::White.WithAlpha(isShown ? 1 : 0), seconds);
}

void CanvasLineRenderer::Add(int index, Vec2 point) {
  if (index < MAX_POINTS) Add(point);
}

Vec2 CanvasLineRenderer::PointAt(Vec2 pixel) const {
  return SwipePad::GetScreenPointOnCanvas(*RectTransform::Of(GetNode()), pixel);
}

Quad CanvasLineRenderer::CreateSegment(Vec2 start, Vec2 end, SegmentType type) const {
  const Uvs& uvs = type == SegmentType::Start ? startUvs : type == SegmentType::End ? endUvs : middleUvs;
  const Vec2 pixels = m_texture ? Vec2{float(m_texture->Width()), float(m_texture->Height())} : Vec2();
  const Vec2 side = Vec2{start.y - end.y, end.x - start.x}.Normalized() * (m_LineThickness / 2);
  const Colour32 tint = m_tint * Shade();
  const auto vertex = [&](Vec2 at, size_t index) { return QuadVertex{at, Scale(uvs[index], pixels), tint}; };
  return {vertex(start - side, 0), vertex(start + side, 1), vertex(end + side, 2), vertex(end - side, 3)};
}

void CanvasLineRenderer::Draw(const RectTransform&, QuadList& quads) {
  for (size_t i = 1; i < m_Points.size(); ++i) {
    const Quad segment = CreateSegment(m_Points[i - 1], m_Points[i], SegmentType::Middle);
    if (i > 1) {  // fills the gap at the bend between two segments
      const Quad before = quads.m_pieces.back().m_quad;
      quads.m_pieces.push_back({{before[2], before[3], segment[0], segment[1]}, m_texture.Get()});
    }
    quads.m_pieces.push_back({segment, m_texture.Get()});
  }
}

void CanvasLineRenderer::Describe(Schema<CanvasLineRenderer>& schema) {
  schema.Fields<&CanvasLineRenderer::m_LineThickness>();
  schema.Optional<&CanvasLineRenderer::m_texture>();
}

// SwipeIndicatorPulse

void SwipeIndicatorPulse::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1000);
  m_Image = GetNode().Find<Image>();
}

void SwipeIndicatorPulse::StartIndicator(SwipePad& pad, SwipePadCommand command, const Ref<Image>& feedbackImage) {
  if (!m_SwipePadSettings) return;
  const bool isHold = command == SwipePadCommand::Hold;
  m_pauseLeft.reset();
  if (!isHold && !IsActive()) return;
  if (isHold) m_SwipePad = &pad;
  if (!isHold) m_pauseLeft = m_SwipePadSettings->SwipeFadePauseDuration;
  if (m_opacity > 0) m_opacity = 1;  // restarts at full opacity instead of fading in from the current one
  FadeTo(1, m_SwipePadSettings->SwipeFadeInDuration, feedbackImage);
}

void SwipeIndicatorPulse::StopIndicator(const Ref<Image>& feedbackImage) {
  m_SwipePad = nullptr;
  m_pauseLeft.reset();
  if (m_SwipePadSettings) FadeTo(0, m_SwipePadSettings->SwipeFadeOutDuration, feedbackImage);
}

void SwipeIndicatorPulse::FadeTo(float opacity, float seconds, const Ref<Image>& feedbackImage) {
  m_feedbackImage = feedbackImage;
  m_fadeTarget = opacity;
  m_fadeLeft = seconds;
  if (seconds <= 0) m_opacity = opacity;
  ShowOpacity();
}

void SwipeIndicatorPulse::ShowOpacity() const {
  for (const Ref<Image>& image : {m_Image, m_feedbackImage}) {
    if (image) image->m_tint.a = m_opacity;
  }
}

void SwipeIndicatorPulse::MoveTo(const SwipePad& pad) {
  RectTransform::Of(GetNode())->m_offset = pad.Trail().PointAt(pad.CurrentSwipePoint().ScreenPosition);
}

void SwipeIndicatorPulse::OnUpdate(float deltatime) {
  if (m_SwipePad) MoveTo(*m_SwipePad);
  if (m_pauseLeft && (*m_pauseLeft -= deltatime) <= 0) StopIndicator(m_feedbackImage);
  if (m_fadeLeft <= 0) return;
  m_opacity = Lerp(m_opacity, m_fadeTarget, deltatime / m_fadeLeft);
  m_fadeLeft -= deltatime;
  ShowOpacity();
}

}  // namespace Zanter
