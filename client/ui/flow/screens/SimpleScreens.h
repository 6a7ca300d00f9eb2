#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

/// A screen whose content consists only of data bindings. Its file can define where the back input leads, with a
/// BackAction.
class SimpleScreen : public BaseScreen {
protected:
  bool BackInternal() override { return false; }
};

class ScreenTermsAndConditions : public SimpleScreen {};
class ScreenBetaDisclaimer : public SimpleScreen {};
class ScreenBasicGameplayControls : public SimpleScreen {};
class ScreenWeaponTutorial : public SimpleScreen {};
class ScreenFTUENameInput : public SimpleScreen {};
class ScreenSponsors : public SimpleScreen {};
class ScreenCharacterPhysicalSetup : public SimpleScreen {};
class ScreenPlayerCustomization : public SimpleScreen {};

}  // namespace Zanter
