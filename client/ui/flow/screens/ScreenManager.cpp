#include "client/ui/flow/screens/ScreenManager.h"

#include "base/events/UIEvents.h"
#include "base/logging/Logs.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/screens/BaseScreen.h"
#include "client/ui/flow/screens/GoToScreenOnClick.h"
#include "client/ui/flow/screens/Watermark.h"
#include "engine/canvas/core/Group.h"
#include "engine/canvas/events/Selection.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/DropDown.h"
#include "engine/canvas/widgets/Widget.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/input/InputActionIds.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

Ref<ScreenManager> s_lastInitialized;  // the only way to find the manager in the UI test scene

std::string WatermarkTextOf(const PlayerModule& player) {
  return player.Profile().m_PlayerName + " : " + player.Profile().m_ProfileID;
}

}  // namespace

Ref<ScreenManager> ScreenManager::Get() { return Main::Instance ? Main::Instance->ScreenManager() : s_lastInitialized; }

void ScreenManager::Describe(Schema<ScreenManager>& schema) {
  using T = ScreenManager;
  schema.Fields<&T::m_uiCamera, &T::m_canvasGroup, &T::m_UbiquitousBackground>();
  schema.Optional<&T::m_WatermarkGenerator, &T::m_WatermarkShower, &T::m_WatermarkPreAlpha>();
}

// Initialization and shutdown

void ScreenManager::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  CreateLayers();
  GenerateWatermark("");
  Listen<&ScreenManager::OnScreenOpened>(EventsContainer::UI::ScreenOpened);
  Listen<&ScreenManager::OnScreenClosed>(EventsContainer::UI::ScreenClosed);
  Listen<&ScreenManager::OnPopupEvent>(EventsContainer::UI::PopupEvent);
  Listen<&ScreenManager::OnAnimatedPopupEvent>(EventsContainer::UI::AnimatedPopupEvent);
  m_uiCamera->SetEnabled(false);
}

void ScreenManager::CreateLayers() {
  Node& container = *GetNode().AddChild("Layers");
  m_BackgroundLayer = container.AddChild("Background");
  for (int i = 0; i < LayerCount; ++i) m_layers[size_t(i)] = container.AddChild(std::string(NameOf(ScreenLayer(i))));
}

void ScreenManager::Initialize() {
  s_lastInitialized = this;
  using namespace InputActionIds;
  GetSelection().m_actions = {MenuHorizontal, MenuVertical, MenuA, MenuB};
  if (OnlineManager* online = Main::OnlineManager()) {
    online->ConnectToModule<PlayerModule>(Bind<&ScreenManager::OnPlayerModuleRunningChanged>(this), true, true);
  }
  if (m_WatermarkPreAlpha) m_WatermarkPreAlpha->GetNode().SetActive(false);
}

void ScreenManager::Activate() {
  ShowUbiquitousBackground();
  m_uiCamera->SetEnabled(true);
}

void ScreenManager::OnUpdate(float) { CheckForBackInput(); }

void ScreenManager::WhenQuitting() { m_Monitor.Terminate(GetWorld().GetTime().RealTotal()); }

void ScreenManager::OnDestroying() {
  if (OnlineManager* online = Main::OnlineManager()) {
    online->DisconnectFromModule<PlayerModule>(Bind<&ScreenManager::OnPlayerModuleRunningChanged>(this), false);
  }
}

// Opening and closing

void ScreenManager::OpenScreen(ScreenType screenType, const std::any& info) {
  if (screenType == ScreenType::None) return Logs::LogError(Logs::Cat::UI, "Can't open the screen None");
  if (IsScreenOpen(screenType)) return;
  EnableInteraction(false);
  const ScreenData data = DataOf(screenType);
  if (!data.Screen) {
    return Logs::LogError(Logs::Cat::UI, "Cannot open screentype {0}: its template is missing. Check ScreenTypeMap.",
                          screenType);
  }
  const Ref<BaseScreen> screen = GetWorld().Instantiate(data.Screen, {.m_parent = m_layers[size_t(data.Layer)]});
  screen->GetNode().SetName(std::string(NameOf(screenType)));
  m_currentScreens.push_back(screen);
  LockFor(screen);
  try {
    screen->Initialize(info, screenType, m_uiCameraOverride ? m_uiCameraOverride : m_uiCamera);
  } catch (...) {
    DiscardScreen(screen);
    throw;
  }
  if (!screen->IsClosing()) screen->OnOpen();
  MainScreenOpened.Raise(screenType);
}

