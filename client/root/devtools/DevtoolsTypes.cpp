#include "client/root/ClientTypes.h"

#include "client/root/devtools/console/ConsoleWindow.h"
#include "client/root/devtools/gallery/CinematicDemos.h"
#include "client/root/devtools/menu/DebugMenuBase.h"
#include "client/root/devtools/menu/UIDebugMenu.h"
#include "client/root/devtools/panel/DebugPanelBehaviour.h"
#include "client/root/devtools/panel/DebugVarContainer.h"
#include "client/root/devtools/profiling/OnScreenFPSCounter.h"
#include "client/root/devtools/profiling/ProfilingCaptureHelper.h"
#include "client/root/devtools/profiling/StatisticsOverlay.h"
#include "client/root/devtools/scene/SceneToolTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddDevtoolsTypes(Engine::Types& types) {
  types.Module("Devtools");
  types.Add<LegacyPlayerDemo, BallDemo, EntranceDemo, CutsceneDemo, FreeCameraDemo>();
  types.Add<ConsoleWindow, DebugPanelBehaviour, DebugVarContainer>();
  types.Add<DebugMenu::DebugMenuConsole, DebugMenuLauncher, Tessaryn::Utilities::Debugging::UI::UIDebugMenu>();
  types.Add<OnScreenFPSCounter, ProfilingCaptureHelper, StatisticsOverlay>();
  AddSceneToolTypes(types);
}

}  // namespace Zanter
