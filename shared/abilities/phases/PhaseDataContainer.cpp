#include "shared/abilities/phases/PhaseDataContainer.h"

namespace Zanter {
namespace {

template <class T> const T* At(const std::vector<T>& list, int index) {
  return index >= 0 && size_t(index) < list.size() ? &list[size_t(index)] : nullptr;
}

}  // namespace

int PhaseDataContainer::GetCollisionPhaseIndexInTimeRange(WeaponAnchors anchor, float time) const {
  for (size_t i = 0; i < m_CollisionPhaseData.size(); ++i) {
    const CollisionPhaseData& phase = m_CollisionPhaseData[i];
    if (phase.m_WeaponAnchor == anchor && phase.IsInTimeRange(time)) return int(i);
  }
  return NoCollisionPhase;
}

const CollisionPhaseData* PhaseDataContainer::GetCollisionPhaseOverrideData(int index) const {
  return At(m_CollisionPhaseData, index);
}

const FeedbackPhaseData* PhaseDataContainer::GetFeedbackPhase(int index) const {
  return At(m_FeedbackPhaseData, index);
}

AbilityTags PhaseDataContainer::GetAllPhasesTags() const {
  AbilityTags tags = AbilityTags::None;
  for (const TagsPhaseData& phase : m_PhaseTags) tags |= phase.m_Tags;
  return tags;
}

AbilityTags PhaseDataContainer::TagsAt(const std::vector<TagsPhaseData>& phases, float time) {
  AbilityTags tags = AbilityTags::None;
  for (const TagsPhaseData& phase : phases) {
    if (phase.IsInTimeRange(time)) tags |= phase.m_Tags;
  }
  return tags;
}

}  // namespace Zanter
