#pragma once
#include "client/root/devtools/profiling/TimingStatistics.h"
#include "engine/math/Colour.h"
#include "engine/math/Vec2.h"
#include "engine/object/Component.h"

namespace Engine {
class DebugGui;
}

namespace Zanter {
using namespace Engine;

/// Displays the frame rate as three seven-segment digits, which need no font. They are red below 60 FPS, yellow below
/// 70, and green otherwise.
class OnScreenFPSCounter : public Component {
public:
  void Toggle() { SetEnabled(!IsEnabled()); }
  static constexpr bool ShouldShowFPSCounterUI() { return true; }
  static Colour ColourOf(float frameRate);

  static void Describe(Schema<OnScreenFPSCounter>& schema);

private:
  void EachFrame() override;
  void EachLateFrame() override { OnDebugDraw(); }

  void OnDebugDraw() const;
  void DrawBack(DebugGui& gui) const;
  void AddDigits(DebugGui& gui, int digit, float offset, Colour colour) const;

  // Fractions of the screen size, measured from the lower left corner.
  float m_Size = 0.02f;           // width of a digit, and half of its height
  Vec2 m_Offset{0.3f, 0.7f};      // upper left corner of the first digit
  Vec2 m_BackMinMax{0.1f, 0.1f};  // size of the background without the padding
  Vec2 m_BackPadding{0.01f, 0.01f};
  Colour m_BackColor{0, 0, 0};

  TimingStatistics m_DeltaTimeStatistics;
};

}  // namespace Zanter
