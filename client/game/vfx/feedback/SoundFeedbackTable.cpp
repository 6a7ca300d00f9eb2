#include "client/game/vfx/feedback/SoundFeedbackTable.h"

namespace Zanter {

void SoundFeedbackDescriptor::Describe(Schema<SoundFeedbackDescriptor>& schema) {
  using T = SoundFeedbackDescriptor;
  schema.Fields<&T::m_PlaybackTarget, &T::m_Sound, &T::m_FireAndForget>();
}

void SoundFeedbackTableEntry::Describe(Schema<SoundFeedbackTableEntry>& schema) {
  schema.Fields<&SoundFeedbackTableEntry::m_FeedbackIdentifier, &SoundFeedbackTableEntry::m_FeedbackDescriptors>();
}

void SoundFeedbackTable::Describe(Schema<SoundFeedbackTable>& schema) {
  schema.Fields<&SoundFeedbackTable::m_Entries>();
}

const SoundEvent* SoundFeedbackTableEntry::GetSound(int descriptorIndex) const {
  const auto index = size_t(descriptorIndex);
  return index < m_FeedbackDescriptors.size() ? &m_FeedbackDescriptors[index].m_Sound : nullptr;
}

std::vector<const FeedbackTableEntry*> SoundFeedbackTable::GetEntries() const { return AddressesOf(m_Entries); }

}  // namespace Zanter
