#include "client/root/devtools/screens/MenuDebugMatchConfig.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/bots/tactics/AIUtilities.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/app/App.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/TextInput.h"
#include "engine/content/Preferences.h"
#include "engine/input/Input.h"
#include "engine/net/Address.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/bots/data/NameGenerator.h"
#include "shared/customization/TeamCustomizationSettings.h"
#include "shared/input/InputActionIds.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <charconv>

namespace Zanter {

namespace {

constexpr std::string_view IpKey = "LastDebugServerIP", TeamKey = "LastDebugTeam",
                           AnimationKey = "LastDebugDefaultAnimationController", PawnKey = "LastPawnDescriptor",
                           OfficialKey = "LastShowOnlyOfficial", PlayListKey = "LastPlayList";

GameStartConfig& NextStart() { return Main::Instance->DataManager().m_lastGameStartConfig; }

std::optional<uint16_t> PortOf(std::string_view text) {
  uint16_t port = 0;
  const auto [end, error] = std::from_chars(text.begin(), text.end(), port);
  return error == std::errc() && end == text.end() ? std::optional(port) : std::nullopt;
}

void ShowValidity(TextInput& field, bool isValid) {
  field.GetNode().Find<Graphic>()->m_tint = isValid ? Colour{0.1f, 0.35f, 0.15f} : Colour{0.5f, 0.1f, 0.1f};
}

}  // namespace

void MenuDebugMatchConfig::Describe(Schema<MenuDebugMatchConfig>& schema) {
  using T = MenuDebugMatchConfig;
  schema.Fields<&T::m_enterNameField, &T::m_ipAdressInputField, &T::m_portTextField, &T::m_TeamButtons,
                &T::m_ButtonPlay, &T::m_PlayListDropdown, &T::m_RandomNameGenerator>();
  schema.Optional<&T::m_replayDropdown, &T::m_archetypeDropdown, &T::m_toggleShowOnlyOfficial,
                  &T::m_toggleUseDefaultAnimationController>();
  schema.Calls<&T::BtnStartReplay_OnClick, &T::BtnBack_OnClick, &T::AssignTeam, &T::AssignNameTextField,
               &T::OnIpAdressChanged, &T::OnPortChanged, &T::DropDownChooseArchetype_OnValueChanged,
               &T::ShowOnlyOfficialToggle_OnValueChanged>();
}

// Initialization

void MenuDebugMatchConfig::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  GetInput().WhenPressed(InputActionIds::MenuA).Add(Bind<&MenuDebugMatchConfig::OnInputUISubmit>(this));
  m_ButtonPlay->m_clicked.Add(Bind<&MenuDebugMatchConfig::ConnectButtonClicked>(this));
  MenuFlow::DisplayOverlayTopBar(false);
}

void MenuDebugMatchConfig::OnDestroying() {
  BaseScreen::OnDestroying();
  GetInput().WhenPressed(InputActionIds::MenuA).RemoveAllOf(this);
  MenuFlow::DisplayOverlayTopBar(true);
}

void MenuDebugMatchConfig::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (!Main::Instance) return;  // the UI test scene has no data to choose from
  LoadPlayerPrefs();
  RefreshReplayList();
  RefreshArchetypeDropDownList();
}

void MenuDebugMatchConfig::OnUpdate(float) {
  if (!Main::Instance) return;
  ClientFlow& flow = *GetWorld().Get<ClientFlow>();
  if (flow.IsStartingMatch()) {
    if (GetInput().Value(Element::Escape) != 0) flow.LeaveMatch(ClientFlow::MatchEndReason::MenuDebugQuit);
  } else if (flow.IsLoggedOut()) {
    flow.RequestLogin({}, {});
  }
}

void MenuDebugMatchConfig::OnClose() {
  BaseScreen::OnClose();
  if (Main::Instance) GetWorld().Get<ClientFlow>()->LeaveMatch(ClientFlow::MatchEndReason::MenuDebugClose);
}

bool MenuDebugMatchConfig::BackInternal() {
  SavePlayerPrefs();
  return true;
}

