/*
 * Adds the customization types to the engine's type registry, under one module name. The first
 * group holds mostly the data that describes looks, along with the manager and the baker that work
 * with it; the second holds the preview and the panels around it. A new type needs its own line
 * here, and its header among the includes so that its name is known.
 */
#include "client/ClientTypes.h"
#include "client/customization/baking/SkaterBaker.h"
#include "client/customization/data/CharacterPhysicalAspectData.h"
#include "client/customization/data/CustomizableItem.h"
#include "client/customization/data/OnlineCustomizationSettings.h"
#include "client/customization/data/Package.h"
#include "client/customization/data/Part.h"
#include "client/customization/data/Preset.h"
#include "client/customization/data/TeamCustomizationSettings.h"
#include "client/customization/data/ToneCombination.h"
#include "client/customization/dressing/CustomizationManager.h"
#include "client/customization/preview/CharacterPreview.h"
#include "client/customization/preview/CustomizationPanel.h"
#include "client/customization/preview/UiPlayerCustomizerHelper.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddCustomizationTypes(Engine::Types& types) {
  // Comes before the types, so that the module is named by the time they are added.
  types.Module("Customization");
  types.Add<CharacterPhysicalAspectData>();
  types.Add<OnlineCustomizationSettings>();
  types.Add<CustomizationManager>();
  types.Add<CustomizationSocketBodyPart>();
  types.Add<Package>();
  types.Add<Part>();
  types.Add<Preset>();
  types.Add<TeamCustomizationDescriptor>();
  types.Add<TeamCustomizationSettings>();
  types.Add<ToneCombination>();
  types.Add<CustomizableItem>();
  types.Add<PaletteDescription>();
  types.Add<SkaterBaker>();
  types.Add<SurfaceDefinition>();

  types.Add<CharacterPreview>();
  types.Add<CharacterPreviewFocusCamera>();
  types.Add<CharacterPreviewRotator>();
  types.Add<UiCharacterInputControl>();
  // A template is no type until it has its arguments, so this adds one instantiation. The same
  // container with another item or value type would be a different type and need a line of its
  // own.
  types.Add<UiItemContainer<UiPlayerCustomizationItem, std::optional<InventoryItem>>>();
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
