#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Engine {
class Animator;
}

namespace Zanter {

class ZanterButton;

/// Makes the button on the same node go back in the menu flow.
class ScreenComponentBackButton : public UIBehaviour {
public:
  void OnBackButtonPressed();
  static void Describe(Schema<ScreenComponentBackButton>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;

  Ref<ZanterButton> m_backButton;
};

/// Connects two buttons that set and clear the flag "FreeLook" of an animator.
class ScreenComponentFreeLook : public UIBehaviour {
public:
  void SetState(bool freeLookActive);
  static void Describe(Schema<ScreenComponentFreeLook>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override;

  Ref<Animator> m_animator;
  Ref<ZanterButton> FreeLookOnButton, FreeLookOffButton;
};

/// Opens a screen when the component wakes.
class ScreenOpener : public UIBehaviour {
public:
  static void Describe(Schema<ScreenOpener>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;

  ScreenType m_Screen{};
};

}  // namespace Zanter
