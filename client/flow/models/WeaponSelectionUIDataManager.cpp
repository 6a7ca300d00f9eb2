/*
 * Carries the choice of character between the selection screen and the player's save slots. When
 * the slot module runs, the saved index is read, checked and made the selection. Choosing another
 * changes it in memory and notifies the bound screen, and ClickReady writes it and starts
 * matchmaking. Locks and skins come from the unlock tracker, while the new marks are read and
 * cleared in the progression slot.
 */
#include "client/flow/models/WeaponSelectionUIDataManager.h"

#include "client/binding/core/DataInterface.h"
#include "client/flow/client/ClientFlow.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/Main.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

namespace {

PlayerSlotModule* Slots() { return OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr; }
const UnlockTracker& Unlocks() { return Main::Instance->PlayerStatsTracker().UnlockTracker(); }

}  // namespace

void IWeaponSelectionUIDataManager::Describe(Schema<IWeaponSelectionUIDataManager>& s) {
  using I = IWeaponSelectionUIDataManager;
  Loomark::Bindable<&I::SelectedWeaponName, &I::SelectedWeaponType, &I::SelectedWeaponStatHealth,
                    &I::SelectedWeaponStatDamage, &I::SelectedWeaponStatSpeed, &I::WeaponStateSelected,
                    &I::WeaponStateSelectable, &I::WeaponStateLocked, &I::WeaponStateNew, &I::WeaponStateSkinUnlocked,
                    &I::SetSelectedWeapon, &I::ClickReady>(s);
}

WeaponSelectionUIDataManager::WeaponSelectionUIDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  // The slots may not be readable yet, so the rest of the set-up waits for the module to run. An
  // online manager has to exist by now.
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(
      Bind<&WeaponSelectionUIDataManager::OnPlayerSlotModuleRunningChanged>(this), true, false);
}

const WeaponSelectionUIDataManager::CharacterInfo& WeaponSelectionUIDataManager::GetCharacterInfo(int index) {
  // As an unsigned number a negative index, such as the -1 before the slots are read, becomes huge
  // and fails the same test.
  if (size_t(index) < WeaponsInfo.size()) return WeaponsInfo[size_t(index)];
  Logs::LogWarning(Logs::Cat::UI, "Invalid index {0}", index);
  return WeaponsInfo[0];
}

void WeaponSelectionUIDataManager::OnPlayerSlotModuleRunningChanged(OnlineModule&, bool running) {
  if (!running || !Slots()) return;
  m_SelectedIndex = Slots()->Preferences().m_SelectedCharacterIndex;
  // The saved index may be out of range or name a locked character. The first unlocked one in
  // table order then takes its place, or index 0 if there is none.
  if (size_t(m_SelectedIndex) >= WeaponsInfo.size() || WeaponStateLocked(m_SelectedIndex)) {
    const auto open = std::ranges::find_if(
        WeaponsInfo, [](const CharacterInfo& info) { return Unlocks().CharacterUnlocked(info.m_weaponClass); });
    m_SelectedIndex = open == WeaponsInfo.end() ? 0 : int(open - WeaponsInfo.begin());
  }
  // The choice is settled, cleared of its new mark and written back before the data is declared
  // ready.
  RemoveNewness(m_SelectedIndex);
  WritePreferences();
  SetInitialised(true);
}

std::string WeaponSelectionUIDataManager::SelectedWeaponName() const {
  return Tessaryn::Localization::LocalizationDB::Localize(GetCharacterInfo(m_SelectedIndex).m_tevraName);
}

std::string WeaponSelectionUIDataManager::SelectedWeaponType() const {
  return Tessaryn::Localization::LocalizationDB::Localize(GetCharacterInfo(m_SelectedIndex).m_tevraType);
}

bool WeaponSelectionUIDataManager::WeaponStateLocked(int index) const {
  return !Unlocks().CharacterUnlocked(GetCharacterInfo(index).m_weaponClass);
}
bool WeaponSelectionUIDataManager::WeaponStateSkinUnlocked(int index) const {
  return Unlocks().SkinUnlocked(GetCharacterInfo(index).m_weaponClass);
}

bool WeaponSelectionUIDataManager::WeaponStateNew(int index) const {
  // The range is tested before the index reaches the flags. A mark on a character that is still
  // locked doesn't show.
  return Slots() && size_t(index) < WeaponsInfo.size() && Slots()->Progression().m_NewCharacters[size_t(index)] &&
         !WeaponStateLocked(index);
}

void WeaponSelectionUIDataManager::SetSelectedWeapon(int index) {
  using I = IWeaponSelectionUIDataManager;
  // The present choice isn't selectable, so picking it again ends here without notices.
  if (size_t(index) >= WeaponsInfo.size() || !WeaponStateSelectable(index)) return;
  m_SelectedIndex = index;
  RemoveNewness(index);
  // The selection states, the name, the type and the stats depend on m_SelectedIndex, and
  // RemoveNewness may have cleared a mark. Without these notices the bound screen would keep
  // showing the old values.
  CallOnChanged<&I::WeaponStateLocked>();
  CallOnChanged<&I::WeaponStateSelected>();
  CallOnChanged<&I::WeaponStateSelectable>();
  CallOnChanged<&I::WeaponStateNew>();
  CallOnChanged<&I::SelectedWeaponName>();
  CallOnChanged<&I::SelectedWeaponType>();
  CallOnChanged<&I::SelectedWeaponStatSpeed>();
  CallOnChanged<&I::SelectedWeaponStatDamage>();
  CallOnChanged<&I::SelectedWeaponStatHealth>();
}

void WeaponSelectionUIDataManager::ClickReady() {
  // Stored before matchmaking starts. Until then, choosing changes only m_SelectedIndex and the
  // new marks, not the preferences.
  WritePreferences();
  if (Main::Instance->ClientFlow().LaunchStandardMatchmaking(ScreenType::CharacterSelection)) {
    ScreenManager::Get()->ShowLoadingScreen(true);
  } else {
    ScreenManager::Get()->ShowPopupGeneric(PopupType::ErrorMatchmakingFailed);
  }
}

void WeaponSelectionUIDataManager::RemoveNewness(int index) {
  // The exchange clears the mark and returns what it was, so the slot is saved only when something
  // changed.
  if (Slots() && std::exchange(Slots()->Progression().m_NewCharacters[size_t(index)], false))
    Slots()->Save(SlotName::Progression);
}

void WeaponSelectionUIDataManager::WritePreferences() const {
  if (!Slots()) return;
  PlayerSlot::PreferencesData& preferences = Slots()->Preferences();
  // Index, class and skin are written together so that they agree. The skin is looked up anew, so
  // one unlocked since the last write is taken up here.
  preferences.m_SelectedCharacterIndex = m_SelectedIndex;
  preferences.m_SelectedWeaponClass = GetCharacterInfo(m_SelectedIndex).m_weaponClass;
  preferences.m_SelectedWeaponSkin = Unlocks().GetLatestUnlockedSkin(preferences.m_SelectedWeaponClass);
  Slots()->Save(SlotName::Preferences);
}

}  // namespace Zanter
