#include "client/ui/flow/screens/ScreenLoadingBlocker.h"

#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void ScreenLoadingBlocker::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  ClearSelection();
}

}  // namespace Zanter
