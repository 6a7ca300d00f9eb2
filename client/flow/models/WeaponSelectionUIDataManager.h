/*
 * Declares what the character selection screen binds to, with the fixed table of names, types and
 * stats behind it. One index ties it together: it picks the table row, answers the state queries,
 * and is what the save slots keep.
 */
#pragma once
#include "client/binding/core/BaseDataManager.h"
#include "client/pawn/data/PawnDescriptor.h"

#include <array>

namespace Zanter {

class OnlineModule;

/// The four characters to choose from, by their index, and the chosen one.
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
  /// Keeps the choice, and searches a match.
  virtual void ClickReady() = 0;
  static void Describe(Schema<IWeaponSelectionUIDataManager>&);
};

/// Initialised once the player's save slots are read, in which it keeps the choice.
class WeaponSelectionUIDataManager : public Loomark::BaseDataManager, public IWeaponSelectionUIDataManager {
public:
  struct CharacterInfo {
    // Passed to LocalizationDB on each read and not kept as text, so the strings follow the active
    // language.
    int32_t m_tevraName, m_tevraType;     // lines
    int32_t m_health, m_damage, m_speed;  // of 5
    WeaponClass m_weaponClass;
  };
  static constexpr int32_t TEVRA_WEAPONNAME_SWORD = 496, TEVRA_WEAPONTYPE_MELEE = 497, TEVRA_WEAPONNAME_BOW = 507,
                           TEVRA_WEAPONTYPE_RANGE = 508, TEVRA_WEAPONNAME_LONG_SWORD = 511,
                           TEVRA_WEAPONNAME_ALCHEMIST = 512;
  // The order is part of the saved data: the preferences store a row's index, and the new marks
  // are counted by the same one. Moving a row would hand players another character; a saved 1, for
  // instance, means the bow.
  static constexpr std::array<CharacterInfo, 4> WeaponsInfo = {{
      {TEVRA_WEAPONNAME_SWORD, TEVRA_WEAPONTYPE_MELEE, 4, 3, 2, WeaponClass::SwordAndShield},
      {TEVRA_WEAPONNAME_BOW, TEVRA_WEAPONTYPE_RANGE, 2, 4, 3, WeaponClass::Archer},
      {TEVRA_WEAPONNAME_LONG_SWORD, TEVRA_WEAPONTYPE_MELEE, 3, 2, 4, WeaponClass::LongSword},
      {TEVRA_WEAPONNAME_ALCHEMIST, TEVRA_WEAPONTYPE_RANGE, 3, 3, 3, WeaponClass::Alchemist},
  }};

  explicit WeaponSelectionUIDataManager(bool fillParameters);
  /// The first, and a warning, for an index that names none.
  static const CharacterInfo& GetCharacterInfo(int index);
  int GetSelectedWeapon() const { return m_SelectedIndex; }
  // Makes the bound screen read the name again although the choice is the same, for when only the
  // text behind it has changed.
  void RefreshWeaponName() { CallOnChanged<&IWeaponSelectionUIDataManager::SelectedWeaponName>(); }

  std::string SelectedWeaponName() const override;
  std::string SelectedWeaponType() const override;
  int SelectedWeaponStatHealth() const override { return GetCharacterInfo(m_SelectedIndex).m_health; }
  int SelectedWeaponStatDamage() const override { return GetCharacterInfo(m_SelectedIndex).m_damage; }
  int SelectedWeaponStatSpeed() const override { return GetCharacterInfo(m_SelectedIndex).m_speed; }
  bool WeaponStateSelected(int index) const override { return index == m_SelectedIndex; }
  // With the sword chosen and the bow unlocked, index 0 gives false and index 1 true, so the
  // present choice isn't offered again.
  bool WeaponStateSelectable(int index) const override {
    return !WeaponStateLocked(index) && !WeaponStateSelected(index);
  }
  bool WeaponStateLocked(int index) const override;
  bool WeaponStateNew(int index) const override;
  bool WeaponStateSkinUnlocked(int index) const override;
  void SetSelectedWeapon(int index) override;
  void ClickReady() override;

private:
  // The set-up ends in OnPlayerSlotModuleRunningChanged, which calls SetInitialised itself once
  // the choice is known.
  bool AutoIntialised() const override { return false; }
  void OnPlayerSlotModuleRunningChanged(OnlineModule& module, bool running);
  void RemoveNewness(int index);
  // Const because it changes the save slots and not this object.
  void WritePreferences() const;

  // Names no row until the slots are read; GetCharacterInfo answers it with the first row and a
  // warning.
  int m_SelectedIndex = -1;
};

}  // namespace Zanter
