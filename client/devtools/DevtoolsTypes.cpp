/*
 * Adds the types of the developer tools to the engine's type registry: demos, console, debug menus
 * and panels, profiling displays and hooks. The scene tools have a list of their own, which is
 * called from here with the same registry.
 */
#include "client/ClientTypes.h"
#include "client/devtools/console/ConsoleWindow.h"
#include "client/devtools/gallery/CinematicDemos.h"
#include "client/devtools/hooks/Scrutel.h"
#include "client/devtools/menu/DebugMenuBase.h"
#include "client/devtools/menu/UIDebugMenu.h"
#include "client/devtools/panel/DebugPanelBehaviour.h"
#include "client/devtools/panel/DebugVarContainer.h"
#include "client/devtools/profiling/OnScreenFPSCounter.h"
#include "client/devtools/profiling/ProfilingCaptureHelper.h"
#include "client/devtools/profiling/StatisticsOverlay.h"
#include "client/devtools/scene/SceneToolTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddDevtoolsTypes(Engine::Types& types) {
  types.Module("Devtools");
  // Called after the module is named, as the types below are.
  AddSceneToolTypes(types);
  // One call can take several types, so related ones share a line.
  types.Add<LegacyPlayerDemo, BallDemo, EntranceDemo, CutsceneDemo, FreeCameraDemo>();
  types.Add<ConsoleWindow, DebugPanelBehaviour, DebugVarContainer>();
  types.Add<DebugMenu::DebugMenuConsole, DebugMenuLauncher, Tessaryn::Utilities::Debugging::UI::UIDebugMenu>();
  types.Add<OnScreenFPSCounter, ProfilingCaptureHelper, StatisticsOverlay>();
  types.Add<Scrutel::ScrutelManagerBehaviour, Scrutel::TrackComponent>();
}

}  // namespace Zanter
