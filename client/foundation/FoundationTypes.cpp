/*
 * Adds the foundation's components, shapes and their data to the engine's types, under one module
 * name. The types come from several namespaces but share this one list, so a new one needs both
 * its header above and a line in the function.
 */
#include "client/ClientTypes.h"
#include "client/foundation/components/Autodestruct.h"
#include "client/foundation/components/EngineEventDispatcher.h"
#include "client/foundation/components/FollowObject.h"
#include "client/foundation/components/FollowTargetLateUpdate.h"
#include "client/foundation/components/InterpolatedTransform.h"
#include "client/foundation/components/KillAtStart.h"
#include "client/foundation/components/PolyLine.h"
#include "client/foundation/components/ReferencedObject.h"
#include "client/foundation/core/ZanterBehaviourManagerWrapper.h"
#include "client/foundation/math/shapes/SimpleShape.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddFoundationTypes(Engine::Types& types) {
  // The module is named before the first type is added.
  types.Module("Foundation");
  // The list is in alphabetical order of the names as written here, with their namespaces.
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
}

}  // namespace Zanter
