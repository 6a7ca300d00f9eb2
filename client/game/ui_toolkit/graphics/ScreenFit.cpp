#include "client/game/ui_toolkit/graphics/ScreenFit.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/device/Device.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Velk::Corvale::Orvix {
namespace {

void Anchor(RectTransform& transform, const Rect& pixels, Vec2 screen) {
  const Vec2 perPixel{1 / screen.x, 1 / screen.y};
  transform.m_anchorMin = Scale(pixels.m_min, perPixel);
  transform.m_anchorMax = Scale(pixels.m_max, perPixel);
}

}  // namespace

void UISafeArea::WhenWoken() {
  if (!m_canvas) m_canvas = GetNode().Find<Canvas>(In::Parents);
  if (!m_rectTransform) m_rectTransform = RectTransform::Of(GetNode());
}

void UISafeArea::EachFrame() {
  const Screen& screen = GetWorld().Get<Device>()->GetScreen();
  const Rect safe{screen.m_safeMin, screen.m_safeMax};
  const Vec2 size = Canvases::Of(GetWorld()).ScreenSize();
  if (size == m_lastScreen && safe.m_min == m_lastSafeArea.m_min && safe.m_max == m_lastSafeArea.m_max) return;
  m_lastScreen = size;
  m_lastSafeArea = safe;
  FitTo(safe);
}

void UISafeArea::DebugPreview(Vec2 anchorMin, Vec2 anchorMax) {
  const Vec2 screen = Canvases::Of(GetWorld()).ScreenSize();
  FitTo({Scale(anchorMin, screen), Scale(anchorMax, screen)});
}

void UISafeArea::FitTo(const Rect& safe) {
  const Vec2 screen = Canvases::Of(GetWorld()).ScreenSize();
  if (!(screen.x > 0 && screen.y > 0)) return;
  if (m_debugSafeAreaTransform) Anchor(*m_debugSafeAreaTransform, safe, screen);

  Rect margins;  // distances from the anchors to the corners, in pixels
  if (const RectTransform* layout = m_rectTransformDefault.Get()) {
    const Vec2 corner = layout->m_offset - Scale(layout->m_size, layout->m_pivot);
    const float scale = m_canvas->ScaleOn(m_canvas->m_fits ? safe.Size() : screen);
    margins = {corner * scale, (corner + layout->m_size) * scale};
  }
  const Vec2 low = Min(Max(safe.m_min - margins.m_min, {}), safe.m_min);
  const Vec2 high = Max(Min(safe.m_max - margins.m_max, screen), safe.m_max);
  Anchor(*m_rectTransform, {low, high}, screen);
}

void UISafeArea::Describe(Schema<UISafeArea>& s) {
  using Self = UISafeArea;
  s.Optional<&Self::m_canvas, &Self::m_rectTransform, &Self::m_debugSafeAreaTransform, &Self::m_rectTransformDefault>();
}

void UICanvasScaler::EachFrame() {
  const Ref<Canvas> canvas = GetNode().Find<Canvas>();
  const Vec2 screen = Canvases::Of(GetWorld()).ScreenSize(), reference = canvas->m_referenceSize;
  canvas->m_matchHeight = screen.x * reference.y > reference.x * screen.y ? 1 : 0;
}

}  // namespace Velk::Corvale::Orvix
