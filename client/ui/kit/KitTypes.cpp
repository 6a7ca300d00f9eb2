#include "client/ui/UiTypes.h"

#include "client/ui/kit/ActionHint.h"
#include "client/ui/kit/Caption.h"
#include "client/ui/kit/KeepSelection.h"
#include "client/ui/kit/Plate.h"
#include "client/ui/kit/WidgetLook.h"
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
