#pragma once
#include "engine/shots/Timeline.h"

namespace Engine {

class AnimationClip;

/// Plays an animation on the nodes below the bound one: its bones, fields and timed calls. They stay as it leaves them.
class MotionClip : public TimelineClip {
public:
  Ref<AnimationClip> m_clip;

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
  static void Describe(Schema<MotionClip>&);
};

/// The bound node is active during this clip, and inactive before and after it.
class ActivationClip : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
};

/// The bound CameraBrain shows a virtual camera during this clip, whatever its priority.
class ShotClip : public TimelineClip {
public:
  std::string m_camera;  // the name of its binding
  float m_blend = 0;     // seconds from the shot before; 0 cuts

  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
  static void Describe(Schema<ShotClip>&);
};

}  // namespace Engine
