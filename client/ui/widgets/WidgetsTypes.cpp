#include "client/ui/UiTypes.h"

#include "client/ui/customization/UiPanelPlayerCustomization.h"
#include "client/ui/online/UiShopOffer.h"
#include "client/ui/widgets/CopyToClipboard.h"
#include "client/ui/widgets/DynamicObject.h"
#include "client/ui/widgets/ItemLists.h"
#include "client/ui/widgets/PlacementWidgets.h"
#include "client/ui/widgets/RaycastMaskFilter.h"
#include "client/ui/widgets/ScrollRectAutoScroll.h"
#include "client/ui/widgets/StringStepper.h"
#include "client/ui/widgets/UITabsDynamic.h"
#include "client/ui/widgets/UIToggleableButtonIcon.h"
#include "client/ui/widgets/UiRotatingText.h"
#include "client/ui/widgets/UiScrollableObject.h"
#include "client/ui/widgets/UiZanterTabItem.h"
#include "client/ui/widgets/UiZanterVideoPlayer.h"
#include "client/ui/widgets/ZanterButton.h"
#include "client/ui/widgets/ZanterComboBox.h"
#include "client/ui/widgets/ZanterDropdownAutocomplete.h"
#include "client/ui/widgets/ZanterSlider.h"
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
