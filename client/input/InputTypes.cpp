#include "client/ClientTypes.h"
#include "client/input/camera/AsymFrustum.h"
#include "client/input/camera/CameraDirector.h"
#include "client/input/camera/CameraSystem.h"
#include "client/input/camera/CameraUtilities.h"
#include "client/input/camera/Splitscreen.h"
#include "client/input/data/BillboardTargetingSettings.h"
#include "client/input/data/BrainSettings.h"
#include "client/input/data/InputSettings.h"
#include "client/input/data/LocalAwarenessSettings.h"
#include "client/input/devices/ControllerGlyphs.h"
#include "client/input/devices/ZanterInputManager.h"
#include "client/input/remapping/ZanterControlRemapping.h"
#include "client/input/touch/SwipeVisuals.h"
#include "client/input/touch/TouchAreas.h"
#include "client/input/touch/TouchButtons.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddClientInputTypes(Engine::Types& types) {
  types.Module("Input");
  types.Add<BillboardTargetingSettings>();
  types.Add<BrainSettings>();
  types.Add<CameraDirector>();
  types.Add<CameraSystem>();
  types.Add<CameraCinematicBars, SimpleOrbitCam>();
  types.Add<AsymFrustum, SplitscreenManager, SplitscreenAdaptativeCamera, SplitscreenDisplayer>();
  types.Add<InputSettings>();
  types.Add<LocalAwarenessSettings>();
  types.Add<ZanterInputManager>();
  types.Add<ZanterControlRemapping>();
  types.Add<ControllerGlyphs>();
  types.Add<AimableTouchControl>();
  types.Add<BaseAttackButton>();
  types.Add<ButtonGlow>();
  types.Add<CanvasLineRenderer>();
  types.Add<LeftTouchControl>();
  types.Add<RightTouchControl>();
  types.Add<SwipeIndicatorPulse>();
  types.Add<SwipePad>();
  types.Add<SwipePadSettings>();
  types.Add<TargetLockTouchControl>();
  types.Add<TouchButtonLook>();
  types.Add<TouchControl>();
  types.Add<TouchControlBehaviour>();
  types.Add<UITagConditionalButton>();
}

}  // namespace Zanter
