#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "shared/ui_toolkit/localization/ComposedText.h"

namespace Zanter {

/// Lets the player choose a character. All its content is bound to the WeaponSelectionUIDataManager.
class ScreenCharacterSelection : public BaseScreen {
  bool BackInternal() override;
  void RegisterEvents() override;

  ComposedText m_weaponName;
};

}  // namespace Zanter