/// Screens that open and close without the focus, such as the subtitles, leave the selection where it is.
void ScreenManager::OnScreenOpened(BaseScreen* screen) {
  EnableInteraction(true);
  ReportScreen(screen->Type());
  if (ScreenInFocus() == screen) SelectFirstSelectableOnTopScreen();
}

void ScreenManager::CloseScreen(ScreenType screenType) {
  if (screenType == ScreenType::None) return Logs::LogError(Logs::Cat::UI, "Can't close the screen None");
  const Ref<BaseScreen> screen = GetScreenByType(screenType);
  if (!screen) return Logs::LogError(Logs::Cat::UI, "Can't close {0} since it is not instantiated.", screenType);
  LockFor(screen);
  screen->OnClose();
}

/// The screen below selects what was selected before it was covered: see KeepSelection.
void ScreenManager::OnScreenClosed(BaseScreen* screen) {
  const ScreenType type = screen->Type();
  DestroyScreen(screen);
  if (m_nextScreenType != ScreenType::None && !IsScreenOpen(m_nextScreenType)) return OpenNextScreen(type);
  m_nextScreenType = ScreenType::None;
  ReportScreen(LowestScreenTypeUpTo(DataOf(type).Layer));
  EnableInteraction(true);
}

void ScreenManager::ChangeScreen(ScreenType nextScreenType, const std::any& info) {
  const Ref<BaseScreen> current = GetScreenOnLayer(DataOf(nextScreenType).Layer);
  if (!current) return OpenScreen(nextScreenType, info);
  if (current->Type() != nextScreenType) return ChangeScreenInternal(current, nextScreenType, info);
  Logs::LogError(Logs::Cat::UI, "Can't change current screen to {0} because it is the same type", nextScreenType);
}

void ScreenManager::ChangeScreenInternal(Ref<BaseScreen> previous, ScreenType nextScreenType, const std::any& info) {
  m_nextScreenType = nextScreenType;
  m_nextScreenInfo = info;
  m_nextScreenWaitsFor = previous;
  CloseScreen(previous->Type());
}

/// If the new screen has a button that leads back to the previous one, that button is selected first.
void ScreenManager::OpenNextScreen(ScreenType previous) {
  const ScreenType next = std::exchange(m_nextScreenType, ScreenType::None);
  OpenScreen(next, std::exchange(m_nextScreenInfo, {}));
  const Ref<BaseScreen> screen = GetScreenByType(next);
  if (!screen) return;
  for (const Ref<GoToScreenOnClick>& link : screen->GetNode().FindAll<GoToScreenOnClick>()) {
    const Ref<Widget> button = link->GetNode().Find<Widget>();
    if (button && link->m_screen == previous) screen->SetFirstSelectableSelected(button);
  }
}

void ScreenManager::ShowLoadingScreen(bool shouldShow, const std::string& defaultMessage) {
  if (shouldShow) return OpenScreen(ScreenType::Loading, defaultMessage);
  if (IsScreenOpen(ScreenType::Loading)) CloseScreen(ScreenType::Loading);
}

// Destroying screens

void ScreenManager::DestroyScreen(Ref<BaseScreen> screen) {
  if (!std::ranges::count(m_currentScreens, screen)) return;
  MainScreenClosed.Raise(screen->Type());
  Destroy(screen->GetNode());
  std::erase(m_currentScreens, screen);
}

void ScreenManager::DiscardScreen(Ref<BaseScreen> screen) {
  if (screen == m_nextScreenWaitsFor) {
    m_nextScreenType = ScreenType::None;
    m_nextScreenInfo.reset();
  }
  if (screen == m_lockedFor) EnableInteraction(true);
  DestroyScreen(screen);
}

