#include "client/ui/flow/screens/GoToScreenOnClick.h"

#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/type/Schema.h"

namespace Zanter {

void GoToScreenOnClick::Go() {
  IMenuNavigation* menus = ScreenManager::Get()->m_menuNavigation;
  if (menus && menus->CanGoToScreen(m_screen)) menus->GoToScreen(m_screen);
}

void GoToScreenOnClick::WhenWoken() {
  if (const Ref<Button> button = GetNode().Find<Button>()) button->m_clicked.Add(Bind<&GoToScreenOnClick::Go>(this));
}

void GoToScreenOnClick::Describe(Schema<GoToScreenOnClick>& schema) {
  schema.Fields<&GoToScreenOnClick::m_screen>().Calls<&GoToScreenOnClick::Go>();
}

}  // namespace Zanter
