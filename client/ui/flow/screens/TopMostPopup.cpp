#include "client/ui/flow/screens/TopMostPopup.h"

#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/events/Selection.h"
#include "engine/input/Input.h"
#include "shared/input/InputActionIds.h"

namespace Zanter {

void TopMostPopup::SetupCanvas(Ref<Camera> uiCamera) {
  BaseScreen::SetupCanvas(uiCamera);
  GetNode().Find<Canvas>(In::Children)->m_order = CanvasOrder;
}

void TopMostPopup::RegisterEvents() {
  ScreenManager::Get()->EnableMouse(true);
  GetInput().WhenPressed(InputActionIds::MenuA).Add(Bind(this, [this](int) {
    // If a button of the popup is selected, the confirm input presses that button instead. Otherwise, confirming "No"
    // would mean yes.
    const Ref<Node>& selected = GetSelection().Get();
    const bool isOnButton = selected && selected->IsWithin(GetNode());
    if (!isOnButton && Group::TakesInput(GetNode())) OnInputUISubmit();
  }));
}

void TopMostPopup::UnregisterEvents() { GetInput().WhenPressed(InputActionIds::MenuA).RemoveAllOf(this); }

}  // namespace Zanter
