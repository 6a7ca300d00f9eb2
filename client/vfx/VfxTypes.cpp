#include "client/ClientTypes.h"
#include "client/vfx/options/GraphicsOptionsManager.h"
#include "client/vfx/options/PostProcessQualitySwitcher.h"
#include "client/vfx/options/SubsurfaceScatteringController.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddVfxTypes(Engine::Types& types) {
  types.Module("Vfx");
  types.Add<GraphicsOptionsManager>();
  types.Add<PostProcessQualitySwitcher>();
  types.Add<SubsurfaceScatteringController>();
}

}  // namespace Zanter