void MenuDebugMatchConfig::BtnBack_OnClick() {
  if (GetWorld().Get<ClientFlow>()->IsIdle()) {
    Back();
  } else {
    ScreenManager::Get()->ChangeScreen(ScreenType::QorServiceConnection);
  }
}

// Saved choices

void MenuDebugMatchConfig::LoadPlayerPrefs() {
  const Preferences& preferences = *GetWorld().Get<Preferences>();
  const LaunchCommandLineParams& options = Boot::Instance->LaunchCommandLineParams();
  m_ipAdressInputField->SetText(options.m_LocalServerIp.empty() ? preferences.Get(IpKey, "0.0.0.0")
                                                                : options.m_LocalServerIp);
  m_portTextField->SetText(
      std::to_string(options.m_LocalServerPort ? options.m_LocalServerPort : ZanterNetworkManager::DefaultServerPort));
  OnIpAdressChanged(m_ipAdressInputField->Text());
  OnPortChanged(m_portTextField->Text());
  AssignTeam(options.m_LocalTeam != 255 ? options.m_LocalTeam : preferences.Get(TeamKey, 0));
  if (options.m_LocalPlayerName) {
    m_enterNameField->SetText(*options.m_LocalPlayerName);
    AssignNameTextField(*options.m_LocalPlayerName);
  }
  if (m_toggleUseDefaultAnimationController)
    m_toggleUseDefaultAnimationController->SetOn(preferences.Get(AnimationKey, 1));
  NextStart().m_selectedPawnDescriptor = uint8_t(preferences.Get(PawnKey, 0));
  if (m_toggleShowOnlyOfficial) m_toggleShowOnlyOfficial->SetOn(preferences.Get(OfficialKey, 1));
  m_PlayListDropdown->Choose(std::max(preferences.Get(PlayListKey, 0), 0));
}

void MenuDebugMatchConfig::SavePlayerPrefs() {
  Preferences& preferences = *GetWorld().Get<Preferences>();
  const auto isOn = [](const Ref<Toggle>& toggle) { return int(!toggle || toggle->IsOn()); };
  preferences.Set(TeamKey, int(NextStart().m_playerTeam));
  if (m_isIpAddressValid) preferences.Set(IpKey, m_ipAdressInputField->Text());
  preferences.Set(AnimationKey, isOn(m_toggleUseDefaultAnimationController));
  preferences.Set(PawnKey, int(NextStart().m_selectedPawnDescriptor));
  preferences.Set(OfficialKey, isOn(m_toggleShowOnlyOfficial));
  preferences.Set(PlayListKey, m_PlayListDropdown->Choice());
}

// Choices

void MenuDebugMatchConfig::AssignTeam(int32_t team) {
  if (size_t(team) >= m_TeamButtons.size()) return;
  NextStart().m_playerTeam = uint8_t(team);
  UpdateTeamButtons(uint8_t(team));
}

void MenuDebugMatchConfig::UpdateTeamButtons(uint8_t assigned) {
  const TeamCustomizationSettings& teams = *GetWorld().Get<GlobalConfigsAsset>()->m_TeamCustomizationSettings;
  for (uint8_t team = 0; team < m_TeamButtons.size(); ++team) {
    Node& button = m_TeamButtons[team]->GetNode();
    button.Find<Graphic>()->m_tint = teams.GetTeamColor(assigned, team, false);
    if (Node* mark = button.Child("isActive")) mark->SetActive(team == assigned);
  }
}

void MenuDebugMatchConfig::AssignNameTextField(const std::string& newName) { NextStart().m_playerName = newName; }

bool MenuDebugMatchConfig::IsServerIpValid(std::string_view text) {
  return std::ranges::count(text, '.') == 3 && text.find(':') == text.npos && Address::Parse(text, 0);
}

bool MenuDebugMatchConfig::IsServerPortValid(std::string_view text) { return PortOf(text).has_value(); }

void MenuDebugMatchConfig::OnIpAdressChanged(const std::string& text) {
  m_isIpAddressValid = IsServerIpValid(text);
  ShowValidity(*m_ipAdressInputField, m_isIpAddressValid);
}

