#include "client/game/online/progression/UnlockTracker.h"

#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"

namespace Zanter {
namespace {

const UnlockData* FindCharacter(const UnlockList& unlocks, WeaponClass weaponClass) {
  const auto found = std::ranges::find_if(unlocks, [&](auto* each) { return each->IsCharacterOf(weaponClass); });
  return found == unlocks.end() ? nullptr : *found;
}

const UnlockData* FindLastSkin(const UnlockList& unlocks, WeaponClass weaponClass) {
  const auto found =
      std::find_if(unlocks.rbegin(), unlocks.rend(), [&](auto* each) { return each->IsSkinOf(weaponClass); });
  return found == unlocks.rend() ? nullptr : *found;
}

}  // namespace

void UnlockTracker::Initialize(const Progression::ProgressionCalculator& calculator) {
  m_calculator = &calculator;
  Refresh(0);
  m_online.ConnectToModule<PlayerSlotModule>(Bind<&UnlockTracker::OnPlayerSlotModuleRunningChanged>(this), true, false);
}

void UnlockTracker::Shutdown() {
  m_online.DisconnectFromModule<PlayerSlotModule>(Bind<&UnlockTracker::OnPlayerSlotModuleRunningChanged>(this), true);
}

void UnlockTracker::OnPlayerSlotModuleRunningChanged(OnlineModule& module, bool running) {
  auto& slots = static_cast<PlayerSlotModule&>(module);
  const auto handler = Bind<&UnlockTracker::OnSlotReady>(this);
  running ? slots.AttachSlotReadyEvent(SlotName::Progression, handler, true)
          : slots.DetachSlotReadyEvent(SlotName::Progression, handler);
}

void UnlockTracker::OnSlotReady() {
  PlayerSlotModule* slots = m_online.PlayerSlotModule();
  if (!slots) return;
  Refresh(slots->Progression().m_CurrentTrophyPoints);
  m_CharacterUnlocks = m_calculator->GetUnlockDataByType(UnlockData::UnlockType::Character);
}

void UnlockTracker::Refresh(int64_t points) {
  m_Unlocks.clear();
  for (const UnlockData& unlock : m_calculator->GetInitialUnlocks()) m_Unlocks.push_back(&unlock);
  for (const UnlockData* unlock : m_calculator->GetUnlocksBetween(0, points)) m_Unlocks.push_back(unlock);
}

void UnlockTracker::UpdateUnlocks(int64_t previousPoints, int64_t currentPoints) {
  if (previousPoints < currentPoints) {
    m_NewUnlocks = m_calculator->GetUnlocksBetween(previousPoints, currentPoints);
    std::erase_if(m_NewUnlocks, [this](const UnlockData* unlock) { return Has(unlock); });
  }
  Refresh(currentPoints);
}

bool UnlockTracker::TryGetNextUnlockData(const UnlockData*& unlockData) {
  unlockData = m_NewUnlocks.empty() ? nullptr : m_NewUnlocks.front();
  if (unlockData) m_NewUnlocks.erase(m_NewUnlocks.begin());
  return unlockData != nullptr;
}

bool UnlockTracker::Has(const UnlockData* unlock) const { return std::ranges::count(m_Unlocks, unlock) > 0; }
bool UnlockTracker::CharacterUnlocked(WeaponClass weaponClass) const { return FindCharacter(m_Unlocks, weaponClass); }
bool UnlockTracker::SkinUnlocked(WeaponClass weaponClass) const { return FindLastSkin(m_Unlocks, weaponClass); }

std::string UnlockTracker::GetLatestUnlockedSkin(WeaponClass weaponClass) const {
  const UnlockData* skin = FindLastSkin(m_Unlocks, weaponClass);
  return skin ? skin->m_Skin : "";
}

const UnlockData* UnlockTracker::GetCharacterUnlockData(WeaponClass weaponClass) const {
  return FindCharacter(m_CharacterUnlocks, weaponClass);
}

}  // namespace Zanter
