#include "shared/abilities/system/AbilityEventMap.h"

#include "engine/log/ProfileScope.h"
#include "shared/abilities/data/BaseAbilityData.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/abilities/system/AbilityUtils.h"

namespace Zanter {

void AbilityEventMap::Initialize(const AbilityLaunchTable* table) {
  m_EventEntries.clear();
  if (!table) return;
  m_EventEntries.reserve(table->m_LaunchEntries.size());
  for (const AbilityLaunchEntry& entry : table->m_LaunchEntries) {
    const BaseAbilityData* data = entry.m_AbilityData.Get();
    if (data && !Find(data)) m_EventEntries.emplace_back().m_AbilityData = data;
  }
}

AbilityEventMapEntry* AbilityEventMap::Find(const BaseAbilityData* data) {
  const auto found = std::ranges::find(m_EventEntries, data, &AbilityEventMapEntry::m_AbilityData);
  return found == m_EventEntries.end() ? nullptr : &*found;
}

void AbilityEventMap::RegisterAbilityStatusCallback(const BaseAbilityData* data, const StatusCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_StatusCallback.Add(callback);
}
void AbilityEventMap::UnregisterAbilityStatusCallback(const BaseAbilityData* data, const StatusCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_StatusCallback.Remove(callback);
}
void AbilityEventMap::RegisterAbilityEventCallback(const BaseAbilityData* data, const EventCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_EventCallback.Add(callback);
}
void AbilityEventMap::UnregisterAbilityEventCallback(const BaseAbilityData* data, const EventCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_EventCallback.Remove(callback);
}
void AbilityEventMap::RegisterAbilitySubStateCallback(const BaseAbilityData* data, const SubStateCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_AbilitySubStateCallback.Add(callback);
}
void AbilityEventMap::UnregisterAbilitySubStateCallback(const BaseAbilityData* data, const SubStateCallback& callback) {
  if (AbilityEventMapEntry* entry = Find(data)) entry->m_AbilitySubStateCallback.Remove(callback);
}

void AbilityEventMap::OnAbilityStatusChange(const BaseAbilityData* data, AbilityStatus status) {
  const ProfileScope scope("AbilityEventMap.OnAbilityStatusChange");
  const AbilityEventMapEntry* entry = Find(data);
  if (!entry) return;
  entry->m_StatusCallback.Raise(status);
  entry->m_EventCallback.Raise(AbilityUtils::ConvertToAbilityEventType(status));
}

void AbilityEventMap::OnAbilityClientStatusChange(const BaseAbilityData* data, ClientAbilityStatus status) {
  const ProfileScope scope("AbilityEventMap.OnAbilityClientStatusChange");
  if (auto* entry = Find(data)) entry->m_EventCallback.Raise(AbilityUtils::ConvertToAbilityEventType(status));
}

void AbilityEventMap::OnAbilitySubStateChange(const BaseAbilityData* data, int32_t previous, int32_t next) {
  const ProfileScope scope("AbilityEventMap.OnAbilityStateChange");
  if (auto* entry = Find(data)) entry->m_AbilitySubStateCallback.Raise(previous, next);
}

void AbilityEventMap::OnAbilityLockedTagsChange(AbilityTags previous, AbilityTags next) {
  for (const AbilityEventMapEntry& entry : m_EventEntries) {
    const AbilityTags tags = entry.m_AbilityData->GetAllTags();
    const bool isLocked = HasAny(next, tags);
    if (isLocked == HasAny(previous, tags)) continue;
    entry.m_EventCallback.Raise(isLocked ? AbilityEventType::AbilityLocked : AbilityEventType::AbilityUnlocked);
  }
}

}  // namespace Zanter
