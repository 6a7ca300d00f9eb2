#include "client/game/GameTypes.h"

#include "client/game/input/devices/ControllerGlyphs.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameInputTypes(Engine::Types& types) {
  types.Module("Input");
  types.Add<ZanterInputManager>();
  types.Add<ControllerGlyphs>();
}

}  // namespace Zanter
