#pragma once
#include "client/game/online/progression/ProgressionCalculator.h"

namespace Zanter {

class OnlineManager;
class OnlineModule;

/// Knows what the player has unlocked, and what of that hasn't been celebrated yet. Nothing of it is saved: it all
/// follows from his trophy points.
class UnlockTracker {
public:
  explicit UnlockTracker(OnlineManager& online) : m_online(online) {}

  /// Until this nothing is unlocked, and until his slots are read only what everybody has.
  void Initialize(const Progression::ProgressionCalculator& calculator);
  void Shutdown();

  /// A gain replaces the new unlocks by those that it has reached.
  void UpdateUnlocks(int64_t previousPoints, int64_t currentPoints);
  /// Takes the first of the new unlocks, which may be of type None. False when there is none left.
  bool TryGetNextUnlockData(const UnlockData*& unlockData);

  bool CharacterUnlocked(WeaponClass weaponClass) const;
  bool SkinUnlocked(WeaponClass weaponClass) const;
  /// The name of the skin; empty without one.
  std::string GetLatestUnlockedSkin(WeaponClass weaponClass) const;
  bool HasUnlockedAllCharacters() const { return HasLast(UnlockData::UnlockType::Character); }
  bool HasUnlockedEverything() const { return HasLast(UnlockData::UnlockType::Skin); }
  /// The level's unlock that opens the class, reached or not. None for one that is open from the start.
  const UnlockData* GetCharacterUnlockData(WeaponClass weaponClass) const;

private:
  void Refresh(int64_t points);
  void OnPlayerSlotModuleRunningChanged(OnlineModule& module, bool running);
  void OnSlotReady();
  bool Has(const UnlockData* unlock) const;
  bool HasLast(UnlockData::UnlockType type) const { return m_calculator && Has(m_calculator->GetLastUnlock(type)); }

  OnlineManager& m_online;
  const Progression::ProgressionCalculator* m_calculator = nullptr;
  UnlockList m_Unlocks, m_NewUnlocks, m_CharacterUnlocks;
};

}  // namespace Zanter
