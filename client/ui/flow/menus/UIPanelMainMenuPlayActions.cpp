#include "client/ui/flow/menus/UIPanelMainMenuPlayActions.h"

#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/canvas/core/Group.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void UIPanelMainMenuPlayActions::RegisterEvents() {
  m_playModeBtn->m_clicked.Add(Bind<&UIPanelMainMenuPlayActions::PlayModeBtn_OnClick>(this));
  m_playBtn->m_clicked.Add(Bind<&UIPanelMainMenuPlayActions::PlayBtn_OnClick>(this));
}

void UIPanelMainMenuPlayActions::OnUpdate(float) {
  m_canvaGroup->m_takesInput = GetMenuFlow().CanGoToScreen(ScreenType::PlayMenu);
}

void UIPanelMainMenuPlayActions::PlayModeBtn_OnClick() { TryGoToScreen(ScreenType::PlayMenu); }

void UIPanelMainMenuPlayActions::Describe(Schema<UIPanelMainMenuPlayActions>& schema) {
  using T = UIPanelMainMenuPlayActions;
  schema.Fields<&T::m_canvaGroup, &T::m_playModeBtn, &T::m_playBtn>();
}

}  // namespace Zanter
