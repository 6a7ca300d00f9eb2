#pragma once
#include "client/game/online/progression/ProgressionCalculator.h"

namespace Zanter {

class OnlineManager;
class OnlineModule;

/// Keeps track of what the player has unlocked, and which unlocks haven't been celebrated yet. None of this is saved,
/// because it can be derived from the player's trophy points.
class UnlockTracker {
public:
  explicit UnlockTracker(OnlineManager& online) : m_online(online) {}

  /// Nothing is unlocked before this call. Until the player's save slots are loaded, only the initial unlocks are
  /// available.
  void Initialize(const Progression::ProgressionCalculator& calculator);
  void Shutdown();

  /// If the points have increased, replaces the list of new unlocks with those that the increase has reached.
  void UpdateUnlocks(int64_t previousPoints, int64_t currentPoints);
  /// Removes the first of the new unlocks from the list and returns it in `unlockData`. Its type can be None. Returns
  /// false if the list is empty.
  bool TryGetNextUnlockData(const UnlockData*& unlockData);

  bool CharacterUnlocked(WeaponClass weaponClass) const;
  bool SkinUnlocked(WeaponClass weaponClass) const;
  /// Returns the name of the skin, or an empty string if there is none.
  std::string GetLatestUnlockedSkin(WeaponClass weaponClass) const;
  bool HasUnlockedAllCharacters() const { return HasLast(UnlockData::UnlockType::Character); }
  bool HasUnlockedEverything() const { return HasLast(UnlockData::UnlockType::Skin); }
  /// Returns the level reward that unlocks the character of this class, whether or not the player has reached it.
  /// Returns null if the character is available from the start.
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
