#include "client/root/devtools/profiling/OnScreenFPSCounter.h"

#include "engine/canvas/debug/DebugGui.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

/// The seven strokes of a digit. The unit is the width of a digit, the origin its upper left corner.
constexpr std::pair<Vec2, Vec2> Strokes[] = {
    {{0, 0}, {1, 0}},    // a: top
    {{1, 0}, {1, -1}},   // b: upper right
    {{1, -1}, {1, -2}},  // c: lower right
    {{0, -2}, {1, -2}},  // d: bottom
    {{0, -1}, {0, -2}},  // e: lower left
    {{0, 0}, {0, -1}},   // f: upper left
    {{0, -1}, {1, -1}},  // g: middle
};
constexpr std::string_view StrokesOfDigit[] = {"abcdef", "bc",    "abdeg", "abcdg",   "bcfg",
                                               "acdfg",  "cdefg", "abc",   "abcdefg", "abcfg"};

Vec2 InPixels(const DebugGui& gui, Vec2 part) { return Scale({part.x, 1 - part.y}, gui.ScreenSize()); }

}  // namespace

void OnScreenFPSCounter::Describe(Schema<OnScreenFPSCounter>& schema) {
  using T = OnScreenFPSCounter;
  schema.Fields<&T::m_Size, &T::m_Offset, &T::m_BackMinMax, &T::m_BackPadding, &T::m_BackColor>();
}

Colour OnScreenFPSCounter::ColourOf(float frameRate) {
  return frameRate < 60 ? Colour{1, 0, 0} : frameRate < 70 ? Colour{1, 0.92156863f, 0.015686275f} : Colour{0, 1, 0};
}

void OnScreenFPSCounter::EachFrame() { m_DeltaTimeStatistics.Update(GetWorld().GetTime().Delta()); }

void OnScreenFPSCounter::OnDebugDraw() const {
  DebugGui& gui = DebugGui::Of(GetWorld());
  DrawBack(gui);
  const float frameRate = m_DeltaTimeStatistics.FrameRate();
  const int shown = int(std::fmod(frameRate, 1000.0f));
  const int digits[] = {shown / 100, shown / 10 % 10, shown % 10};
  for (int i = 0; i < 3; ++i) AddDigits(gui, digits[i], float(i) * 1.3f * m_Size, ColourOf(frameRate));
}

void OnScreenFPSCounter::DrawBack(DebugGui& gui) const {
  const Vec2 corner = InPixels(gui, m_Offset + Vec2{-m_BackPadding.x, m_BackPadding.y});
  const Vec2 size = Scale(m_BackMinMax + m_BackPadding * 2, gui.ScreenSize());
  gui.Fill({corner.x, corner.y, size.x, size.y}, m_BackColor);
}

void OnScreenFPSCounter::AddDigits(DebugGui& gui, int digit, float offset, Colour colour) const {
  if (size_t(digit) >= std::size(StrokesOfDigit)) return;
  const Vec2 corner = m_Offset + Vec2{offset, 0};
  for (const char stroke : StrokesOfDigit[digit]) {
    const auto& [from, to] = Strokes[stroke - 'a'];
    gui.Line(InPixels(gui, corner + from * m_Size), InPixels(gui, corner + to * m_Size), colour, 2);
  }
}

}  // namespace Zanter
