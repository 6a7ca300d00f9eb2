#pragma once
#include "client/ui/flow/screens/SimpleScreens.h"

namespace Engine {
class Group;
}

namespace Zanter {

class UIPanelOverlayNavigation;
class UIPanelOverlayPartySystem;

/// The top bar of the menus, with the navigation tabs and the party.
class ScreenOverlay : public SimpleScreen {
public:
  /// While the bar is hidden, clicks pass through it.
  void DisplayTopBar(bool shouldDisplay);
  bool SelectFirstSelectable() override;
  bool IsFocus() const override;
  static void Describe(Schema<ScreenOverlay>& schema);

private:
  Ref<Group> m_canvaTopbar;
  Ref<UIPanelOverlayPartySystem> m_panelParty;
  Ref<UIPanelOverlayNavigation> m_panelNavigation;
};

}  // namespace Zanter
