#pragma once
#include "engine/canvas/core/Rect.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

using namespace Engine;

/// Lets a song's name that is too wide for its box run through it, followed by a copy of itself. Its owner calls
/// Initialization once, and OnUpdate in each frame. The label hangs on the left edge of a box that clips it.
class UIMusicPlayerDisplay {
public:
  explicit UIMusicPlayerDisplay(Ref<Label> songName) : m_songName(songName) {}

  void Initialization();
  void OnSongChanged(std::string_view songName);
  void OnUpdate(float deltaTime);
  void TearDown() {}  // the copy goes with the label

private:
  static constexpr float m_scrollSpeed = 5;    // tens of units in a second
  static constexpr float m_parentWidth = 210;  // units

  void SetupDisplay();
  void ResetSongText();
  void ScrollTheText(float deltaTime);
  Vec2 ScreenSize() const;

  Ref<Label> m_songName, m_cloneTextObject;
  Ref<Rect> m_nameRectTransform, m_cloneRectTransform;
  bool m_shouldScroll = false;
  float m_scrollPosition = 0, m_songNameWidth = 0;
  Vec2 startPosition, m_screenSize;
};

}  // namespace Zanter
