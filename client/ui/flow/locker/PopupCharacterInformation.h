#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

namespace Zanter {

class PopupCharacterInformation : public BaseScreen {
public:
  bool SelectFirstSelectable() override { return ClearSelection(); }

private:
  bool BackInternal() override;
};

}  // namespace Zanter
