#pragma once
#include "client/ui/customization/UiCharacterInputControl.h"
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/world/Routine.h"

namespace Zanter {

/// While this panel is active, players can look at their skater from any side.
class UiPanelFreeLook : public UIBehaviour {
public:
  static void Describe(Schema<UiPanelFreeLook>& schema);

private:
  void WhenEnabled() override;

  Ref<UiCharacterInputControl> m_uiCharacterInputControl;
};

}  // namespace Zanter
