/*
 * Each time the panel is enabled, it activates the FreeLook setup, gives that setup to the input
 * control with rotation, zoom and panning on, and turns off the overlay's top bar.
 */
#include "client/ui/customization/UiPanelFreeLook.h"

#include "client/ui/flow/manager/MenuFlow.h"

namespace Zanter {

void UiPanelFreeLook::WhenEnabled() {
  UIBehaviour::WhenEnabled();
  if (Menu::Get()) Menu::Get()->ActivateSetup(Menu::MenuSetup::FreeLook);
  m_uiCharacterInputControl->Initialize(UiMenuSetupPlayerPreview::Find(Menu::MenuSetup::FreeLook), true, true, true);
  MenuFlow::DisplayOverlayTopBar(false);
}

void UiPanelFreeLook::Describe(Schema<UiPanelFreeLook>& schema) {
  schema.Fields<&UiPanelFreeLook::m_uiCharacterInputControl>();
}

}  // namespace Zanter
