#include "client/ui/UiTypes.h"

#include "client/ui/binding/binders/GameBinders.h"
#include "client/ui/binding/binders/LibraryBinders.h"
#include "client/ui/binding/tables/CompiledBinders.h"
#include "client/ui/binding/tables/GalleryDataManager.h"
#include "client/ui/binding/tables/HelperFunctions.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiBindingTypes(Engine::Types& types) {
  using namespace Loomark;
  types.Module("Binding");
  types.Add<CompiledBinders>();
  types.Add<ActiveSwitch>();
  types.Add<BoolComponentSetActiveBinder>();
  types.Add<BoolSetActiveBinder>();
  types.Add<ButtonInteractableBinder>();
  types.Add<CallOnTrueBinder>();
  types.Add<DistanceToTextBinder>();
  types.Add<FontStyleToFontBinder>();
  types.Add<GameTimeToTextBinder>();
  types.Add<IntKeyModelViewBinder>();
  types.Add<KeyTypeSpawnerBinder>();
  types.Add<LMEventSetActiveBinder>();
  types.Add<OnDisableBinder>();
  types.Add<OnEnableBinder>();
  types.Add<PointsToTextBinder>();
  types.Add<StringKeyModelViewBinder>();
  types.Add<ToggleBinder2>();
  types.Add<IHelperFunctions>();
  types.Add<HelperFunctions>();
  types.Add<IGalleryDataManager>();
  types.Add<GalleryDataManager>();
}

}  // namespace Zanter
