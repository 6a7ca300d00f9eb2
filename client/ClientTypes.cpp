#include "client/ClientTypes.h"

#include "client/foundation/math/shapes/SimpleShape.h"
#include "client/foundation/utils/Autodestruct.h"
#include "client/foundation/utils/FollowObject.h"
#include "client/foundation/utils/FollowTargetLateUpdate.h"
#include "client/foundation/utils/InterpolatedTransform.h"
#include "client/foundation/utils/KillAtStart.h"
#include "client/foundation/utils/ReferencedObject.h"
#include "client/startup/boot/ArenaDescriptor.h"
#include "client/startup/boot/AvailableScenesData.h"
#include "client/startup/boot/GlobalConfigsAsset.h"
#include "client/startup/boot/VersionWatermarked.h"
#include "client/startup/results/ResultErrorUIMap.h"
#include "engine/type/Types.h"

namespace Zanter {

using namespace Tessaryn::SimpleShape;
using Tessaryn::Utilities::ReferencedObject;

void AddClientTypes(Types& types) {
  types.Module("Foundation")
      .Add<Autodestruct, FollowObject, FollowTargetLateUpdate, InterpolatedTransform, KillAtStart, ReferencedObject,
           SimpleShapeBox, SimpleShapePath, SimpleShapeSphere>();
  types.Module("Startup")
      .Add<ArenaDescriptor, AvailableScenesData, GlobalConfigsAsset, ResultErrorUIMap, VersionWatermarked>();
}

}  // namespace Zanter
