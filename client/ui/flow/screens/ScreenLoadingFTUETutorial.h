#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class ScreenLoadingFTUETutorial : public BaseScreen {
  bool BackInternal() override { return false; }
};

}  // namespace Zanter
