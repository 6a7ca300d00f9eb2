#include "client/ui/flow/menus/UIMusicPlayerDisplay.h"

#include "engine/canvas/core/Canvases.h"
#include "engine/world/World.h"

namespace Zanter {

void UIMusicPlayerDisplay::Initialization() {
  m_nameRectTransform = RectTransform::Of(m_songName->GetNode());
  m_cloneTextObject = m_songName->GetWorld().Instantiate(m_songName, {.m_parent = &m_songName->GetNode()});
  m_cloneRectTransform = RectTransform::Of(m_cloneTextObject->GetNode());
  SetupDisplay();
}

void UIMusicPlayerDisplay::OnSongChanged(std::string_view songName) {
  m_songName->SetText(songName);
  SetupDisplay();
}

void UIMusicPlayerDisplay::OnUpdate(float deltaTime) {
  if (ScreenSize() != m_screenSize) SetupDisplay();
  if (m_songName->Text() != m_cloneTextObject->Text()) ResetSongText();
  if (m_shouldScroll) ScrollTheText(deltaTime);
}

void UIMusicPlayerDisplay::SetupDisplay() {
  m_screenSize = ScreenSize();
  startPosition = m_nameRectTransform->m_offset;
  RectTransform& copy = *m_cloneRectTransform;
  copy.m_anchorMin = copy.m_anchorMax = copy.m_pivot = {0, 0.5f};
  copy.GetNode().SetLocalScale(Vec3::One);
  ResetSongText();
}

void UIMusicPlayerDisplay::ResetSongText() {
  m_songNameWidth = m_songName->PreferredWidth();
  m_shouldScroll = m_songNameWidth > m_parentWidth;
  m_cloneTextObject->SetText(m_songName->Text());
  m_cloneTextObject->SetEnabled(m_shouldScroll);
  m_cloneRectTransform->m_offset = {m_songNameWidth, 0};
  m_scrollPosition = 0;
  m_nameRectTransform->m_offset = {0, startPosition.y};
}

void UIMusicPlayerDisplay::ScrollTheText(float deltaTime) {
  m_nameRectTransform->m_offset = {std::fmod(-m_scrollPosition, m_songNameWidth), startPosition.y};
  m_scrollPosition += m_scrollSpeed * 10 * deltaTime;
}

Vec2 UIMusicPlayerDisplay::ScreenSize() const { return Canvases::Of(m_songName->GetWorld()).ScreenSize(); }

}  // namespace Zanter
