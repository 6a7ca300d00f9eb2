/*
 * Registers the behaviours of the customization screens with the engine's type list, under the
 * module name "Customization". The module is named first and the types are added after it. Nested
 * structs that have a Describe of their own, such as InputValue and FocusPointsCamera, aren't
 * added here; they appear as fields in the schema of the class that contains them.
 */
#include "client/ui/UiTypes.h"

#include "client/ui/customization/CharacterPreview.h"
#include "client/ui/customization/UiCharacterInputControl.h"
#include "client/ui/customization/UiMenuSetupPlayerPreview.h"
#include "client/ui/customization/UiPanelBodyTypes.h"
#include "client/ui/customization/UiPanelFreeLook.h"
#include "client/ui/customization/UiPanelItemPreview.h"
#include "client/ui/customization/UiPanelPlayerCustomization.h"
#include "client/ui/customization/UiPlayerCustomizerHelper.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiCustomizationTypes(Engine::Types& types) {
  types.Module("Customization");
  types.Add<CharacterPreview>();
  types.Add<CharacterPreviewFocusCamera>();
  types.Add<CharacterPreviewRotator>();
  types.Add<UiCharacterInputControl>();
  types.Add<UiInventoryItemContainer>();
  types.Add<UiMenuSetupPlayerPreview>();
  types.Add<UiPanelBodyTypes>();
  types.Add<UiPanelCharacterCustomizationCurrentItem>();
  types.Add<UiPanelFreeLook>();
  types.Add<UiPanelItemPreview>();
  types.Add<UiPanelPlayerCustomization>();
  types.Add<UiPlayerCharacterSetupItem>();
  types.Add<UiPlayerCustomizationItem>();
  types.Add<UiPlayerCustomizerHelper>();
}

}  // namespace Zanter
