#include "client/ui/hud/models/GameModeDataManager.h"

#include "base/binding/DataInterface.h"
#include "base/binding/DependencyInjector.h"
#include "engine/text/Format.h"

#include <cmath>

namespace Zanter {

void IGameModeDataManager::Describe(Schema<IGameModeDataManager>& s) {
  using I = IGameModeDataManager;
  Loomark::Bindable<&I::TeamName, &I::TeamScore, &I::TeamColor, &I::TeamOutline, &I::TeamFontStyle, &I::GameTimerText,
                    &I::ObjectiveText, &I::GameModeStoryText, &I::ObjectiveLogVisibility, &I::GameTimerVisibility,
                    &I::ScoreWidgetVisibility, &I::RecapWidgetVisibility, &I::GameModeStoryVisibility>(s);
}

GameModeDataManager& GameModeDataManager::Get() {
  return dynamic_cast<GameModeDataManager&>(
      *Loomark::DependencyInjector::instance().GetDependency<IGameModeDataManager>());
}

const GameModeDataManager::Team& GameModeDataManager::TeamAt(int row) const {
  static const Team unknown;
  const auto found = m_teams.find(row);
  return found == m_teams.end() ? unknown : found->second;
}

void GameModeDataManager::SetGameTimerValue(float seconds) {
  const float rounded = std::nearbyint(seconds);
  const bool isShown = rounded >= 0 && rounded <= MaxTimer;
  SetAndAnnounce<&I::GameTimerText>(m_GameTimerText,
                                    isShown ? Format("{0}:{1:D2}", int(rounded) / 60, int(rounded) % 60) : "");
}

void GameModeDataManager::Reset() {
  SetGameTimerVisibility(true);
  SetScoreWidgetVisibility(true);
}

}  // namespace Zanter
