#pragma once
#include "client/ui/flow/screens/BaseScreen.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// Covers the screen and blocks all input, including the back input.
class ScreenLoadingBlocker : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  bool SelectFirstSelectable() override { return true; }

private:
  bool BackInternal() override { return true; }
};

}  // namespace Zanter
