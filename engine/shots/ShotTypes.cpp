#include "engine/shots/ShotTypes.h"

#include "engine/shots/Spline.h"
#include "engine/shots/TimelineClips.h"
#include "engine/shots/VirtualCamera.h"
#include "engine/type/Types.h"

namespace Engine {

void AddShotTypes(Types& types) {
  types.Module("Shots")
      .Add<Spline, VirtualCamera, ClearShot, CameraBrain>()
      .Add<Timeline, TimelineTrack, TimelineClip, MotionClip, ActivationClip, ShotClip, TimelinePlayer>();
}

}  // namespace Engine
