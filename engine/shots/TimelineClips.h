#pragma once
#include "engine/shots/Timeline.h"

namespace Engine {

class AnimationClip;

/// Plays an animation on the nodes below the bound node: its bones, fields and timed calls. They keep their last values
/// after the clip.
class MotionClip : public TimelineClip {
public:
  Ref<AnimationClip> m_clip;

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
  static void Describe(Schema<MotionClip>&);
};

/// Activates the bound node during the clip, and deactivates it before and after.
class ActivationClip : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
};

/// Makes the bound CameraBrain show a virtual camera during the clip, regardless of its priority.
class ShotClip : public TimelineClip {
public:
  std::string m_camera;  // name bound to the virtual camera
  float m_blend = 0;     // duration of the blend from the previous shot, in seconds; 0: cuts

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
  static void Describe(Schema<ShotClip>&);
};

}  // namespace Engine
