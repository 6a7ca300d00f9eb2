#include "client/ui/flow/locker/PopupCharacterInformation.h"

#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

bool PopupCharacterInformation::BackInternal() {
  ScreenManager::Get()->CloseScreen(ScreenType::CharacterInformation);
  return true;
}

}  // namespace Zanter
