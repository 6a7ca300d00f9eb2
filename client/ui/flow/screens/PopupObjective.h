#pragma once
#include "client/ui/flow/screens/GameplayPopup.h"

namespace Zanter {

/// Shows the name of an objective for a limited time.
class PopupObjective : public GameplayPopup {
public:
  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
};

}  // namespace Zanter
