#include "client/ui/UiTypes.h"

#include "client/ui/input/remapping/ZanterControlRemapping.h"
#include "client/ui/input/touch/SwipePad.h"
#include "client/ui/input/touch/SwipePadSettings.h"
#include "client/ui/input/touch/SwipeVisuals.h"
#include "client/ui/input/touch/TouchAreas.h"
#include "client/ui/input/touch/TouchButtons.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiInputTypes(Engine::Types& types) {
  types.Module("Input");
  types.Add<ZanterControlRemapping>();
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