void ScreenManager::DestroyAllScreens(bool exceptLoadingScreen, bool exceptSubtitlesScreen) {
  const Ref<BaseScreen> kept[] = {GetScreenByType(ScreenType::Notification),
                                  exceptLoadingScreen ? GetScreenOnLayer(ScreenLayer::Loading) : nullptr,
                                  exceptSubtitlesScreen ? GetScreenByType(ScreenType::Subtitles) : nullptr};
  const std::vector<Ref<BaseScreen>> newestFirst(m_currentScreens.rbegin(), m_currentScreens.rend());
  for (const Ref<BaseScreen>& screen : newestFirst) {
    if (screen && screen->Type() != ScreenType::ZanterResultError && !std::ranges::count(kept, screen)) {
      DiscardScreen(screen);
    }
  }
  for (const Ref<BaseScreen>& screen : kept) {
    if (screen && std::erase(m_currentScreens, screen)) m_currentScreens.push_back(screen);
  }
}

void ScreenManager::DestroyAllScreensOnLayer(ScreenLayer layer) {
  for (const Ref<BaseScreen>& screen : m_layers[size_t(layer)]->FindAll<BaseScreen>()) DiscardScreen(screen);
}

// Finding screens

ScreenData ScreenManager::DataOf(ScreenType type) const {
  return ScreenTypeMap::GetValue(*GetWorld().Get<Content>(), type);
}

Ref<BaseScreen> ScreenManager::GetScreenByType(ScreenType type) const {
  for (const Ref<BaseScreen>& screen : m_currentScreens) {
    if (screen && screen->Type() == type) return screen;
  }
  return {};
}

bool ScreenManager::IsScreenOpen(ScreenType type) const {
  const Ref<BaseScreen> screen = GetScreenByType(type);
  return screen && !screen->IsClosing();
}

Ref<BaseScreen> ScreenManager::LastScreenOn(int layer) const {
  const auto& children = m_layers[size_t(layer)]->Children();
  return children.empty() ? nullptr : children.back()->Find<BaseScreen>();
}

Ref<BaseScreen> ScreenManager::GetScreenOnLayer(ScreenLayer layer) const {
  const Ref<BaseScreen> screen = LastScreenOn(int(layer));
  return std::ranges::count(m_currentScreens, screen) ? screen : nullptr;
}

ScreenType ScreenManager::LowestScreenTypeUpTo(ScreenLayer highest) const {
  for (int layer = 0; layer <= int(highest); ++layer) {
    if (const Ref<BaseScreen> screen = GetScreenOnLayer(ScreenLayer(layer))) return screen->Type();
  }
  return ScreenType::None;
}

ScreenType ScreenManager::GetTopMostScreenType() const { return LowestScreenTypeUpTo(ScreenLayer::Loading); }

void ScreenManager::ReportScreen(ScreenType type) {
  m_Monitor.OnNewScreenReady(type, GetWorld().GetTime().RealTotal());
}

// Back input

Ref<BaseScreen> ScreenManager::ScreenInFocus() const {
  for (int layer = LayerCount; layer-- > 0;) {
    const Ref<BaseScreen> screen = GetScreenOnLayer(ScreenLayer(layer));
    if (screen && screen->IsFocus()) return screen;
  }
  return {};
}

/// The press either closes an open drop-down list, or is held on the loading screen to cancel a search. In the second
/// case it must not also close the screen behind the loading screen.
bool ScreenManager::TakeBackPress() {
  const Ref<Node>& selected = GetSelection().Get();
  const Ref<DropDown> list = selected ? selected->Find<DropDown>(In::Parents) : nullptr;
  const bool closesList = list && list->IsOpen();
  if (closesList) list->Close();
  const ClientFlow* flow = GetWorld().Get<ClientFlow>();
  return closesList || (IsScreenOpen(ScreenType::Loading) && flow && flow->IsLaunching());
}

/// Each press goes back only once. Its release has an effect only on the screen on which the press began. While the
/// player controls their skater, the gamepad's B is a power, and only Start goes back. Start also closes what it
/// opened.
void ScreenManager::CheckForBackInput() {
  using namespace InputActionIds;
  const Input& input = GetInput();
  const Ref<BaseScreen> focus = ScreenInFocus();
  const bool isPlaying = focus && focus->Type() == ScreenType::Hud, isInMatch = IsScreenOpen(ScreenType::Hud);
  const auto isBack = [&](bool (Input::*went)(int) const) {
    return isPlaying ? (input.*went)(GameStart) : (input.*went)(MenuB) || (isInMatch && (input.*went)(MenuStart));
  };
  if (isBack(&Input::WentDown)) m_backPressedOn = TakeBackPress() ? nullptr : focus;
  if (!isBack(&Input::WentUp)) return;
  const Ref<BaseScreen> pressedOn = std::exchange(m_backPressedOn, {});
  if (pressedOn && pressedOn == focus) OnInputUICancel();
}

