#include "engine/app/EngineTypes.h"
#include "engine/shots/ShotTypes.h"

#include "engine/animation/Animator.h"
#include "engine/behaviour/BehaviorTree.h"
#include "engine/canvas/CanvasTypes.h"
#include "engine/content/Content.h"
#include "engine/input/InputMap.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/sound/SoundBank.h"

namespace Engine {

void AddEngineTypes(Types& types) {
  AddContentTypes(types);
  AddInputTypes(types);
  AddPhysicsTypes(types);
  AddCanvasTypes(types);
  AddRenderTypes(types);
  AddParticleTypes(types);
  AddSoundTypes(types);
  AddAnimationTypes(types);
  AddShotTypes(types);
  AddBehaviourTypes(types);
}

}  // namespace Engine
