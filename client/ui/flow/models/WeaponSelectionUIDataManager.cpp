#include "client/ui/flow/models/WeaponSelectionUIDataManager.h"

#include "base/binding/DataInterface.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/Announce.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

namespace {

PlayerSlotModule* Slots() { return OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr; }
const UnlockTracker& Unlocks() { return Main::Instance->PlayerStatsTracker().UnlockTracker(); }

/// Returns an empty string if the line doesn't exist.
std::string LineOrNothing(int32_t id) {
  std::string text;
  Tessaryn::Localization::LocalizationDB::Localize(id, text);
  return text;
}

}  // namespace

void IWeaponSelectionUIDataManager::Describe(Schema<IWeaponSelectionUIDataManager>& s) {
  using I = IWeaponSelectionUIDataManager;
  Loomark::Bindable<&I::SelectedWeaponName, &I::SelectedWeaponType, &I::SelectedWeaponStatHealth,
                    &I::SelectedWeaponStatDamage, &I::SelectedWeaponStatSpeed, &I::WeaponStateSelected,
                    &I::WeaponStateSelectable, &I::WeaponStateLocked, &I::WeaponStateNew, &I::WeaponStateSkinUnlocked,
                    &I::SetSelectedWeapon, &I::ClickReady>(s);
}

const WeaponSelection::CharacterInfo& WeaponSelection::GetCharacterInfo(int index) {
  if (IsInTable(index)) return WeaponsInfo[size_t(index)];
  Logs::LogWarning(Logs::Cat::UI, "Invalid index {0}", index);
  return WeaponsInfo[0];
}

const WeaponSelection::CharacterInfo& WeaponSelection::Selected() const {
  static constexpr CharacterInfo none{-1, -1, 0, 0, 0, {}};
  return IsInTable(m_SelectedIndex) ? WeaponsInfo[size_t(m_SelectedIndex)] : none;
}

std::string WeaponSelection::SelectedWeaponName() const { return LineOrNothing(Selected().m_tevraName); }
std::string WeaponSelection::SelectedWeaponType() const { return LineOrNothing(Selected().m_tevraType); }

void WeaponSelection::Select(int index) {
  using I = IWeaponSelectionUIDataManager;
  m_SelectedIndex = index;
  RemoveNewness(index);
  AnnounceEach<&I::WeaponStateLocked, &I::WeaponStateSelected, &I::WeaponStateSelectable, &I::WeaponStateNew,
               &I::SelectedWeaponName, &I::SelectedWeaponType, &I::SelectedWeaponStatSpeed,
               &I::SelectedWeaponStatDamage, &I::SelectedWeaponStatHealth>(*this);
}

// The manager

WeaponSelectionUIDataManager::WeaponSelectionUIDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(
      Bind<&WeaponSelectionUIDataManager::OnPlayerSlotModuleRunningChanged>(this), true, false);
}

void WeaponSelectionUIDataManager::OnPlayerSlotModuleRunningChanged(OnlineModule&, bool running) {
  if (!running || !Slots()) return;
  m_SelectedIndex = Slots()->Preferences().m_SelectedCharacterIndex;
  if (!IsInTable(m_SelectedIndex) || WeaponStateLocked(m_SelectedIndex)) {
    const auto open = std::ranges::find_if(
        WeaponsInfo, [](const CharacterInfo& info) { return Unlocks().CharacterUnlocked(info.m_weaponClass); });
    if (open != WeaponsInfo.end()) m_SelectedIndex = int(open - WeaponsInfo.begin());
    if (!IsInTable(m_SelectedIndex)) m_SelectedIndex = 0;
  }
  RemoveNewness(m_SelectedIndex);
  WritePreferences();
  SetInitialised(true);
}

bool WeaponSelectionUIDataManager::AutoIntialised() const { return PlaysWithoutSaveSlots(); }

bool WeaponSelectionUIDataManager::IsUnlocked(int index) const {
  return Unlocks().CharacterUnlocked(GetCharacterInfo(index).m_weaponClass);
}

bool WeaponSelectionUIDataManager::IsNew(int index) const {
  return Slots() && Slots()->Progression().m_NewCharacters[size_t(index)];
}

bool WeaponSelectionUIDataManager::WeaponStateSkinUnlocked(int index) const {
  return IsInTable(index) && Unlocks().SkinUnlocked(GetCharacterInfo(index).m_weaponClass);
}

void WeaponSelectionUIDataManager::SetSelectedWeapon(int index) {
  if (!IsInTable(index) || index == m_SelectedIndex) return;
  if (IsUnlocked(index)) return Select(index);
  if (const UnlockData* unlock = Unlocks().GetCharacterUnlockData(GetCharacterInfo(index).m_weaponClass)) {
    ScreenManager::Get()->OpenScreen(ScreenType::PopupProgression, unlock);
  }
}

void WeaponSelectionUIDataManager::ClickReady() {
  WritePreferences();
  UIControllerProgression::Get()->CompleteOnboardingStep(PlayerOnboardingSteps::WeaponSelection, true);
  const bool isSearching = Main::Instance->ClientFlow().LaunchStandardMatchmaking(ScreenType::CharacterSelection);
  if (isSearching) return ScreenManager::Get()->ShowLoadingScreen(true);
  UIManager::Get().MenuFlow().OnSearchEnded();
  ScreenManager::Get()->ShowPopupGeneric(PopupType::ErrorMatchmakingFailed);
}

void WeaponSelectionUIDataManager::RemoveNewness(int index) {
  if (Slots() && std::exchange(Slots()->Progression().m_NewCharacters[size_t(index)], false))
    Slots()->Save(SlotName::Progression);
}

void WeaponSelectionUIDataManager::WritePreferences() const {
  if (!Slots()) return;
  PlayerSlot::PreferencesData& preferences = Slots()->Preferences();
  preferences.m_SelectedCharacterIndex = m_SelectedIndex;
  preferences.m_SelectedWeaponClass = GetCharacterInfo(m_SelectedIndex).m_weaponClass;
  preferences.m_SelectedWeaponSkin = Unlocks().GetLatestUnlockedSkin(preferences.m_SelectedWeaponClass);
  Slots()->Save(SlotName::Preferences);
}

// The mock

void WeaponSelectionUIDataManagerMock::Describe(Schema<WeaponSelectionUIDataManagerMock>& schema) {
  using T = WeaponSelectionUIDataManagerMock;
  schema.Fields<&T::m_SelectedIndex, &T::m_Unlocked, &T::m_NewChar>();
}

void WeaponSelectionUIDataManagerMock::SetSelectedWeapon(int index) {
  if (WeaponStateSelectable(index)) Select(index);
}

bool WeaponSelectionUIDataManagerMock::WeaponStateSkinUnlocked(int) const {
  throw std::logic_error("WeaponStateSkinUnlocked is not implemented");
}

void WeaponSelectionUIDataManagerMock::ClickReady() { throw std::logic_error("ClickReady is not implemented"); }

}  // namespace Zanter
