#include "client/root/devtools/screens/BotSpawnModeSelector.h"

#include "base/logging/Logs.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "engine/content/Preferences.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/match/data/BotDifficulty.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {

namespace {

constexpr std::string_view SpawnModeKey = "LastBotSpawnModeKey", DifficultyKey = "LastBotDifficulty",
                           WeaponClassKey = "LastBotWeaponClass";

ArenaStartConfig& NextArena() { return Main::Instance->DataManager().m_lastServerArenaStartConfig; }

void SetBotDifficulty(int32_t difficulty) {
  NextArena().m_botDifficulty = NextArena().m_alliedBotDifficulty = difficulty;
}

/// -1 lets the bots use any class.
void ForceWeaponClass(int weaponClass) {
  NextArena().m_ForcedWeaponClass = weaponClass == -1 ? std::nullopt : std::optional(WeaponClass(weaponClass));
}

/// Accepts the name or the number of the mode.
std::optional<BotSpawnMode> SpawnModeOf(std::string_view text) {
  const EnumNames& modes = EnumNamesOf<BotSpawnMode>();
  if (const EnumNames::Entry* named = modes.Find(text, true)) return BotSpawnMode(named->m_value);
  for (const EnumNames::Entry& mode : modes) {
    if (text == std::to_string(mode.m_value)) return BotSpawnMode(mode.m_value);
  }
  return {};
}

template <class E> std::vector<std::string> NamesAfter(std::vector<std::string> names) {
  for (const EnumNames::Entry& entry : EnumNamesOf<E>()) names.emplace_back(entry.m_name);
  return names;
}

}  // namespace

void BotSpawnModeSelector::OnStart() {
  if (!m_SpawnModeDropdown)
    return Logs::LogError(Logs::Cat::GAMEPLAY, "BotSpawnModeSelector:Start, m_SpawnModeDropdown is null.");
  if (!Main::Instance) return;
  LoadOptions();
  FillLists();
  using T = BotSpawnModeSelector;
  m_SpawnModeDropdown->m_changed.Add(Bind<&T::OnBotSpawnModeValueChange>(this));
  m_ForcedBotDifficultyDropdown->m_changed.Add(Bind<&T::OnDifficultyDropDownChanged>(this));
  m_ForcedBotWeaponClassDropdown->m_changed.Add(Bind<&T::OnForcedBotWeaponClassDropdownValueChanged>(this));
}

void BotSpawnModeSelector::LoadOptions() {
  const Preferences& preferences = *GetWorld().Get<Preferences>();
  const auto given = SpawnModeOf(Boot::Instance->LaunchCommandLineParams().m_BotSpawnMode);
  NextArena().m_botSpawnMode = given.value_or(BotSpawnMode(preferences.Get(SpawnModeKey, 0)));
  SetBotDifficulty(preferences.Get(DifficultyKey, int(BotDifficulty::Medium)));
  ForceWeaponClass(preferences.Get(WeaponClassKey, -1));
}

void BotSpawnModeSelector::FillLists() {
  const ArenaStartConfig& config = NextArena();
  m_SpawnModeDropdown->SetOptions({"Disabled", "Fill Teams", "One Ally", "One Enemy"});
  m_SpawnModeDropdown->Choose(NameOf(config.m_botSpawnMode).empty() ? 0 : int(config.m_botSpawnMode));

  const EnumNames& levels = EnumNamesOf<BotDifficulty>();
  const auto level = std::ranges::find(levels, config.m_botDifficulty, &EnumNames::Entry::m_value);
  m_ForcedBotDifficultyDropdown->SetOptions(NamesAfter<BotDifficulty>({}));
  m_ForcedBotDifficultyDropdown->Choose(level == levels.end() ? -1 : int(level - levels.begin()));

  m_ForcedBotWeaponClassDropdown->SetOptions(NamesAfter<WeaponClass>({"All"}));
  m_ForcedBotWeaponClassDropdown->Choose(config.m_ForcedWeaponClass ? int(*config.m_ForcedWeaponClass) + 1 : 0);
}

void BotSpawnModeSelector::OnBotSpawnModeValueChange(int index) {
  GetWorld().Get<Preferences>()->Set(SpawnModeKey, index);
  NextArena().m_botSpawnMode = BotSpawnMode(index);
}

void BotSpawnModeSelector::OnDifficultyDropDownChanged(int index) {
  if (index < 0) return;
  const auto difficulty = int32_t(EnumNamesOf<BotDifficulty>().begin()[index].m_value);
  GetWorld().Get<Preferences>()->Set(DifficultyKey, difficulty);
  SetBotDifficulty(difficulty);
}

void BotSpawnModeSelector::OnForcedBotWeaponClassDropdownValueChanged(int index) {
  GetWorld().Get<Preferences>()->Set(WeaponClassKey, index - 1);
  ForceWeaponClass(index - 1);
}

void BotSpawnModeSelector::Describe(Schema<BotSpawnModeSelector>& schema) {
  using T = BotSpawnModeSelector;
  schema.Fields<&T::m_SpawnModeDropdown, &T::m_ForcedBotWeaponClassDropdown, &T::m_ForcedBotDifficultyDropdown>();
}

}  // namespace Zanter
