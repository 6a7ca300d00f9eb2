#pragma once
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/text/Label.h"

namespace Zanter {

using namespace Engine;

/// Scrolls a song's name in a loop if it is too wide for its box. The owner calls Initialization once and OnUpdate in
/// each frame. The label must be anchored to the left edge of a box that clips it.
class UIMusicPlayerDisplay {
public:
  explicit UIMusicPlayerDisplay(Ref<Label> songName) : m_songName(songName) {}

  void Initialization();
  void OnSongChanged(std::string_view songName);
  void OnUpdate(float deltaTime);
  void TearDown() {}  // does nothing: the copy is destroyed together with the label

private:
  static constexpr float m_scrollSpeed = 5;    // in tens of units per second
  static constexpr float m_parentWidth = 210;  // in units

  void SetupDisplay();
  void ResetSongText();
  void ScrollTheText(float deltaTime);
  Vec2 ScreenSize() const;

  Ref<Label> m_songName, m_cloneTextObject;  // the clone follows the name, so that the text repeats without a gap
  Ref<RectTransform> m_nameRectTransform, m_cloneRectTransform;
  bool m_shouldScroll = false;
  float m_scrollPosition = 0, m_songNameWidth = 0;
  Vec2 startPosition, m_screenSize;
};

}  // namespace Zanter
