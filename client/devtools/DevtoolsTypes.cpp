#include "client/ClientTypes.h"
#include "client/devtools/gallery/CinematicDemos.h"
#include "client/devtools/hooks/Scrutel.h"
#include "client/devtools/scene/SceneToolTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddDevtoolsTypes(Engine::Types& types) {
  types.Module("Devtools");
  AddSceneToolTypes(types);
  types.Add<LegacyPlayerDemo, BallDemo, EntranceDemo, CutsceneDemo, FreeCameraDemo>();
}

}  // namespace Zanter
