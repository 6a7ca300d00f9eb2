#include "client/game/vfx/feedback/FeedbackTables.h"

#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/feedback/SoundFeedbackTable.h"
#include "shared/pawn/data/PawnSettings.h"

namespace Zanter {

RuntimeFeedbackTable FeedbackTableBase::GetRuntimeFeedbackTableData() const {
  RuntimeFeedbackTable table;
  for (const FeedbackTableEntry* entry : GetEntries()) table.emplace(entry->m_FeedbackIdentifier, entry);
  return table;
}

AnimationEventPresetBase* VFXFeedbackTableEntry::GetVFXPreset(int descriptorIndex) const {
  const auto index = size_t(descriptorIndex);
  return index < m_FeedbackDescriptors.size() ? m_FeedbackDescriptors[index].m_VFXPreset.Get() : nullptr;
}

void RuntimeFeedbackTableContainerData::Add(const FeedbackTableContainer& container) {
  Merge(m_VFXFeedbacks, container.m_VFXTable.Get());
  Merge(m_SoundFeedbacks, container.m_SoundTable.Get());
  Merge(m_UIFeedbacks, container.m_UITable.Get());
}

void RuntimeFeedbackTableContainerData::Merge(RuntimeFeedbackTable& existing, const FeedbackTableBase* added) {
  if (!added) return;
  for (const auto& [identifier, entry] : added->GetRuntimeFeedbackTableData()) existing[identifier] = entry;
}

void RuntimeFeedbackTableContainer::Setup(const PawnSettings& settings) {
  for (const Ref<FeedbackTableContainer>& container : settings.m_FeedbackTableContainers) {
    if (!container || container->m_POVMode == POV::Count) continue;
    m_RuntimeFeedbackTableContainers[size_t(container->m_POVMode)].Add(*container);
  }
}

void VFXFeedbackDescriptor::Describe(Schema<VFXFeedbackDescriptor>& schema) {
  schema.Fields<&VFXFeedbackDescriptor::m_PlaybackTarget, &VFXFeedbackDescriptor::m_VFXPreset>();
}

void VFXFeedbackTableEntry::Describe(Schema<VFXFeedbackTableEntry>& schema) {
  schema.Fields<&VFXFeedbackTableEntry::m_FeedbackIdentifier, &VFXFeedbackTableEntry::m_FeedbackDescriptors>();
}

void UIFeedbackTableEntry::Describe(Schema<UIFeedbackTableEntry>& schema) {
  schema.Fields<&UIFeedbackTableEntry::m_FeedbackIdentifier, &UIFeedbackTableEntry::m_FeedbackDescriptor>();
}

void FeedbackTableContainer::Describe(Schema<FeedbackTableContainer>& schema) {
  using T = FeedbackTableContainer;
  schema.Fields<&T::m_POVMode>();
  schema.Optional<&T::m_VFXTable, &T::m_SoundTable, &T::m_UITable>();
}

}  // namespace Zanter
