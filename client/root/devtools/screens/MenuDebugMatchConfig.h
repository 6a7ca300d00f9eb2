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

/// Opened instead of the main menu if the launch option "-devmenuflow" is set. Developers choose the team, character,
/// name and playlist for the next match, or a replay. The choices are saved.
class MenuDebugMatchConfig : public BaseScreen {
public:
  /// Accepts only IPv4 addresses.
  static bool IsServerIpValid(std::string_view text);
  static bool IsServerPortValid(std::string_view text);

  void Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) override;
  void OnClose() override;

  // Handlers of the controls.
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
    int32_t Value;  // id of the character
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
  std::vector<Ref<ZanterButton>> m_TeamButtons;  // indexed by team
  Ref<ZanterButton> m_ButtonPlay;
  Ref<DropDown> m_PlayListDropdown;
  Ref<DropDown> m_replayDropdown, m_archetypeDropdown;
  Ref<Toggle> m_toggleShowOnlyOfficial, m_toggleUseDefaultAnimationController;
  Ref<NameGenerator> m_RandomNameGenerator;

  std::vector<OptionDataActor> m_archetypes;
  bool m_isIpAddressValid = false, m_isPortValid = false;
};

}  // namespace Zanter
