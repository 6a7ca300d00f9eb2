#pragma once
#include "base/binding/BaseMockData.h"
#include "client/game/online/profile/PlayerSlot.h"

#include <array>

namespace Zanter {

class OnlineModule;

/// The four selectable characters, which are identified by their index, and the selected one.
class IWeaponSelectionUIDataManager : public virtual Loomark::IBaseDataManager {
public:
  virtual std::string SelectedWeaponName() const = 0;
  virtual std::string SelectedWeaponType() const = 0;
  virtual int SelectedWeaponStatHealth() const = 0;
  virtual int SelectedWeaponStatDamage() const = 0;
  virtual int SelectedWeaponStatSpeed() const = 0;
  virtual bool WeaponStateSelected(int index) const = 0;
  virtual bool WeaponStateSelectable(int index) const = 0;
  virtual bool WeaponStateLocked(int index) const = 0;
  virtual bool WeaponStateNew(int index) const = 0;
  virtual bool WeaponStateSkinUnlocked(int index) const = 0;
  virtual void SetSelectedWeapon(int index) = 0;
  /// Saves the selection and starts to search for a match.
  virtual void ClickReady() = 0;
  static void Describe(Schema<IWeaponSelectionUIDataManager>&);
};

/// Implementation that the manager and its mock share: the table of characters and the selection. For an index outside
/// the table all state functions return false. If no character is selected, the stats are 0.
class WeaponSelection : public IWeaponSelectionUIDataManager {
public:
  struct CharacterInfo {
    int32_t m_tevraName, m_tevraType;     // localization keys
    int32_t m_health, m_damage, m_speed;  // from 0 to 5
    WeaponClass m_weaponClass;
  };
  static constexpr int32_t TEVRA_WEAPONNAME_SWORD = 496, TEVRA_WEAPONTYPE_MELEE = 497, TEVRA_WEAPONNAME_BOW = 507,
                           TEVRA_WEAPONTYPE_RANGE = 508, TEVRA_WEAPONNAME_LONG_SWORD = 511,
                           TEVRA_WEAPONNAME_ALCHEMIST = 512;
  static constexpr std::array<CharacterInfo, 4> WeaponsInfo = {{
      {TEVRA_WEAPONNAME_SWORD, TEVRA_WEAPONTYPE_MELEE, 4, 3, 2, WeaponClass::SwordAndShield},
      {TEVRA_WEAPONNAME_BOW, TEVRA_WEAPONTYPE_RANGE, 2, 4, 3, WeaponClass::Archer},
      {TEVRA_WEAPONNAME_LONG_SWORD, TEVRA_WEAPONTYPE_MELEE, 3, 2, 4, WeaponClass::LongSword},
      {TEVRA_WEAPONNAME_ALCHEMIST, TEVRA_WEAPONTYPE_RANGE, 3, 3, 3, WeaponClass::Alchemist},
  }};

  /// If the index is invalid, logs a warning and returns the first character.
  static const CharacterInfo& GetCharacterInfo(int index);
  int GetSelectedWeapon() const { return m_SelectedIndex; }

  std::string SelectedWeaponName() const override;
  std::string SelectedWeaponType() const override;
  int SelectedWeaponStatHealth() const override { return Selected().m_health; }
  int SelectedWeaponStatDamage() const override { return Selected().m_damage; }
  int SelectedWeaponStatSpeed() const override { return Selected().m_speed; }
  bool WeaponStateSelected(int index) const override { return IsInTable(index) && index == m_SelectedIndex; }
  bool WeaponStateSelectable(int index) const override { return IsOpen(index) && index != m_SelectedIndex; }
  bool WeaponStateLocked(int index) const override { return IsInTable(index) && !IsUnlocked(index); }
  bool WeaponStateNew(int index) const override { return IsOpen(index) && IsNew(index); }

protected:
  static bool IsInTable(int index) { return size_t(index) < WeaponsInfo.size(); }
  // The index must be valid.
  virtual bool IsUnlocked(int index) const = 0;
  virtual bool IsNew(int index) const = 0;
  virtual void RemoveNewness(int index) = 0;
  void Select(int index);

  int m_SelectedIndex = -1;

private:
  bool IsOpen(int index) const { return IsInTable(index) && IsUnlocked(index); }
  const CharacterInfo& Selected() const;
};

/// Saves the selection in the player's save slots. Initialized once these have been read.
class WeaponSelectionUIDataManager : public Loomark::BaseDataManager, public WeaponSelection {
public:
  explicit WeaponSelectionUIDataManager(bool fillParameters);
  void RefreshWeaponName() { CallOnChanged<&IWeaponSelectionUIDataManager::SelectedWeaponName>(); }

  bool WeaponStateSkinUnlocked(int index) const override;
  /// If the character is locked, shows the level that unlocks it.
  void SetSelectedWeapon(int index) override;
  void ClickReady() override;

private:
  bool AutoIntialised() const override;
  bool IsUnlocked(int index) const override;
  bool IsNew(int index) const override;
  void RemoveNewness(int index) override;
  void OnPlayerSlotModuleRunningChanged(OnlineModule& module, bool running);
  void WritePreferences() const;
};

class WeaponSelectionUIDataManagerMock : public Loomark::BaseMockData, public WeaponSelection {
public:
  WeaponSelectionUIDataManagerMock() { m_SelectedIndex = 1; }
  void SetSelectedWeapon(int index) override;
  // These two throw.
  bool WeaponStateSkinUnlocked(int index) const override;
  void ClickReady() override;
  static void Describe(Schema<WeaponSelectionUIDataManagerMock>& schema);

private:
  bool IsUnlocked(int index) const override { return m_Unlocked.at(size_t(index)); }
  bool IsNew(int index) const override { return m_NewChar.at(size_t(index)); }
  void RemoveNewness(int index) override { m_NewChar.at(size_t(index)) = false; }

  std::vector<AddressableBool> m_Unlocked = {true, true, false, false}, m_NewChar = {true, true, true, true};
};

}  // namespace Zanter
