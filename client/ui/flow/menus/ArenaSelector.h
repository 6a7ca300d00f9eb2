#pragma once
#include "client/ui/widgets/UIBehaviour.h"
#include "engine/canvas/widgets/DropDown.h"
#include "shared/assets/AvailableScenesData.h"

namespace Zanter {

/// Lets the player choose an arena and one of its game modes. The choice is saved and restored at the next start of the
/// game.
class ArenaSelector : public UIBehaviour {
public:
  using ConfigRefreshedCallback = Callback<void()>;
  /// Called when the selector starts and after each change.
  ConfigRefreshedCallback ConfigRefreshedCB;

  Ref<DropDown> ArenaDropdown() const { return m_arenaDropdown; }
  /// Returns an empty name until the selector has started.
  std::string_view GetArenaSceneName() const { return m_scenes ? Arena().Name() : ""; }
  GameModeType GetGameModeType() const { return m_lastGameMode; }

  /// Selects an arena by its index in the list of all arenas. The displayed list is updated only if the switch for test
  /// arenas changes.
  void ForceLastArenaIndex(int index);
  /// Selects a game mode by its name; case-insensitive. Does nothing if the arena doesn't offer that mode.
  void ForceGameMode(const std::string& name);

  static void Describe(Schema<ArenaSelector>& schema);

private:
  struct ArenaOptionData {
    std::string text;
    int availableArenaIndex = 0;
  };
  static constexpr std::string_view m_lastArenaSceneNameKey = "LastArenaSceneName", m_lastGameModeKey = "LastGameMode",
                                    m_gymsOnlyKey = "GymsOnly";

  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  bool FindArenas();

  void FillArenaDropdownList();
  void FillGameModeDropdownList();
  bool IsOffered(const ArenaSceneData& arena) const;
  void OnArenaDropdownValueChange(int dropdownIndex);
  void OnGameModeDropdownValueChange(int dropdownIndex);
  void OnGymsOnlyToggleValueChange(bool);
  int GetSelectedArenaIndex(int dropdownIndex) const;
  void SetArena(int index);
  void RefreshGameStartConfig();
  const ArenaSceneData& Arena() const { return m_scenes->ArenaScenesDatas()[size_t(m_lastArenaIndex)]; }

  Ref<DropDown> m_arenaDropdown, m_gameModeDropdown;
  Ref<Toggle> m_gymsOnlyToggle;
  Ref<AvailableScenesData> m_scenes;  // contains at least one arena
  std::vector<ArenaOptionData> m_arenaOptions;
  int m_lastArenaIndex = 0;
  std::string m_lastArenaSceneName;
  GameModeType m_lastGameMode = GameModeType::Empty;
};

}  // namespace Zanter
