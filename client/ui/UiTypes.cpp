#include "client/ui/UiTypes.h"

namespace Zanter {

void AddUiTypes(Engine::Types& types) {
  AddUiBindingTypes(types);
  AddUiCustomizationTypes(types);
  AddUiDiagnosticsTypes(types);
  AddUiFlowTypes(types);
  AddUiHudTypes(types);
  AddUiInputTypes(types);
  AddUiKitTypes(types);
  AddUiOnlineTypes(types);
  AddUiSoundTypes(types);
  AddUiWidgetsTypes(types);
}

}  // namespace Zanter
