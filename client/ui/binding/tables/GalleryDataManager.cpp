/*
 * Changes the gallery's values and announces them to the bindings. A new value is stored before
 * its announcement, so a binding that reads it back in response gets the new one.
 */
#include "client/ui/binding/tables/GalleryDataManager.h"

namespace Zanter {

void IGalleryDataManager::Describe(Schema<IGalleryDataManager>& s) {
  using I = IGalleryDataManager;
  Loomark::Bindable<&I::Points, &I::Health, &I::IsReady, &I::PlayerName, &I::TeamName, &I::TeamColor, &I::TeamFontStyle,
                    &I::Marker, &I::Scored, &I::AddPoint, &I::SetPoints, &I::SetReady, &I::SetPlayerName>(s);
}

Loomark::LMVoid GalleryDataManager::AddPoint() {
  // Raised before the count changes: a listener that reads Points here still sees 3 when the call
  // will make it 4.
  m_scored.Invoke();
  return SetPoints(m_points + 1);
}

Loomark::LMVoid GalleryDataManager::SetPoints(int points) {
  m_points = points;
  CallOnChanged<&IGalleryDataManager::Points>();
  // Health and Marker are computed from m_points, so they change with it and need their own
  // announcements.
  CallOnChanged<&IGalleryDataManager::Health>();
  CallOnChanged<&IGalleryDataManager::Marker>();
  return {};
}

Loomark::LMVoid GalleryDataManager::SetReady(bool isReady) {
  SetAndAnnounce<&IGalleryDataManager::IsReady>(m_isReady, isReady);
  return {};
}

Loomark::LMVoid GalleryDataManager::SetPlayerName(std::string_view name) {
  SetAndAnnounce<&IGalleryDataManager::PlayerName>(m_playerName, name);
  return {};
}

}  // namespace Zanter
