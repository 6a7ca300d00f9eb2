#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/core/SoundHandles.h"
#include "client/game/audio/presets/AudioPreset.h"

#include <span>
#include <unordered_map>

namespace Zanter {

class Part;
class Preset;

/// On a skater's body, beside its emitter.
class CharacterSoundComponent : public ZanterBehaviour {
public:
  /// What the emitter of somebody whom this skater hits is switched to, such as the kind of weapon.
  std::vector<Tessaryn::Sound::SoundSwitch> m_InstigatorSwitches;
  bool m_IsLocalPlayer = false;  // set by the pawn

  static void Describe(Schema<CharacterSoundComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}
};

/// The sounds of one skater: they come from the body that is shown, and what he wears may replace them.
class PlayerAudioManager {
public:
  /// Whenever another body is shown.
  void Setup(const Ref<Node>& characterModel);
  /// Of several overrides for one preset the first counts. One that names no preset ends the set-up.
  void SetupPresets(std::span<const Ref<Preset>> presets);

  /// The preset itself when nothing replaces it.
  const AudioPreset& GetAnimationEventAudioPresetOverride(const AudioPreset& preset) const;
  // The playing ids are appended to the list, if there is one.
  void Play(const Ref<AudioPreset>& preset, PlayingIds* playingIds = nullptr) const;
  void Stop(const Ref<AudioPreset>& preset, PlayingIds* playingIds = nullptr) const;
  void StopAll() const;

  /// Marks another skater's emitter as hit by this one.
  void ApplyInstigatorSwitch(const Ref<SoundEmitter>& emitter) const;

  Ref<SoundEmitter> m_PlayerSoundEmitter;           // none for a body without one
  uint32_t m_LastInstigatorNetworkId = 0xFFFFFFFF;  // whose switches that emitter has

private:
  bool AddOverridesOf(const Part& part);

  std::unordered_map<uint64_t, Ref<AudioPresetOverride>> m_AudioPresetOverrides;  // by the preset's id
  std::vector<Tessaryn::Sound::SoundSwitch> m_InstigatorSwitches;
};

}  // namespace Zanter
