#include "client/game/online/profile/PlayerSlot.h"

#include "base/logging/Logs.h"
#include "client/game/online/core/OnlineManager.h"
#include "engine/device/Device.h"
#include "engine/type/FieldWriter.h"
#include "engine/world/World.h"
#include "shared/ui_toolkit/localization/Languages.h"

#include <algorithm>

namespace Zanter {

void PlayerSlot::Initialize(SlotName slot) {
  switch (slot) {
    case SlotName::Progression: m_Progression = ProgressionData(); return;
    case SlotName::Stats: m_Stats = StatsData(); return;
    case SlotName::Preferences: m_Preferences = PreferencesData(); return m_Preferences->OnPostLoad();
    case SlotName::ResumeGame: m_ResumeGame = ResumeGameData(); return;
  }
}

void PlayerSlot::OnPostLoad(SlotName slot) {
  const auto require = [&](const auto& part) {
    if (part) return;
    Logs::LogError(Logs::Cat::ONLINE, "PlayerSlot {0} was null after loading", slot);
    Initialize(slot);
  };
  switch (slot) {
    case SlotName::Progression: require(m_Progression); return m_Progression->OnPostLoad();
    case SlotName::Stats: return require(m_Stats);
    case SlotName::Preferences: require(m_Preferences); return m_Preferences->OnPostLoad();
    case SlotName::ResumeGame: return require(m_ResumeGame);
  }
  Logs::LogError(Logs::Cat::ONLINE, "Unknown player slot name {0}", slot);
}

void PlayerSlot::ProgressionData::OnPostLoad() {
  using enum PlayerOnboardingSteps;
  m_NewCharacters.resize(std::max(m_NewCharacters.size(), CharacterCount), true);
  m_UnlockedSkins.resize(std::max(m_UnlockedSkins.size(), CharacterCount), false);
  m_OnboardingCurrentState = std::clamp(GetStepForLoading(m_OnboardingCurrentState), TermsAndConditions, Completed);
  m_CurrentTier = std::max(m_CurrentTier, 1);
  m_CurrentTrophyPoints = std::max<int64_t>(m_CurrentTrophyPoints, 0);
  m_PreviousTrophyPoints = std::max<int64_t>(m_PreviousTrophyPoints, 0);
}

void PlayerSlot::PreferencesData::OnPostLoad() {
  if (m_SelectedLanguage == LanguageID::Invalid) {
    const Device& device = *OnlineManager::Current()->Context().m_world.Get<Device>();
    m_SelectedLanguage = Tessaryn::Localization::Constants::GetBestLanguageToUse(device.Language());
  }
  LocalizationDB::SetActiveLanguage(m_SelectedLanguage);
}

int64_t PlayerSlot::StatsData::Sum(const Counts& counts) {
  int64_t sum = 0;
  for (const auto& [weaponClass, count] : counts) Add(sum, count);
  return sum;
}

// Files

void PlayerSlot::Describe(Schema<PlayerSlot>& schema) {
  using T = PlayerSlot;
  schema.Fields<&T::m_Progression, &T::m_Stats, &T::m_Preferences, &T::m_ResumeGame>();
}

void PlayerSlot::ProgressionData::Describe(Schema<ProgressionData>& schema) {
  using T = ProgressionData;
  schema.Fields<&T::m_OnboardingCurrentState, &T::m_NewCharacters, &T::m_UnlockedSkins, &T::m_CurrentTrophyPoints,
                &T::m_CurrentTier, &T::m_CurrentLevel, &T::m_CurrentLadder, &T::m_PreviousTrophyPoints>();
  schema.Annotate<&T::m_OnboardingCurrentState>(WrittenAsNumber());
}

void PlayerSlot::StatsData::Describe(Schema<StatsData>& schema) {
  using T = StatsData;
  schema.Fields<&T::m_MatchesPlayedPerWeaponClass, &T::m_VictoriesPerWeaponClass, &T::m_SecondPlacePerWeaponClass,
                &T::m_DrawsPerWeaponClass, &T::m_DefeatsPerWeaponClass, &T::m_KillsPerWeaponClass,
                &T::m_DeathsPerWeaponClass, &T::m_CumulativeMatchTrophyPoints, &T::m_CumulativeMostKillTrophyPoints,
                &T::m_CumulativeLeastDeathTrophyPoints, &T::m_CumulativeMostCaptureTrophyPoints, &T::m_WinningStreak,
                &T::m_MatchesPlayedSinceAllCharacterUnlock>();
}

void PlayerSlot::PreferencesData::Describe(Schema<PreferencesData>& schema) {
  using T = PreferencesData;
  schema.Fields<&T::m_SelectedCharacterIndex, &T::m_SelectedWeaponClass, &T::m_SelectedWeaponSkin, &T::m_Name,
                &T::m_SelectedLanguage, &T::m_CanSendErrorReports, &T::m_CanShowSurveyAgain>();
}

void PlayerSlot::ResumeGameData::Describe(Schema<ResumeGameData>& schema) {
  schema.Fields<&ResumeGameData::m_ShowingUnlockForTrophyPoints>();
}

}  // namespace Zanter
