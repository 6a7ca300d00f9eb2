#pragma once
#include "client/ui/flow/screens/BaseScreen.h"

#include <array>

namespace Engine {
class DropDown;
class TextInput;
class Toggle;
}  // namespace Engine

namespace Zanter {

class NameGenerator;
class ZanterButton;

/// What "-devmenuflow" shows in place of the main menu: team, character, name and playlist of the next match, and the
/// replays that there are. It remembers what was chosen.
class MenuDebugMatchConfig : public BaseScreen {
public:
  /// Of version 4 only.
  static bool IsServerIpValid(std::string_view text);
  static bool IsServerPortValid(std::string_view text);

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnClose() override;

  // For its controls.
  void ConnectButtonClicked();
  void BtnStartReplay_OnClick();
  void BtnBack_OnClick();
  void AssignTeam(int32_t team);
  void AssignNameTextField(const std::string& newName);
  void OnIpAdressChanged(const std::string& text);
  void OnPortChanged(const std::string& text);
  void DropDownChooseArchetype_OnValueChanged(int32_t index);
  void ShowOnlyOfficialToggle_OnValueChanged(bool) { RefreshArchetypeDropDownList(); }

  static void Describe(Schema<MenuDebugMatchConfig>& schema);

private:
  struct OptionDataActor {
    std::string m_text;
    int32_t Value;  // the character's id
  };

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnUpdate(float deltatime) override;
  void OnDestroying() override;
  bool BackInternal() override;
  void OnInputUISubmit(int action);

  void LoadPlayerPrefs();
  void SavePlayerPrefs();
  void RefreshReplayList();
  void RefreshArchetypeDropDownList();
  void UpdateTeamButtons(uint8_t assigned);

  Ref<TextInput> m_enterNameField, m_ipAdressInputField, m_portTextField;
  std::vector<Ref<ZanterButton>> m_TeamButtons;  // by team
  Ref<ZanterButton> m_ButtonPlay;
  Ref<DropDown> m_PlayListDropdown;
  Ref<DropDown> m_replayDropdown, m_archetypeDropdown;
  Ref<Toggle> m_toggleShowOnlyOfficial, m_toggleUseDefaultAnimationController;
  Ref<NameGenerator> m_RandomNameGenerator;

  std::vector<OptionDataActor> m_archetypes;
  bool m_isIpAddressValid = false, m_isPortValid = false;
};

}  // namespace Zanter
