/*
 * Registers the data binding classes with the type table: first managers and bind types, then
 * model views and binders, and last the helper and gallery tables. Each class has its own call.
 */
#include "client/ClientTypes.h"
#include "client/binding/binders/GameBinders.h"
#include "client/binding/binders/LibraryBinders.h"
#include "client/binding/core/DataManagerFactory.h"
#include "client/binding/tables/GalleryDataManager.h"
#include "client/binding/tables/HelperFunctions.h"
#include "engine/type/Types.h"

namespace Zanter {

// The classes may come from Loomark or Zanter. Where both have a name, Zanter's is taken, since it
// hides what the using directive brings in.
void AddBindingTypes(Engine::Types& types) {
  using namespace Loomark;
  types.Module("Binding");
  types.Add<AssemblyManager>();
  // Mock and Real are both registered, so either can be named; the choice between them isn't made
  // here.
  types.Add<DataManagerFactoryMock>();
  types.Add<DataManagerFactoryReal>();
  types.Add<CompiledBinders>();
  types.Add<BoolBindType>();
  types.Add<IntBindType>();
  types.Add<FloatBindType>();
  types.Add<ColorBindType>();
  types.Add<StringBindType>();
  types.Add<SpriteBindType>();
  types.Add<TextureBindType>();
  types.Add<EngineObjectBindType>();
  types.Add<EngineTransformBindType>();
  types.Add<OnEnableTimerBindType>();
  types.Add<NullBindType>();
  types.Add<LMEventRegisterBindType>();
  types.Add<LMVoidBindType>();
  types.Add<BaseModelView>();
  types.Add<KeyBoundModelView>();
  // From ActiveSwitch on, the binders follow the alphabet up to ToggleBinder2.
  types.Add<BaseBinder>();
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
  types.Add<LMEventBaseBinder>();
  types.Add<LMEventSetActiveBinder>();
  types.Add<OnDisableBinder>();
  types.Add<OnEnableBinder>();
  // Not the same type as OnEnableTimerBindType above, despite the close names; both entries are
  // needed.
  types.Add<OnEnabledTimer>();
  types.Add<PointsToTextBinder>();
  types.Add<StringKeyModelViewBinder>();
  types.Add<ToggleBinder2>();
  // The interfaces have entries of their own beside the classes named after them.
  types.Add<IHelperFunctions>();
  types.Add<HelperFunctions>();
  types.Add<IGalleryDataManager>();
  types.Add<GalleryDataManager>();
}

}  // namespace Zanter
