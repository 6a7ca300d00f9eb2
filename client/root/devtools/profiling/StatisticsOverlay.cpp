#include "client/root/devtools/profiling/StatisticsOverlay.h"

#include "engine/canvas/debug/DebugGui.h"
#include "engine/text/Format.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void StatisticsOverlay::Describe(Schema<StatisticsOverlay>& schema) {
  schema.Fields<&StatisticsOverlay::m_frameRateMode>();
}

void StatisticsOverlay::EachFrame() {
  if (m_frameRateMode == Mode::Off) return;
  m_frames.Update(GetWorld().GetTime().RealDelta());
  if (m_frameRateMode != Mode::Background) Draw();
}

void StatisticsOverlay::Draw() const {
  constexpr size_t frames = TimingStatistics::s_targetFramesPerSecond;
  constexpr float margin = 8, barWidth = 3, width = barWidth * frames, lineHeight = 20, graphHeight = 50;
  const float height =
      lineHeight * (m_frameRateMode == Mode::Basic ? 1 : 2) + (m_frameRateMode == Mode::Full) * graphHeight;
  DebugGui& gui = DebugGui::Of(GetWorld());
  const float bottom = margin + height;

  char text[96];
  const std::string_view form =
      m_frameRateMode == Mode::Basic ? "{0:F0} FPS  {1:F1} ms" : "{0:F0} FPS  {1:F1} ms\n{2:F1} to {3:F1} ms";
  gui.Box({margin, margin, width, height}, FormatTo(text, form, m_frames.FrameRate(), m_frames.Avg() * 1000,
                                                    m_frames.Min() * 1000, m_frames.Max() * 1000));
  for (size_t i = 0; m_frameRateMode == Mode::Full && i < frames; ++i) {
    const float bar = std::min(m_frames.At(i) * 1000, graphHeight);  // one pixel per millisecond
    gui.Fill({margin + float(i) * barWidth, bottom - bar, barWidth - 1, bar}, {0.4f, 1, 0.6f});
  }
}

}  // namespace Zanter
