#pragma once
#include "client/game/audio/presets/AudioPreset.h"
#include "client/game/vfx/feedback/FeedbackTable.h"

namespace Zanter {

struct SoundFeedbackDescriptor : FeedbackDescriptor {
  SoundEvent m_Sound;
  bool m_FireAndForget = true;  // false: the sound is stopped when the request ends

  static void Describe(Schema<SoundFeedbackDescriptor>& schema);
};

class SoundFeedbackTableEntry : public FeedbackTableEntry {
public:
  std::vector<SoundFeedbackDescriptor> m_FeedbackDescriptors;

  const SoundEvent* GetSound(int descriptorIndex) const override;
  const std::vector<SoundFeedbackDescriptor>* GetSoundFeedbackDescriptors() const override {
    return &m_FeedbackDescriptors;
  }

  static void Describe(Schema<SoundFeedbackTableEntry>& schema);
};

/// The sounds that a skater makes, by event of the game.
class SoundFeedbackTable : public FeedbackTableBase {
public:
  std::vector<SoundFeedbackTableEntry> m_Entries;

  std::vector<const FeedbackTableEntry*> GetEntries() const override;

  static void Describe(Schema<SoundFeedbackTable>& schema);
};

}  // namespace Zanter
