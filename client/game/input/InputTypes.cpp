#include "client/game/GameTypes.h"

#include "client/game/input/camera/CameraSystem.h"
#include "client/game/input/camera/CameraUtilities.h"
#include "client/game/input/devices/ControllerGlyphs.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameInputTypes(Engine::Types& types) {
  types.Module("Input");
  types.Add<CameraSystem>();
  types.Add<CameraCinematicBars, SimpleOrbitCam>();
  types.Add<ZanterInputManager>();
  types.Add<ControllerGlyphs>();
}

}  // namespace Zanter
