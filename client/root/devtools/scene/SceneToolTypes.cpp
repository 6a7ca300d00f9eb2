#include "client/root/devtools/scene/SceneToolTypes.h"

#include "client/root/devtools/scene/BillboardTargetingDebugDisplay.h"
#include "client/root/devtools/scene/Cheats.h"
#include "client/root/devtools/scene/DebugCameras.h"
#include "client/root/devtools/scene/SceneTools.h"
#include "client/root/devtools/scene/UITestbedMain.h"
#include "client/root/devtools/screens/BotSpawnModeSelector.h"
#include "client/root/devtools/screens/CommandLineOptionsUI.h"
#include "client/root/devtools/screens/MenuDebugMatchConfig.h"
#include "client/root/devtools/screens/ServerUIViewer.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddSceneToolTypes(Types& types) {
  types.Add<BillboardTargetingDebugDisplay>();
  types.Add<BotSpawnModeSelector>();
  types.Add<CameraDebug>();
  types.Add<CheatManager>();
  types.Add<Cheats>();
  types.Add<CommandLineOptionsUI>();
  types.Add<CommandLineOptionsUIEntry>();
  types.Add<MenuDebugMatchConfig>();
  types.Add<MoveCamera>();
  types.Add<ObjectDebugComponent>();
  types.Add<ObjectDebugManager>();
  types.Add<ObjectGridSpawner>();
  types.Add<PlaytestAnimationEventHandler>();
  types.Add<ServerCam>();
  types.Add<ServerCollisionViewer>();
  types.Add<ServerUIMarker>();
  types.Add<ServerUIViewer>();
  types.Add<TestControls>();
  types.Add<TestLevelDesignTeleport>();
  types.Add<TravelingDebugCamera>();
  types.Add<UITestbedMain>();
  types.Add<VisualizeMeshNormals>();
}

}  // namespace Zanter
