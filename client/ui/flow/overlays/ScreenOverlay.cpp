#include "client/ui/flow/overlays/ScreenOverlay.h"

#include "client/ui/flow/screens/TabPanels.h"
#include "client/ui/flow/social/UIPanelOverlayPartySystem.h"
#include "engine/canvas/core/Group.h"
#include "engine/type/Schema.h"

namespace Zanter {

void ScreenOverlay::Describe(Schema<ScreenOverlay>& schema) {
  schema.Fields<&ScreenOverlay::m_canvaTopbar, &ScreenOverlay::m_panelParty, &ScreenOverlay::m_panelNavigation>();
}

void ScreenOverlay::DisplayTopBar(bool shouldDisplay) {
  m_canvaTopbar->m_opacity = shouldDisplay ? 1 : 0;
  m_canvaTopbar->m_takesInput = m_canvaTopbar->m_stopsPointer = shouldDisplay;
}

bool ScreenOverlay::IsFocus() const { return m_panelParty->IsNavGroupOpened(); }

bool ScreenOverlay::SelectFirstSelectable() {
  if (!IsFocus()) return BaseScreen::SelectFirstSelectable();
  m_panelParty->UpdateSelectedNavGroupDisplay(0);
  return true;
}

}  // namespace Zanter
