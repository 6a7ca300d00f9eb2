#include "client/ui/flow/screens/GameplayPopup.h"

#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/Routine.h"
#include "shared/match/effects/ScreenEffects.h"

namespace Zanter {

void GameplayPopup::SetTitle(const PopupGameModeEffect& effect) {
  m_Title->SetText(PopupText(effect.m_DebugPopupTitle, effect.m_PopupTitleTevraID));
}

void GameplayPopup::SetDescription(const PopupGameModeEffect& effect) {
  m_Description->SetText(PopupText(effect.m_DebugPopupMessage, effect.m_PopupMessageTevraID));
}

void GameplayPopup::Describe(Schema<GameplayPopup>& schema) {
  schema.Fields<&GameplayPopup::m_Title, &GameplayPopup::m_Description>();
}

}  // namespace Zanter
