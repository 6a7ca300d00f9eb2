// An effect on a timeline, in step with its time.
#pragma once
#include "engine/shots/Timeline.h"

namespace Engine {
class Particles;
}

namespace Zanter {
using namespace Engine;

class AnimationEventVFXPreset;

struct VFXPresetPlayable : Playable {
  float m_startTime = 0;  // of the effect, in seconds of the timeline
};

class VFXPresetClip : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
};

/// Keeps the bound particles at the timeline's time, and on a bone of a character. The first clip tells when they
/// start.
class VFXPresetMixer : public Playable {
public:
  std::string m_characterReference;          // the name of a binding
  Ref<AnimationEventVFXPreset> m_VFXPreset;  // for bone and offsets

  /// The track's node is what is moved; the particles are on it or below it.
  void Bind(const TimelineContext& context, float startTime);
  void OnGraphStart() override;
  void ProcessFrame(float time, float previous) override;

  static void Describe(Schema<VFXPresetMixer>& schema);

private:
  Ref<Node> GetReferenceTranform() const;
  void AlignToTarget(float time) const;
  void UpdateParticlesPositions() const;
  void ResetSimulation(float time) const;

  Ref<Node> m_VFXRootTransform, m_character, m_reference;
  Ref<Particles> m_particleSystem;
  std::vector<Ref<Particles>> m_SubSystems;
  std::vector<Vec3> m_localPositions;  // of those, as they were at first
  float m_startTime = 0, m_previousTime = -1;
  bool m_isRunning = false;
};

///     { "type": "VFXPresetTrack", "name": "sparks", "clips": [ { "type": "VFXPresetClip", "start": 1, "duration": 2 }
///     ],
///       "VFXPresetMixer": { "characterReference": "hero", "VFXPreset": "AnimationEventVFXPresets/Heal" } }
class VFXPresetTrack : public TimelineTrack {
public:
  std::unique_ptr<Playable> CreateTrackMixer(const TimelineContext& context) override;
  static void Describe(Schema<VFXPresetTrack>& schema);

private:
  float GetStartTimeOffset() const { return m_clips.empty() ? 0 : m_clips.front()->m_start; }

  VFXPresetMixer m_VFXPresetMixer;  // each run gets a copy
};

}  // namespace Zanter
