#include "client/game/audio/presets/PlayerAudioManager.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/object/Node.h"
#include "engine/type/Schema.h"
#include "shared/customization/Preset.h"

namespace Zanter {

void CharacterSoundComponent::Describe(Schema<CharacterSoundComponent>& schema) {
  schema.Fields<&CharacterSoundComponent::m_InstigatorSwitches>();
}

void PlayerAudioManager::Setup(const Ref<Node>& characterModel) {
  if (!characterModel) return;
  m_PlayerSoundEmitter = characterModel->Find<SoundEmitter>();
  m_LastInstigatorNetworkId = 0xFFFFFFFF;  // the new emitter doesn't have the switches of the previous one
  if (const auto character = characterModel->Find<CharacterSoundComponent>()) {
    const auto& switches = character->m_InstigatorSwitches;
    m_InstigatorSwitches.insert(m_InstigatorSwitches.end(), switches.begin(), switches.end());
  }
}

void PlayerAudioManager::SetupPresets(std::span<const Ref<Preset>> presets) {
  for (const Ref<Preset>& preset : presets) {
    if (!preset) continue;
    for (const Ref<Part>& part : preset->GetParts()) {
      if (part && !AddOverridesOf(*part)) return;
    }
  }
}

bool PlayerAudioManager::AddOverridesOf(const Part& part) {
  for (const Ref<AudioPresetOverride>& replacement : part.m_AudioPresetOverrides) {
    if (!replacement) continue;
    if (!replacement->m_AudioPresetToOverride) {
      Logs::LogError(Logs::Cat::SOUND, "Tried to override an AudioPreset without override preset.  Preset: {0}",
                     replacement->Name());
      return false;
    }
    if (!m_AudioPresetOverrides.try_emplace(replacement->m_AudioPresetToOverride.Id(), replacement).second) {
      Logs::LogError(Logs::Cat::SOUND, "Trying to override an already override value.  Preset: {0} on part {1}",
                     replacement->Name(), part.Name());
    }
  }
  return true;
}

const AudioPreset& PlayerAudioManager::GetAnimationEventAudioPresetOverride(const AudioPreset& preset) const {
  const auto found = m_AudioPresetOverrides.find(preset.Id());
  return found != m_AudioPresetOverrides.end() && found->second ? *found->second : preset;
}

void PlayerAudioManager::Play(const Ref<AudioPreset>& preset, PlayingIds* playingIds) const {
  if (!preset || !m_PlayerSoundEmitter) return;
  const AudioPreset& actual = GetAnimationEventAudioPresetOverride(*preset);
  actual.m_GenericSoundStartEvents.Play(m_PlayerSoundEmitter, playingIds);
  actual.m_PlayerSoundStartEvents.Play(m_PlayerSoundEmitter, playingIds);
}

void PlayerAudioManager::Stop(const Ref<AudioPreset>& preset, PlayingIds* playingIds) const {
  if (!preset || !m_PlayerSoundEmitter) return;
  const AudioPreset& actual = GetAnimationEventAudioPresetOverride(*preset);
  actual.m_GenericSoundStopEvents.Play(m_PlayerSoundEmitter, playingIds);
  actual.m_PlayerSoundStopEvents.Play(m_PlayerSoundEmitter, playingIds);
}

void PlayerAudioManager::StopAll() const {
  if (m_PlayerSoundEmitter) m_PlayerSoundEmitter->StopAll();
}

void PlayerAudioManager::ApplyInstigatorSwitch(const Ref<SoundEmitter>& emitter) const {
  for (const auto& instigatorSwitch : m_InstigatorSwitches) instigatorSwitch.SetSwitch(emitter);
}

}  // namespace Zanter
