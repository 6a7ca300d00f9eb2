#include "client/ui/flow/menus/ArenaSelector.h"

#include "base/logging/Logs.h"
#include "base/settings/ParseValue.h"
#include "engine/content/Content.h"
#include "engine/content/Preferences.h"
#include "engine/content/Scenes.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void ArenaSelector::OnStart() {
  if (!m_arenaDropdown) return Logs::LogError(Logs::Cat::CCC, "ArenaSetter:Start, m_ArenaDropdown is null.");
  if (!m_gameModeDropdown) return Logs::LogError(Logs::Cat::CCC, "ArenaSetter:Start, m_GameModeDropdown is null.");
  if (!FindArenas())
    return Logs::LogError(Logs::Cat::SYSTEM, "ArenaSelector:Start, cannot find any arena scenes data.");

  const Preferences& preferences = *GetWorld().Get<Preferences>();
  m_lastArenaSceneName = preferences.Get(m_lastArenaSceneNameKey, "");
  m_lastGameMode = GameModeType(preferences.Get(m_lastGameModeKey, 0));
  if (m_gymsOnlyToggle) m_gymsOnlyToggle->SetOn(preferences.Get(m_gymsOnlyKey, 0) == 1);
  FillArenaDropdownList();
  FillGameModeDropdownList();

  m_arenaDropdown->m_changed.Add(Bind<&ArenaSelector::OnArenaDropdownValueChange>(this));
  m_gameModeDropdown->m_changed.Add(Bind<&ArenaSelector::OnGameModeDropdownValueChange>(this));
  if (m_gymsOnlyToggle) m_gymsOnlyToggle->m_changed.Add(Bind<&ArenaSelector::OnGymsOnlyToggleValueChange>(this));
  ConfigRefreshedCB();
}

bool ArenaSelector::FindArenas() {
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(*GetWorld().Get<Content>());
  if (scenes && !scenes->ArenaScenesDatas().empty()) m_scenes = scenes;
  return bool(m_scenes);
}

// Drop-down lists. Selecting an option in code calls the same handlers as a selection by the player.

bool ArenaSelector::IsOffered(const ArenaSceneData& arena) const {
  using enum ArenaSceneData::SceneType;
  if (arena.Name().empty() || !arena.CanBeLoaded(*GetWorld().Get<Scenes>()) || arena.m_type == OfflineGym) return false;
  return !m_gymsOnlyToggle || m_gymsOnlyToggle->IsOn() == (arena.m_type != Production);
}

void ArenaSelector::FillArenaDropdownList() {
  const std::vector<ArenaSceneData>& arenas = m_scenes->ArenaScenesDatas();
  m_arenaOptions.clear();
  for (size_t i = 0; i < arenas.size(); ++i) {
    if (IsOffered(arenas[i])) m_arenaOptions.push_back({std::string(arenas[i].Name()), int(i)});
  }
  std::vector<std::string> texts;
  int chosen = 0;
  for (const ArenaOptionData& option : m_arenaOptions) {
    if (option.text == m_lastArenaSceneName) chosen = int(texts.size());
    texts.push_back(option.text);
  }
  m_arenaDropdown->SetOptions(std::move(texts));
  m_arenaDropdown->Choose(chosen);
  SetArena(GetSelectedArenaIndex(chosen));
}

void ArenaSelector::FillGameModeDropdownList() {
  const auto& modes = Arena().m_gameModeBluePrintDatas;
  std::vector<std::string> texts;
  int chosen = 0;
  for (const ArenaSceneData::GameModeBluePrintData& mode : modes) {
    if (mode.m_type == m_lastGameMode) chosen = int(texts.size());
    texts.emplace_back(mode.Name());
  }
  m_gameModeDropdown->SetOptions(std::move(texts));
  if (modes.empty()) return;
  m_lastGameMode = modes[size_t(chosen)].m_type;
  m_gameModeDropdown->Choose(chosen);
}

int ArenaSelector::GetSelectedArenaIndex(int dropdownIndex) const {
  return size_t(dropdownIndex) < m_arenaOptions.size() ? m_arenaOptions[size_t(dropdownIndex)].availableArenaIndex : 0;
}

void ArenaSelector::SetArena(int index) {
  m_lastArenaIndex = index;
  m_lastArenaSceneName = Arena().Name();
}

// Handlers of changed selections

void ArenaSelector::OnArenaDropdownValueChange(int dropdownIndex) {
  SetArena(GetSelectedArenaIndex(dropdownIndex));
  FillGameModeDropdownList();
  RefreshGameStartConfig();
}

void ArenaSelector::OnGameModeDropdownValueChange(int dropdownIndex) {
  const auto& modes = Arena().m_gameModeBluePrintDatas;
  if (size_t(dropdownIndex) < modes.size()) m_lastGameMode = modes[size_t(dropdownIndex)].m_type;
  RefreshGameStartConfig();
}

void ArenaSelector::OnGymsOnlyToggleValueChange(bool) {
  FillArenaDropdownList();
  FillGameModeDropdownList();
  RefreshGameStartConfig();
}

void ArenaSelector::ForceLastArenaIndex(int index) {
  if (!m_scenes || size_t(index) >= m_scenes->ArenaScenesDatas().size()) return;
  SetArena(index);
  if (m_gymsOnlyToggle) m_gymsOnlyToggle->SetOn(Arena().m_type != ArenaSceneData::SceneType::Production);
  FillGameModeDropdownList();
  RefreshGameStartConfig();
}

void ArenaSelector::ForceGameMode(const std::string& name) {
  if (!m_scenes) return;
  const auto& modes = Arena().m_gameModeBluePrintDatas;
  const auto mode =
      std::ranges::find_if(modes, [&](const auto& each) { return EqualsIgnoringCase(each.Name(), name); });
  if (mode == modes.end()) return;
  m_lastGameMode = mode->m_type;
  FillGameModeDropdownList();
  RefreshGameStartConfig();
}

void ArenaSelector::RefreshGameStartConfig() {
  Preferences& preferences = *GetWorld().Get<Preferences>();
  preferences.Set(m_lastArenaSceneNameKey, m_lastArenaSceneName);
  preferences.Set(m_lastGameModeKey, int(m_lastGameMode));
  if (m_gymsOnlyToggle) preferences.Set(m_gymsOnlyKey, int(m_gymsOnlyToggle->IsOn()));
  preferences.Save();
  ConfigRefreshedCB();
}

void ArenaSelector::Describe(Schema<ArenaSelector>& schema) {
  using T = ArenaSelector;
  schema.Optional<&T::m_arenaDropdown, &T::m_gameModeDropdown, &T::m_gymsOnlyToggle>();
  schema.Calls<&T::ForceLastArenaIndex, &T::ForceGameMode>();
}

}  // namespace Zanter
