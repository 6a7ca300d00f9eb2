#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

/// Base class of the popups above all layers. They show the mouse cursor. The confirm input presses the popup's
/// selected button, or calls OnInputUISubmit if none is selected. It does nothing while the popup fades in or out.
class TopMostPopup : public BaseScreen {
public:
  static constexpr int CanvasOrder = 200;
  bool SelectFirstSelectable() override { return ClearSelection(); }

protected:
  virtual void OnInputUISubmit() = 0;
  void SetupCanvas(Ref<Camera> uiCamera) override;
  void RegisterEvents() override;
  void UnregisterEvents() override;
};

}  // namespace Zanter
