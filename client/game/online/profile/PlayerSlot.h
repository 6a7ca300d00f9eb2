#pragma once
#include "engine/type/Schema.h"
#include "shared/online/OnlineData.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

#include <map>
#include <optional>

namespace Zanter {

enum class SlotName : int32_t { Progression, Stats, Preferences, ResumeGame };

/// The steps that a new player goes through, in this order.
enum class PlayerOnboardingSteps : int32_t {
  TermsAndConditions,
  BetaDisclaimer,
  GameplayTutorial,
  NameInput,
  HeroOverview,
  WeaponSelection,
  Completed
};
/// Returns the step at which the player continues. A player who was interrupted in the tutorial starts over.
constexpr PlayerOnboardingSteps GetStepForLoading(PlayerOnboardingSteps stored) {
  return stored == PlayerOnboardingSteps::GameplayTutorial ? PlayerOnboardingSteps::TermsAndConditions : stored;
}

/// A boolean for lists that are stored in files. std::vector<bool> can't be used, because its elements have no
/// address.
struct AddressableBool {
  constexpr AddressableBool(bool value = false) : m_value(value) {}
  constexpr operator bool() const { return m_value; }
  bool m_value;
};

}  // namespace Zanter

template <> struct Engine::FieldTypeFor<Zanter::AddressableBool> : FieldTypeFor<bool> {};

namespace Zanter {

// These records are declared outside of PlayerSlot because clang otherwise rejects them in a std::optional: a nested
// class with member initializers isn't default-constructible before the outer class is complete.
namespace SlotParts {

constexpr size_t CharacterCount = 4;

struct ProgressionData {
  PlayerOnboardingSteps m_OnboardingCurrentState = PlayerOnboardingSteps::TermsAndConditions;
  // Indexed by character, with at least CharacterCount elements. A new character is one that the player has yet to
  // view.
  std::vector<AddressableBool> m_NewCharacters = std::vector<AddressableBool>(CharacterCount, true);
  std::vector<AddressableBool> m_UnlockedSkins = std::vector<AddressableBool>(CharacterCount, false);
  int64_t m_CurrentTrophyPoints = 0;
  // The position of these points on the progression scale.
  int32_t m_CurrentTier = 1, m_CurrentLevel = 1, m_CurrentLadder = 0;
  int64_t m_PreviousTrophyPoints = 0;  // points before the last change

  void OnPostLoad();
  static void Describe(Schema<ProgressionData>& schema);
};

struct StatsData {
  using Counts = std::map<WeaponClass, int64_t>;  // a missing class counts as 0
  Counts m_MatchesPlayedPerWeaponClass, m_VictoriesPerWeaponClass, m_SecondPlacePerWeaponClass, m_DrawsPerWeaponClass,
      m_DefeatsPerWeaponClass, m_KillsPerWeaponClass, m_DeathsPerWeaponClass;
  // Total trophy points of each achievement.
  int64_t m_CumulativeMatchTrophyPoints = 0, m_CumulativeMostKillTrophyPoints = 0,
          m_CumulativeLeastDeathTrophyPoints = 0, m_CumulativeMostCaptureTrophyPoints = 0;
  int64_t m_WinningStreak = 0;  // negative: number of consecutive defeats
  int64_t m_MatchesPlayedSinceAllCharacterUnlock = 0;

  int64_t MatchesPlayed() const { return Sum(m_MatchesPlayedPerWeaponClass); }
  int64_t Victories() const { return Sum(m_VictoriesPerWeaponClass); }
  int64_t SecondPlaces() const { return Sum(m_SecondPlacePerWeaponClass); }
  int64_t Draws() const { return Sum(m_DrawsPerWeaponClass); }
  int64_t Defeats() const { return Sum(m_DefeatsPerWeaponClass); }
  int64_t Kills() const { return Sum(m_KillsPerWeaponClass); }
  int64_t Deaths() const { return Sum(m_DeathsPerWeaponClass); }
  /// Returns the number of kills if the player has never died.
  float KillDeathRatio() const { return float(Kills()) / float(Deaths() ? Deaths() : 1); }

  /// Wraps around on overflow instead of being undefined, because a file may contain any number.
  static void Add(int64_t& count, int64_t amount) { count = int64_t(uint64_t(count) + uint64_t(amount)); }
  static int64_t Sum(const Counts& counts);
  static void Describe(Schema<StatsData>& schema);
};

struct PreferencesData {
  int32_t m_SelectedCharacterIndex = 0;
  WeaponClass m_SelectedWeaponClass = WeaponClass::SwordAndShield;
  std::string m_SelectedWeaponSkin;
  std::optional<std::string> m_Name;  // nullopt until the player has entered one
  LanguageID m_SelectedLanguage = LanguageID::Invalid;
  bool m_CanSendErrorReports = false;
  bool m_CanShowSurveyAgain = true;

  /// Activates the selected language, or the best one for this device if none is selected.
  void OnPostLoad();
  static void Describe(Schema<PreferencesData>& schema);
};

struct ResumeGameData {
  int64_t m_ShowingUnlockForTrophyPoints = 0;
  static void Describe(Schema<ResumeGameData>& schema);
};

}  // namespace SlotParts

/// The data that the client saves for the player. Each slot has its own file, and its record contains only the part
/// that belongs to the slot.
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
  /// Creates the part that belongs to the slot, with default values.
  void Initialize(SlotName slot);
  /// Corrects values that were missing in the file or are out of range.
  void OnPostLoad(SlotName slot);

  static void Describe(Schema<PlayerSlot>& schema);
};

}  // namespace Zanter
