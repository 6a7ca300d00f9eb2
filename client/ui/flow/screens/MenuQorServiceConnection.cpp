#include "client/ui/flow/screens/MenuQorServiceConnection.h"

#include "base/binding/DependencyInjector.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void MenuQorServiceConnection::OnUpdate(float) {
  const ScreenManager& screens = *ScreenManager::Get();
  const bool isPopupOpen =
      screens.IsScreenOpen(ScreenType::Generic) || screens.IsScreenOpen(ScreenType::PopupModalConfirmation);
  if (m_hasConnected || isPopupOpen) return;
  m_hasConnected = true;
  Loomark::DependencyInjector::instance().GetDependency<IQorServicesUIDataManager>()->AutoConnectIfPossible();
}

bool MenuQorServiceConnection::BackInternal() {
  IMenuDataManager::Get().ShowQuitGameConfirmation();
  return true;
}

}  // namespace Zanter
