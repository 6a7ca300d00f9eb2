#include "client/ui/flow/locker/ScreenCharacterShopItem.h"

#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "client/ui/flow/locker/Menu.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenCharacterShopItem::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (Menu::Get()) Menu::Get()->PlayerCustomizer()->ReinitializeCustomization(false);
}

}  // namespace Zanter