void ScreenManager::OnInputUICancel() {
  for (int layer = LayerCount; layer-- > 0;) {
    const Ref<BaseScreen> screen = LastScreenOn(layer);
    if (screen && screen->BackWithSound()) return;
  }
}

// Focus and interaction

bool ScreenManager::GivesFocus() const {
  const Controller* used = GetInput().LastActive();
  return used && (used->m_kind == ControllerKind::Joystick || used->m_kind == ControllerKind::Custom);
}

void ScreenManager::SelectFirstSelectableOnTopScreen() {
  for (int layer = GivesFocus() ? LayerCount : 0; layer-- > 0;) {
    const Ref<BaseScreen> screen = GetScreenOnLayer(ScreenLayer(layer));
    if (screen && screen->SelectFirstSelectable()) return ReportScreen(screen->Type());
  }
}

void ScreenManager::SelectFirstSelectableOnLayer(ScreenLayer layer) {
  const Ref<BaseScreen> screen = GetScreenOnLayer(layer);
  if (screen && GivesFocus()) screen->SelectFirstSelectable();
}

bool ScreenManager::IsLayerInteractable(ScreenLayer layer) const {
  for (int above = int(layer) + 1; above < LayerCount; ++above) {
    const Ref<BaseScreen> screen = GetScreenOnLayer(ScreenLayer(above));
    if (screen && screen->IsFocus()) return false;
  }
  return IsInteractionEnabled();
}

bool ScreenManager::IsInteractionEnabled() const { return m_canvasGroup->m_takesInput; }

void ScreenManager::EnableInteraction(bool interactable) {
  m_canvasGroup->m_takesInput = interactable;
  m_lockedFor = {};
}

void ScreenManager::LockFor(Ref<BaseScreen> screen) {
  EnableInteraction(false);
  m_lockedFor = screen;
}

// Presentation

void ScreenManager::EnableMouse(bool enable) {
  GetWorld().Get<Device>()->SetCursor(enable ? Cursor::Free : Cursor::Locked);
}

void ScreenManager::OverrideCamera(Ref<Camera> camera) {
  m_uiCameraOverride = camera;
  m_uiCamera->SetEnabled(!camera);
}

void ScreenManager::ShowUbiquitousBackground() {
  const bool isDevMenuFlow = Boot::Instance && Boot::Instance->LaunchCommandLineParams().m_DevMenuFlow;
  if (isDevMenuFlow || !m_BackgroundLayer->Children().empty()) return;
  GetWorld().Instantiate(m_UbiquitousBackground, {.m_parent = m_BackgroundLayer});
}

void ScreenManager::HideUbiquitousBackground() {
  if (!m_BackgroundLayer->Children().empty()) DestroyNow(*m_BackgroundLayer->Children().front());
}

void ScreenManager::GenerateWatermark(std::string_view profileid) {
  if (!m_WatermarkGenerator || !m_WatermarkShower || !Main::Instance || !Boot::Instance) return;
  if (!Boot::Instance->VersionStampData().NeedVisualWatermark()) return;
  m_WatermarkGenerator->GetNode().SetActive(true);
  m_WatermarkGenerator->GenerateRenderTexture(profileid);
  m_WatermarkGenerator->GetNode().SetActive(false);
  m_WatermarkShower->SetActive(true);
}

void ScreenManager::RegenWatermark() {
  const PlayerModule* player = Main::OnlineManager() ? Main::OnlineManager()->PlayerModule() : nullptr;
  GenerateWatermark(player ? WatermarkTextOf(*player) : "");
}

void ScreenManager::OnPlayerModuleRunningChanged(OnlineModule& module, bool running) {
  if (running) GenerateWatermark(WatermarkTextOf(static_cast<PlayerModule&>(module)));
}

}  // namespace Zanter
