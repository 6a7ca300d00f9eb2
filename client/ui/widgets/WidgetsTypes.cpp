#include "client/ui/UiTypes.h"

#include "client/ui/customization/UiPanelPlayerCustomization.h"
#include "client/ui/online/ShopWidgets.h"
#include "client/ui/widgets/DisplayWidgets.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/PlacementWidgets.h"
#include "client/ui/widgets/Scrolling.h"
#include "client/ui/widgets/Selectors.h"
#include "client/ui/widgets/Tabs.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiWidgetsTypes(Engine::Types& types) {
  types.Module("Customization");
  types.Add<UiItemContainer<UiPlayerCustomizationItem, std::optional<InventoryItem>>>();

  types.Module("Online");
  types.Add<UiItemContainer<UiShopOffer, std::optional<ShopOffer>>>();

  types.Module("UiToolkit");
  types.Add<LayerSelectable>();
  types.Add<LayerSelectionManager>();
  types.Add<ScrollRectAutoScroll>();
  types.Add<StringStepper>();
  types.Add<UITabsDynamic>();
  types.Add<UiScrollableObject>();
  types.Add<UiZanterTabItem>();
  types.Add<ZanterButton>();
  types.Add<ZanterComboBox>();
  types.Add<ZanterDropdownAutocomplete>();
  types.Add<ZanterSlider>();
  types.Add<CopyToClipboard>();
  types.Add<DragUIComponent>();
  types.Add<DynamicObject>();
  types.Add<FollowObjectUIComponent>();
  types.Add<RaycastMaskFilter>();
  types.Add<UIAnchorSelector>();
  types.Add<UIToggleableButtonIcon>();
  types.Add<UiRotatingText>();
  types.Add<UiZanterVideoPlayer>();
}

}  // namespace Zanter
