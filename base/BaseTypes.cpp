#include "base/BaseTypes.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/BaseBinder.h"
#include "base/binding/BaseModelView.h"
#include "base/binding/BindTypes.h"
#include "base/binding/DataManagerFactory.h"
#include "base/binding/EventBinders.h"
#include "base/components/Autodestruct.h"
#include "base/components/EngineEventDispatcher.h"
#include "base/components/FollowObject.h"
#include "base/components/FollowTargetLateUpdate.h"
#include "base/components/InterpolatedTransform.h"
#include "base/components/KillAtStart.h"
#include "base/components/PolyLine.h"
#include "base/components/ReferencedObject.h"
#include "base/core/ZanterBehaviourManagerWrapper.h"
#include "base/debug/Scrutel.h"
#include "base/math/shapes/SimpleShape.h"
#include "base/results/ResultErrorUIMap.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddBaseTypes(Engine::Types& types) {
  using namespace Loomark;
  types.Module("Binding");
  types.Add<AssemblyManager>();
  types.Add<DataManagerFactoryMock>();
  types.Add<DataManagerFactoryReal>();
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
  types.Add<BaseBinder>();
  types.Add<LMEventBaseBinder>();
  types.Add<OnEnabledTimer>();

  types.Module("Devtools");
  types.Add<Scrutel::ScrutelManagerBehaviour, Scrutel::TrackComponent>();

  types.Module("Foundation");
  types.Add<Autodestruct>();
  types.Add<EngineEventDispatcher>();
  types.Add<FollowObject>();
  types.Add<FollowTargetLateUpdate>();
  types.Add<InterpolatedTransform>();
  types.Add<KillAtStart>();
  types.Add<PolyLine>();
  types.Add<PolyLineData>();
  types.Add<Tessaryn::SimpleShape::SimpleShapeBox>();
  types.Add<Tessaryn::SimpleShape::SimpleShapePath>();
  types.Add<Tessaryn::SimpleShape::SimpleShapeSphere>();
  types.Add<Tessaryn::Utilities::ReferencedObject>();
  types.Add<ZanterBehaviourManagerWrapper>();

  types.Module("Startup");
  types.Add<ResultErrorUIMap>();
}

}  // namespace Zanter
