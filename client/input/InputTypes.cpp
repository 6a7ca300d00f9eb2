#include "client/ClientTypes.h"
#include "client/input/camera/CameraDirector.h"
#include "client/input/camera/CameraSystem.h"
#include "client/input/data/BillboardTargetingSettings.h"
#include "client/input/data/BrainSettings.h"
#include "client/input/data/InputSettings.h"
#include "client/input/data/LocalAwarenessSettings.h"
#include "client/input/devices/ControllerGlyphs.h"
#include "client/input/devices/ZanterInputManager.h"
#include "client/input/remapping/ZanterControlRemapping.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddClientInputTypes(Engine::Types& types) {
  types.Module("Input");
  types.Add<BillboardTargetingSettings>();
  types.Add<BrainSettings>();
  types.Add<CameraDirector>();
  types.Add<CameraSystem>();
  types.Add<InputSettings>();
  types.Add<LocalAwarenessSettings>();
  types.Add<ZanterInputManager>();
  types.Add<ZanterControlRemapping>();
  types.Add<ControllerGlyphs>();
}

}  // namespace Zanter
