#include "client/ui/UiTypes.h"

#include "client/ui/kit/KitComponents.h"
#include "client/ui/kit/Plate.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiKitTypes(Engine::Types& types) {
  types.Module("UiToolkit");
  types.Add<ActionHint>();
  types.Add<Caption>();
  types.Add<KeepSelection>();
  types.Add<Plate>();
  types.Add<WidgetLook>();
}

}  // namespace Zanter
