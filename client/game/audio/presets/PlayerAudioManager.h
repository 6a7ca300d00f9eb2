#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/core/SoundHandles.h"
#include "client/game/audio/presets/AudioPreset.h"

#include <span>
#include <unordered_map>

namespace Zanter {

class Part;
class Preset;

/// Sound settings of a skater's body. It is on the same node as the body's emitter.
class CharacterSoundComponent : public ZanterBehaviour {
public:
  /// Switches that are set on the emitter of other skaters whom this one hits, for example for the type of weapon.
  std::vector<Tessaryn::Sound::SoundSwitch> m_InstigatorSwitches;
  bool m_IsLocalPlayer = false;  // set by the pawn

  static void Describe(Schema<CharacterSoundComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// The sounds of one skater. They come from the current body, and parts that the skater wears may replace them.
class PlayerAudioManager {
public:
  /// Call this whenever the skater shows another body.
  void Setup(const Ref<Node>& characterModel);
  /// If there are several overrides for one preset, the first one counts. An override without a preset aborts the
  /// setup.
  void SetupPresets(std::span<const Ref<Preset>> presets);

  /// Returns the preset that replaces `preset` for this skater, or `preset` itself if there is none.
  const AudioPreset& GetAnimationEventAudioPresetOverride(const AudioPreset& preset) const;
  // These append the playing ids to the list, if there is one.
  void Play(const Ref<AudioPreset>& preset, PlayingIds* playingIds = nullptr) const;
  void Stop(const Ref<AudioPreset>& preset, PlayingIds* playingIds = nullptr) const;
  void StopAll() const;

  /// Sets this skater's switches on the emitter of another skater whom this one has hit.
  void ApplyInstigatorSwitch(const Ref<SoundEmitter>& emitter) const;

  Ref<SoundEmitter> m_PlayerSoundEmitter;           // null for a body without an emitter
  uint32_t m_LastInstigatorNetworkId = 0xFFFFFFFF;  // network id of the skater whose switches are set on that emitter

private:
  bool AddOverridesOf(const Part& part);

  // The key is the id of the replaced preset.
  std::unordered_map<uint64_t, Ref<AudioPresetOverride>> m_AudioPresetOverrides;
  std::vector<Tessaryn::Sound::SoundSwitch> m_InstigatorSwitches;
};

}  // namespace Zanter
