#include "client/ui/flow/onboarding/UIControllerProgression.h"

#include "base/settings/Settings.h"
#include "client/game/flow/client/BugReportUpload.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/ui/flow/manager/MenuFlow.h"
#include "client/ui/flow/manager/UIManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

UIControllerProgression* UIControllerProgression::Get() {
  return UIManager::Get().GetUiController<UIControllerProgression>();
}

// The save slot

void UIControllerProgression::RegisterEvents() {
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(
      Bind<&UIControllerProgression::ModuleRunningChanged>(this), true, false);
}

/// Disconnecting calls ModuleRunningChanged a last time, which also unsubscribes from the save slot.
void UIControllerProgression::UnregisterEvents() {
  if (!OnlineManager::Current()) return;
  OnlineManager::Current()->DisconnectFromModule<PlayerSlotModule>(
      Bind<&UIControllerProgression::ModuleRunningChanged>(this), true);
}

void UIControllerProgression::ModuleRunningChanged(OnlineModule& module, bool running) {
  auto& slots = static_cast<PlayerSlotModule&>(module);
  const auto onReady = Bind<&UIControllerProgression::OnPlayerSlotReady>(this);
  if (!running) return slots.DetachSlotReadyEvent(SlotName::Progression, onReady);
  slots.AttachSlotReadyEvent(SlotName::Progression, onReady, true);
}

void UIControllerProgression::OnPlayerSlotReady() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  if (slots) m_playerSlotProgression = slots->GetPlayerSlot(SlotName::Progression);
  OnDataUpdated.Raise();
}

void UIControllerProgression::SaveProgression() {
  if (PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule()) slots->Update();
}

// Onboarding steps

PlayerOnboardingSteps UIControllerProgression::PlayerOnboardingCurrentStep() const {
  return IsReady() ? m_playerSlotProgression->m_Progression->m_OnboardingCurrentState
                   : PlayerOnboardingSteps::TermsAndConditions;
}

bool UIControllerProgression::IsOnboardingFinished() const {
  const LaunchCommandLineParams& options = Boot::Instance->LaunchCommandLineParams();
  return options.m_SkipOnBoarding || options.m_DevMenuFlow ||
         PlayerOnboardingCurrentStep() == PlayerOnboardingSteps::Completed;
}

void UIControllerProgression::CompleteOnboardingStep(PlayerOnboardingSteps step, bool goToNextStep) {
  if (!IsReady() || step == PlayerOnboardingSteps::Completed || step != PlayerOnboardingCurrentStep()) return;
  UploadBugReports();
  m_playerSlotProgression->m_Progression->m_OnboardingCurrentState = PlayerOnboardingSteps(int32_t(step) + 1);
  if (goToNextStep) GoToNextOnboardingStep();
  if (PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule()) slots->Save(SlotName::Progression);
  if (AnalyticsReporter* analytics = AnalyticsReporter::Current()) analytics->SendPlayerProgressionOnboarding(step);
  OnDataUpdated.Raise();
}

void UIControllerProgression::GoToNextOnboardingStep() {
  using enum Zanter::PlayerOnboardingSteps;
  ScreenManager& screens = *ScreenManager::Get();
  const PlayerOnboardingSteps step = PlayerOnboardingCurrentStep();
  // The previous step has opened it below the overview, which closes by itself.
  if (step == WeaponSelection && screens.IsScreenOpen(ScreenType::CharacterSelection)) return;
  screens.DestroyAllScreens(false, false);
  switch (step) {
    case TermsAndConditions: return BeginWithTerms();
    case BetaDisclaimer: return screens.OpenScreen(ScreenType::FTUE_BetaDisclaimer);
    case GameplayTutorial: return StartTutorial();
    case NameInput: return screens.OpenScreen(ScreenType::FTUE_NameInput);
    case HeroOverview:
      screens.OpenScreen(ScreenType::CharacterSelection);
      return screens.OpenScreen(ScreenType::HeroOverview, WeaponClass::SwordAndShield);
    case WeaponSelection: return screens.OpenScreen(ScreenType::CharacterSelection);
    case Completed: return;
  }
  Logs::LogError(Logs::Cat::UI, "No unhandled onboarding state {0}", int32_t(step));
  UIManager::Get().MenuFlow().GoToScreen(ScreenType::MainMenu);
}

void UIControllerProgression::BeginWithTerms() {
  ScreenManager::Get()->OpenScreen(ScreenType::FTUE_TermsAndConditions);
  if (AnalyticsReporter* analytics = AnalyticsReporter::Current()) {
    analytics->SendConsentPopupDisplay(AnalyticsReporter::ConsentPopupLocation::Launch);
  }
  // If the tutorial is skipped, no match would use the preloaded arena, and it would delay the first match that is
  // played.
  if (Settings::Onboarding::SkipTutorial.Value()) return;
  Main::Instance->ArenaPreloadManager().StartPreload(std::string(TutorialArenaName));
}

void UIControllerProgression::StartTutorial() {
  const bool isSearching = Main::Instance->ClientFlow().LaunchTutorialMatchmaking(ScreenType::Loading);
  if (isSearching) return ScreenManager::Get()->ShowLoadingScreen(true);
  UIManager::Get().MenuFlow().OnSearchEnded();
  ScreenManager::Get()->ShowPopupGeneric(PopupType::ErrorMatchmakingFailed);
}

}  // namespace Zanter
