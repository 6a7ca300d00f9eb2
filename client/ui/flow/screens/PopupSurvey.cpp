#include "client/ui/flow/screens/PopupSurvey.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void PopupSurvey::ClosePopup() {
  if (ScreenManager::Get()->IsScreenOpen(ScreenType::Survey)) Close();
}

void PopupSurvey::SaveSurveySeen() {
  PlayerSlotModule* slots = Main::OnlineManager() ? Main::OnlineManager()->PlayerSlotModule() : nullptr;
  if (!slots) return;
  slots->Preferences().m_CanShowSurveyAgain = false;
  slots->Save(SlotName::Preferences);
}

bool PopupSurvey::BackInternal() {
  ClosePopup();
  return true;
}

void PopupSurvey::Describe(Schema<PopupSurvey>& schema) {
  schema.Calls<&PopupSurvey::ClosePopup, &PopupSurvey::SaveSurveySeen>();
}

}  // namespace Zanter
