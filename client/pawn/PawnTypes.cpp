/*
 * Enters the pawn code's types into the type registry that the caller passes in, under the module
 * name "Pawn". Each type is a template argument and thus fixed at compile time, so a new one needs
 * its own entry here and its declaration among the includes. Nothing is created or looked up, and
 * the registry is the only thing changed.
 */
#include "client/ClientTypes.h"
#include "client/pawn/animation/AnimationEventCommandPreset.h"
#include "client/pawn/animation/AnimationEventHandler.h"
#include "client/pawn/animation/IsAttackingStateMachineEvent.h"
#include "client/pawn/animation/PlayerModelPostProcess.h"
#include "client/pawn/animation/WeaponIKSolver.h"
#include "client/pawn/core/PawnCollider.h"
#include "client/pawn/core/PawnInfo.h"
#include "client/pawn/data/AnimationSettings.h"
#include "client/pawn/data/AppliedMovementSettings.h"
#include "client/pawn/data/BodyPartDefinition.h"
#include "client/pawn/data/ColliderSettings.h"
#include "client/pawn/data/PawnDescriptor.h"
#include "client/pawn/data/PawnSettings.h"
#include "client/pawn/data/ProtoAttributesAsset.h"
#include "client/pawn/drone/DroneBHV.h"
#include "client/pawn/drone/DroneVisual.h"
#include "client/pawn/legacy/ForceBundle.h"
#include "client/pawn/legacy/PlayerInfo.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddPawnTypes(Engine::Types& types) {
  // Stands ahead of every Add, so the name is set before the first type arrives. An entry placed
  // above it would be added without it.
  types.Module("Pawn");
  // One call can take several types; here the factor parameters go in together with the bundle.
  types.Add<TimedFactorParams, CommonFactorParams, PlayerForceBundle>();
  types.Add<BoostFactorParams, GravityFactorParams, JumpFactorParams, WindFactorParams>();
  types.Add<AnimationSettings>();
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
  types.Add<AppliedMovementSettings>();
  types.Add<BodyPartDefinition>();
  types.Add<ColliderSettings>();
  types.Add<PawnCollider>();
  types.Add<PawnDescriptor>();
  types.Add<PawnSettings>();
  // The attribute assets of skaters and drones share this call with PawnAttributesAsset.
  types.Add<PawnAttributesAsset, ProtoAttributesAsset, DroneAttributesAsset>();
  types.Add<DroneInfo, DroneNetworkComponent, DroneVisual, DroneRotorRotate>();
  types.Add<PlayerInfo>();
  types.Add<ProtoInfo>();
}

}  // namespace Zanter
