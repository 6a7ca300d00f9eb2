#include "client/ui/flow/screens/StartScreens.h"

#include "base/binding/DependencyInjector.h"
#include "base/events/UIEvents.h"
#include "base/settings/Settings.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/ui/flow/models/MenuDataManager.h"
#include "client/ui/flow/models/QorServicesUIDataManager.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/widgets/DisplayWidgets.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/canvas/text/Label.h"
#include "engine/input/Input.h"
#include "engine/render/Video.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

void MenuQorServiceConnection::OnUpdate(float) {
  const ScreenManager& screens = *ScreenManager::Get();
  const bool isReading =
      screens.IsScreenOpen(ScreenType::Generic) || screens.IsScreenOpen(ScreenType::PopupModalConfirmation);
  if (m_hasAsked || isReading) return;
  m_hasAsked = true;
  Loomark::DependencyInjector::instance().GetDependency<IQorServicesUIDataManager>()->AutoConnectIfPossible();
}

bool MenuQorServiceConnection::BackInternal() {
  IMenuDataManager::Get().ShowQuitGameConfirmation();
  return true;
}

// ScreenStart

void ScreenStart::Describe(Schema<ScreenStart>& schema) {
  schema.Fields<&ScreenStart::m_ctaTXT, &ScreenStart::m_btnStart, &ScreenStart::m_startButtonPressed>();
}

void ScreenStart::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, 1);
  ShowMaintenance(Main::Instance &&
                  GetWorld().Get<ClientFlow>()->LastBootingContext() == ClientFlow::BootingContext::Maintenance);
  if (!m_isInMaintenanceMode) m_ctaTXT->SetText("START");
}

void ScreenStart::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (const auto* callback = std::any_cast<CompletionCallback>(&info)) onCompleteCallback = *callback;
}

void ScreenStart::RegisterEvents() {
  m_btnStart->m_clicked.Add(Bind<&ScreenStart::TryExitTheScreen>(this));
  GetInput().WhenPressed(InputActionIds::MenuStart).Add(Bind<&ScreenStart::OnInputUISubmit>(this));
  GetInput().m_raw.Add(Bind<&ScreenStart::OnKey>(this));
  if (!Main::Instance) return;  // the UI test scene shows this screen without services
  GetWorld().Get<ClientFlow>()->MaintenanceEnded.Add(Bind<&ScreenStart::OnMaintenanceEndedEvent>(this));
}

void ScreenStart::UnregisterEvents() {
  GetInput().WhenPressed(InputActionIds::MenuStart).RemoveAllOf(this);
  GetInput().m_raw.RemoveAllOf(this);
  if (Main::Instance) GetWorld().Get<ClientFlow>()->MaintenanceEnded.RemoveAllOf(this);
}

void ScreenStart::OnKey(const InputEvent& event) {
  m_spaceWentDown |= event.m_element == Element::Space && event.m_value > 0 && !event.m_repeated;
}

void ScreenStart::OnUpdate(float) {
  const bool spaceWentDown = std::exchange(m_spaceWentDown, false);
  if (!OnlineManager::Current() || !OnlineManager::Current()->IsRunning(true)) return m_ctaTXT->SetText("...");
  ShowMaintenance(Settings::Online::Maintenance.Value());
  if (spaceWentDown) TryExitTheScreen();
}

void ScreenStart::ShowMaintenance(bool isInMaintenance) {
  m_isInMaintenanceMode = isInMaintenance;
  m_ctaTXT->SetText(isInMaintenance ? "We are currently in maintenance..." : "Press <size=150%>Start</size> to play");
}

void ScreenStart::TryExitTheScreen() {
  if (m_isInMaintenanceMode) return;
  onCompleteCallback();
  m_startButtonPressed.Play();
}

// ScreenVideo

void ScreenVideo::Describe(Schema<ScreenVideo>& schema) {
  using T = ScreenVideo;
  schema.Fields<&T::m_videoPlayer, &T::m_skipButton, &T::m_morvaneIntroClip, &T::m_onboardingIntroClip>();
}

void ScreenVideo::OnAwake(ZanterBehaviourRegister& rbr) {
  BaseScreen::OnAwake(rbr);
  EnableSkipping(false);
  m_videoPlayer->VideoPlayer()->m_ended.Add(Bind<&ScreenVideo::OnVideoFinishedEvent>(this));
}

void ScreenVideo::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  if (const auto* sequence = std::any_cast<VideoSequence>(&info)) m_currentVideoSequence = *sequence;
  m_videoPlayer->InitializeVideoPlayer(false, false);
  switch (m_currentVideoSequence) {
    case VideoSequence::None: return;
    case VideoSequence::MorvaneIntro: return PlayVideo(m_morvaneIntroClip);
    case VideoSequence::OnboardingIntro: PlayVideo(m_onboardingIntroClip); return EnableSkipping(true);
  }
  Logs::LogError(Logs::Cat::UI, "The video sequence to play is not found.");
}

void ScreenVideo::PlayVideo(Ref<VideoClip> clip) {
  EventsContainer::UI::FireVideoIsStarted();
  m_videoPlayer->PlayVideo(clip);
}

void ScreenVideo::EnableSkipping(bool enable) {
  m_skipButton->GetNode().SetActive(enable);
  m_skipButton->m_clicked.RemoveAllOf(this);
  if (enable) m_skipButton->m_clicked.Add(Bind<&ScreenVideo::SkipVideo>(this));
}

void ScreenVideo::SkipVideo() {
  m_videoPlayer->StopVideo();
  OnVideoFinishedEvent();
}

void ScreenVideo::OnVideoFinishedEvent() { EventsContainer::UI::FireVideoSequenceIsFinished(m_currentVideoSequence); }

}  // namespace Zanter
