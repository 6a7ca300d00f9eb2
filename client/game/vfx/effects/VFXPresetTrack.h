// Plays an effect on a timeline, synchronized with the timeline's time.
#pragma once
#include "engine/shots/Timeline.h"

namespace Engine {
class Particles;
}

namespace Zanter {
using namespace Engine;

class AnimationEventVFXPreset;

struct VFXPresetPlayable : Playable {
  float m_startTime = 0;  // start of the effect on the timeline, in seconds
};

class VFXPresetClip : public TimelineClip {
public:
  std::unique_ptr<Playable> CreatePlayable(const TimelineContext& context) const override;
};

/// Simulates the bound particles at the timeline's time, and keeps them attached to a bone of a character. The first
/// clip defines the start of the effect.
class VFXPresetMixer : public Playable {
public:
  std::string m_characterReference;          // name of a timeline binding
  Ref<AnimationEventVFXPreset> m_VFXPreset;  // defines the bone and the offsets

  /// The node that is bound to the track is moved. The particles must be on that node or below it.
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
  std::vector<Vec3> m_localPositions;  // initial positions of m_SubSystems
  float m_startTime = 0, m_previousTime = -1;
  bool m_isRunning = false;
};

/// A track with an effect. Example:
///
///     { "type": "VFXPresetTrack", "name": "sparks",
///       "clips": [ { "type": "VFXPresetClip", "start": 1, "duration": 2 } ],
///       "VFXPresetMixer": { "characterReference": "hero", "VFXPreset": "AnimationEventVFXPresets/Heal" } }
class VFXPresetTrack : public TimelineTrack {
public:
  std::unique_ptr<Playable> CreateTrackMixer(const TimelineContext& context) override;
  static void Describe(Schema<VFXPresetTrack>& schema);

private:
  float GetStartTimeOffset() const { return m_clips.empty() ? 0 : m_clips.front()->m_start; }

  VFXPresetMixer m_VFXPresetMixer;  // each playback uses a copy
};

}  // namespace Zanter
