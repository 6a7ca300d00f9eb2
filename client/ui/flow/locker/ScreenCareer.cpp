#include "client/ui/flow/locker/ScreenCareer.h"

#include "client/ui/flow/manager/MenuAccess.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenCareer::RegisterEvents() {
  m_btnProfile->m_clicked.Add(Bind(this, [] { ScreenManager::Get()->ShowPopupGeneric(PopupType::InfoNotAvailable); }));
  m_btnLeaderboard->m_clicked.Add(Bind(this, [] { TryGoToScreen(ScreenType::Leaderboard); }));
}

void ScreenCareer::UnregisterEvents() {
  for (const Ref<ZanterButton>& button : {m_btnProfile, m_btnLeaderboard}) {
    if (button) button->m_clicked.Clear();
  }
}

void ScreenCareer::Describe(Schema<ScreenCareer>& schema) {
  schema.Fields<&ScreenCareer::m_btnProfile, &ScreenCareer::m_btnLeaderboard>();
}

}  // namespace Zanter
