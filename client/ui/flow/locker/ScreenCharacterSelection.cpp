#include "client/ui/flow/locker/ScreenCharacterSelection.h"

#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenCharacterSelection::RegisterEvents() {
  m_weaponName.Compose(Bind(this, [] {
    if (Main::Instance) UIManager::Get().WeaponSelectionUIDataManager()->RefreshWeaponName();
  }));
}

bool ScreenCharacterSelection::BackInternal() {
  const bool endsSearch = ScreenManager::Get()->IsScreenOpen(ScreenType::Loading);
  if (!endsSearch) ScreenManager::Get()->ChangeScreen(ScreenType::MainMenu);
  return true;
}

}  // namespace Zanter
