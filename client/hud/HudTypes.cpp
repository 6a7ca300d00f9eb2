#include "client/ClientTypes.h"
#include "client/hud/data/Hud.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddHudTypes(Engine::Types& types) {
  types.Module("Hud");
  types.Add<Hud>();
}

}  // namespace Zanter
