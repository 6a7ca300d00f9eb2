#pragma once
#include "client/game/pawn/animation/EventVFXPreset.h"
#include "engine/content/Asset.h"

#include <span>
#include <vector>

namespace Zanter {

class AudioPreset;

/// Data of an animation event. Feedback tables use the same assets.
class AnimationEventPresetBase : public Asset {
public:
  virtual std::span<const EventVFXPreset> GetEventVFXPresets() const { return m_EventVFXPresets; }

  bool m_IsStoppable = false;  // ends when the animator leaves the state of the clip
  float m_Cooldown = 0;        // seconds

  static void Describe(Schema<AnimationEventPresetBase>& schema);

protected:
  std::vector<EventVFXPreset> m_EventVFXPresets;
};

class AnimationEventAudioPreset : public AnimationEventPresetBase {
public:
  Ref<AudioPreset> m_AudioPreset;

  static void Describe(Schema<AnimationEventAudioPreset>& schema);
};

class AnimationEventVFXPreset : public AnimationEventPresetBase {
public:
  /// Returns the list, or the single effect if the list is empty.
  std::span<const EventVFXPreset> GetEventVFXPresets() const override {
    return m_EventVFXPresets.empty() ? std::span(&m_EventVFXPreset, 1) : std::span(m_EventVFXPresets);
  }

  EventVFXPreset m_EventVFXPreset;

  static void Describe(Schema<AnimationEventVFXPreset>& schema);
};

/// An effect with a duration. It consists of an intro, a loop and an outro.
class AnimationEventVFXSequencePreset : public AnimationEventPresetBase {
public:
  /// Always contains all three, in this order.
  std::span<const EventVFXPreset> GetEventVFXPresets() const override { return m_EventVFXPresets; }
  bool IsValid() const { return true; }

  bool UseIntro() const { return m_UseIntro; }
  bool UseOutro() const { return m_UseOutro; }
  const EventVFXPreset& EventVFXPresetIntro() const { return m_EventVFXPresetIntro; }
  const EventVFXPreset& EventVFXPresetLoop() const { return m_EventVFXPresetLoop; }
  const EventVFXPreset& EventVFXPresetOutro() const { return m_EventVFXPresetOutro; }

  static void Describe(Schema<AnimationEventVFXSequencePreset>& schema);

private:
  void WhenLoaded() override;

  bool m_UseIntro = true, m_UseOutro = true;
  EventVFXPreset m_EventVFXPresetIntro, m_EventVFXPresetLoop, m_EventVFXPresetOutro;
};

/// Replaces one effect by another for skaters who wear a certain part.
class AnimationEventVFXPresetOverride : public Asset {
public:
  Ref<AnimationEventVFXPreset> m_EventVFXPresetOverride, m_EventVFXPresetBase;

  static void Describe(Schema<AnimationEventVFXPresetOverride>& schema);
};

/// Stores for authoring tools where the clips of a character are.
class AnimationCharacterSettings : public Asset {
public:
  std::string m_CharName, m_Path;

  static void Describe(Schema<AnimationCharacterSettings>& schema);
};

}  // namespace Zanter
