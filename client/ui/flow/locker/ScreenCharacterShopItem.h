#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class ScreenCharacterShopItem : public BaseScreen {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;

private:
  bool BackInternal() override { return false; }
};

}  // namespace Zanter
