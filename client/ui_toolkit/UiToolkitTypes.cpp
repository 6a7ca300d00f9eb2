#include "client/ClientTypes.h"
#include "client/ui_toolkit/kit/KitComponents.h"
#include "client/ui_toolkit/kit/Plate.h"
#include "client/ui_toolkit/localization/LocalizedText.h"
#include "client/ui_toolkit/widgets/DisplayWidgets.h"
#include "client/ui_toolkit/widgets/ItemLists.h"
#include "client/ui_toolkit/widgets/PlacementWidgets.h"
#include "client/ui_toolkit/widgets/Scrolling.h"
#include "client/ui_toolkit/widgets/Selectors.h"
#include "client/ui_toolkit/widgets/Tabs.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiLibraryTypes(Engine::Types& types);

void AddUiToolkitTypes(Engine::Types& types) {
  AddUiLibraryTypes(types);
  types.Module("UiToolkit");
  types.Add<Tessaryn::Localization::LocalizationDBData>();
  types.Add<Tessaryn::Localization::LocalizedText>();
  types.Add<LocalizedUIText>();
  types.Add<LocalizedWorldText>();
  types.Add<ActionHint>();
  types.Add<BackOnClick>();
  types.Add<Caption>();
  types.Add<KeepSelection>();
  types.Add<Plate>();
  types.Add<WidgetLook>();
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