void MenuDebugMatchConfig::OnPortChanged(const std::string& text) {
  if (text.empty()) m_portTextField->SetText(std::to_string(ZanterNetworkManager::DefaultServerPort));
  m_isPortValid = IsServerPortValid(m_portTextField->Text());
  ShowValidity(*m_portTextField, m_isPortValid);
}

void MenuDebugMatchConfig::RefreshArchetypeDropDownList() {
  if (!m_archetypeDropdown) return;
  const bool onlyOfficial = !m_toggleShowOnlyOfficial || m_toggleShowOnlyOfficial->IsOn();
  const PawnUtils& tables = *GetWorld().Get<PawnUtils>();
  m_archetypes.clear();
  std::vector<std::string> texts;
  for (int32_t id = 0; id < tables.m_PawnDescriptors.Count(); ++id) {
    const PawnDescriptor& character = *tables.ResolvePawnDescriptor(id);
    if (onlyOfficial && character.m_Status != PawnDescriptor::ProductionStatus::Official) continue;
    texts.push_back(m_archetypes.emplace_back(OptionDataActor{character.m_DisplayName, id}).m_text);
  }
  const auto chosen = std::ranges::find(m_archetypes, NextStart().m_selectedPawnDescriptor, &OptionDataActor::Value);
  const int32_t index = chosen == m_archetypes.end() ? 0 : int32_t(chosen - m_archetypes.begin());
  m_archetypeDropdown->SetOptions(std::move(texts));
  m_archetypeDropdown->Choose(index);
  DropDownChooseArchetype_OnValueChanged(index);
}

void MenuDebugMatchConfig::DropDownChooseArchetype_OnValueChanged(int32_t index) {
  if (size_t(index) < m_archetypes.size())
    NextStart().m_selectedPawnDescriptor = uint8_t(m_archetypes[size_t(index)].Value);
}

void MenuDebugMatchConfig::RefreshReplayList() {
  if (!m_replayDropdown) return;
  std::vector<std::string> replays;
  std::error_code error;
  for (const auto& file : std::filesystem::directory_iterator(GetWorld().Get<App>()->Options().m_data, error)) {
    if (file.path().extension() == ".rpy") replays.push_back(file.path());
  }
  m_replayDropdown->SetOptions(std::move(replays));
  m_replayDropdown->Choose(0);
}

// Starting a match

void MenuDebugMatchConfig::OnInputUISubmit(int) {
  if (!GetSelection().Get()) ConnectButtonClicked();  // otherwise the press belongs to the selected control
}

void MenuDebugMatchConfig::ConnectButtonClicked() {
  if (NextStart().m_playerName.empty())
    NextStart().m_playerName = AIUtilities::GenerateRandomName(m_RandomNameGenerator.Get());
  if (Boot::Local && !(m_isIpAddressValid && m_isPortValid))
    return ScreenManager::Get()->ShowPopupGeneric(PopupType::InfoMatchmakingCancelled);
  SavePlayerPrefs();
  if (m_toggleUseDefaultAnimationController) {
    GetWorld().Get<GlobalConfigsAsset>()->m_UseDefaultAnimationController =
        m_toggleUseDefaultAnimationController->IsOn();
  }
  ClientFlow& flow = *GetWorld().Get<ClientFlow>();
  if (Boot::Local) {
    flow.LaunchMatchConnection(m_ipAdressInputField->Text(), *PortOf(m_portTextField->Text()));
  } else {
    flow.LaunchMatchmaking(m_PlayListDropdown->Options().at(size_t(m_PlayListDropdown->Choice())),
                           ScreenType::DebugMatchConfigMenu);
  }
  EventsContainer::UI::FireMenuConfirm();
}

void MenuDebugMatchConfig::BtnStartReplay_OnClick() {
  const size_t chosen = m_replayDropdown ? size_t(m_replayDropdown->Choice()) : 0;
  if (!m_replayDropdown || chosen >= m_replayDropdown->Options().size())
    return Logs::LogWarning(Logs::Cat::UI, "Invalid replay chosen");
  GetWorld().Get<ClientFlow>()->LaunchMatchReplay(m_replayDropdown->Options()[chosen]);
}

}  // namespace Zanter
