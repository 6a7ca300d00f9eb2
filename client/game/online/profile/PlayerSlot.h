#pragma once
#include "engine/type/Schema.h"
#include "shared/online/OnlineData.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <map>
#include <optional>

namespace Zanter {

enum class SlotName : int32_t { Progression, Stats, Preferences, ResumeGame };

/// What a new player goes through, in this order.
enum class PlayerOnboardingSteps : int32_t {
  TermsAndConditions,
  BetaDisclaimer,
  GameplayTutorial,
  NameInput,
  HeroOverview,
  WeaponSelection,
  Completed
};
/// Who was interrupted in the tutorial begins anew.
constexpr PlayerOnboardingSteps GetStepForLoading(PlayerOnboardingSteps stored) {
  return stored == PlayerOnboardingSteps::GameplayTutorial ? PlayerOnboardingSteps::TermsAndConditions : stored;
}

/// A flag in a list that files hold: those of a std::vector<bool> have no address.
struct ListedFlag {
  constexpr ListedFlag(bool value = false) : m_value(value) {}
  constexpr operator bool() const { return m_value; }
  bool m_value;
};

}  // namespace Zanter

template <> struct Engine::FieldTypeFor<Zanter::ListedFlag> : FieldTypeFor<bool> {};

namespace Zanter {

// Outside of the record that holds them: clang takes a nested class with initializers for one that std::optional can't
// make.
namespace SlotParts {

constexpr size_t CharacterCount = 4;

struct ProgressionData {
  PlayerOnboardingSteps m_OnboardingCurrentState = PlayerOnboardingSteps::TermsAndConditions;
  // By the index of a character; at least CharacterCount long.
  std::vector<ListedFlag> m_NewCharacters = std::vector<ListedFlag>(CharacterCount, true);  // he hasn't looked at it
  std::vector<ListedFlag> m_UnlockedSkins = std::vector<ListedFlag>(CharacterCount, false);
  int64_t m_CurrentTrophyPoints = 0;
  int32_t m_CurrentTier = 1, m_CurrentLevel = 1, m_CurrentLadder = 0;  // where these points stand
  int64_t m_PreviousTrophyPoints = 0;                                  // before the last change

  void OnPostLoad();
  static void Describe(Schema<ProgressionData>& schema);
};

struct StatsData {
  using Counts = std::map<WeaponClass, int64_t>;  // a class that isn't there has 0
  Counts m_MatchesPlayedPerWeaponClass, m_VictoriesPerWeaponClass, m_SecondPlacePerWeaponClass, m_DrawsPerWeaponClass,
      m_DefeatsPerWeaponClass, m_KillsPerWeaponClass, m_DeathsPerWeaponClass;
  // Trophy points, by what they were won for.
  int64_t m_CumulativeMatchTrophyPoints = 0, m_CumulativeMostKillTrophyPoints = 0,
          m_CumulativeLeastDeathTrophyPoints = 0, m_CumulativeMostCaptureTrophyPoints = 0;
  int64_t m_WinningStreak = 0;  // negative for matches lost in a row
  int64_t m_MatchesPlayedSinceAllCharacterUnlock = 0;

  int64_t MatchesPlayed() const { return Sum(m_MatchesPlayedPerWeaponClass); }
  int64_t Victories() const { return Sum(m_VictoriesPerWeaponClass); }
  int64_t SecondPlaces() const { return Sum(m_SecondPlacePerWeaponClass); }
  int64_t Draws() const { return Sum(m_DrawsPerWeaponClass); }
  int64_t Defeats() const { return Sum(m_DefeatsPerWeaponClass); }
  int64_t Kills() const { return Sum(m_KillsPerWeaponClass); }
  int64_t Deaths() const { return Sum(m_DeathsPerWeaponClass); }
  /// The kills, for who has never died.
  float KillDeathRatio() const { return float(Kills()) / float(Deaths() ? Deaths() : 1); }

  /// Wraps around: a file may hold any number.
  static void Add(int64_t& count, int64_t amount) { count = int64_t(uint64_t(count) + uint64_t(amount)); }
  static int64_t Sum(const Counts& counts);
  static void Describe(Schema<StatsData>& schema);
};

struct PreferencesData {
  int32_t m_SelectedCharacterIndex = 0;
  WeaponClass m_SelectedWeaponClass = WeaponClass::SwordAndShield;
  std::string m_SelectedWeaponSkin;
  std::optional<std::string> m_Name;  // none until he has typed one
  LanguageID m_SelectedLanguage = LanguageID::Invalid;
  bool m_CanSendErrorReports = false;
  bool m_CanShowSurveyAgain = true;

  /// Makes the language the active one; without one, the best for this device.
  void OnPostLoad();
  static void Describe(Schema<PreferencesData>& schema);
};

struct ResumeGameData {
  int64_t m_ShowingUnlockForTrophyPoints = 0;
  static void Describe(Schema<ResumeGameData>& schema);
};

}  // namespace SlotParts

/// What the client remembers of the player. Each slot is such a record with only its own part, and a file.
struct PlayerSlot : OnlineData {
  static constexpr size_t CharacterCount = SlotParts::CharacterCount;

  using ProgressionData = SlotParts::ProgressionData;
  using StatsData = SlotParts::StatsData;
  using PreferencesData = SlotParts::PreferencesData;
  using ResumeGameData = SlotParts::ResumeGameData;

  std::optional<ProgressionData> m_Progression;
  std::optional<StatsData> m_Stats;
  std::optional<PreferencesData> m_Preferences;
  std::optional<ResumeGameData> m_ResumeGame;

  PlayerSlot() = default;
  explicit PlayerSlot(SlotName slot) { Initialize(slot); }
  /// Gives it the default part of that slot.
  void Initialize(SlotName slot);
  /// Mends what a file has left missing or out of range.
  void OnPostLoad(SlotName slot);

  static void Describe(Schema<PlayerSlot>& schema);
};

}  // namespace Zanter
