#include "client/game/GameTypes.h"

#include "client/game/pawn/animation/AnimationEventCommandPreset.h"
#include "client/game/pawn/animation/AnimationEventHandler.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/pawn/animation/IsAttackingStateMachineEvent.h"
#include "client/game/pawn/animation/PlayerModelPostProcess.h"
#include "client/game/pawn/animation/WeaponIKSolver.h"
#include "client/game/pawn/drone/DroneBHV.h"
#include "client/game/pawn/drone/DroneVisual.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGamePawnTypes(Engine::Types& types) {
  types.Module("Pawn");
  types.Add<AnimationCharacterSettings>();
  types.Add<AnimationEventPresetBase>();
  types.Add<AnimationEventAudioPreset>();
  types.Add<AnimationEventCommandPreset>();
  types.Add<AnimationEventHandler>();
  types.Add<AnimationEventValidator>();
  types.Add<AnimationEventVFXPreset>();
  types.Add<AnimationEventVFXPresetOverride>();
  types.Add<AnimationEventVFXSequencePreset>();
  types.Add<IsAttackingStateMachineEvent>();
  types.Add<PlayerAnimationEventHandler>();
  types.Add<PlayerModelPostProcess>();
  types.Add<WeaponIKSolver>();
  types.Add<DroneInfo, DroneNetworkComponent, DroneVisual, DroneRotorRotate>();
}

}  // namespace Zanter
