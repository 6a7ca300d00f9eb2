#include "client/ui/flow/onboarding/FTUEDataManager.h"

#include "base/binding/DataInterface.h"
#include "base/settings/Settings.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

void CompleteOnboardingStep(PlayerOnboardingSteps step, bool goToNextStep) {
  if (auto* progression = UIControllerProgression::Get()) progression->CompleteOnboardingStep(step, goToNextStep);
}

}  // namespace

void IFTUEDataManager::Describe(Schema<IFTUEDataManager>& s) {
  using I = IFTUEDataManager;
  Loomark::Bindable<&I::AcceptedTerms, &I::SetAcceptedTerms, &I::AcceptedPrivacy, &I::SetAcceptedPrivacy,
                    &I::ContinueFromTermsAndConditions, &I::ContinueFromBetaDisclaimer,
                    &I::ContinueFromBasicGameplayControls, &I::ContinueFromUnlockReward, &I::PlayerName,
                    &I::SetPlayerName, &I::ContinueFromNameInput>(s);
}

void FTUEForm::SetAcceptedTerms(bool value) {
  m_AcceptedTerms = value;
  CallOnChanged<&IFTUEDataManager::AcceptedTerms>();
}

void FTUEForm::SetAcceptedPrivacy(bool value) {
  m_AcceptedPrivacy = value;
  CallOnChanged<&IFTUEDataManager::AcceptedPrivacy>();
}

void FTUEForm::SetPlayerName(std::string_view name) {
  m_PlayerName = name;
  CallOnChanged<&IFTUEDataManager::PlayerName>();
}

void FTUEForm::ContinueFromBasicGameplayControls() {
  throw std::logic_error("ContinueFromBasicGameplayControls is not implemented");
}

// The manager

FTUEDataManager::FTUEDataManager(bool fillParameters) : BaseDataManager(fillParameters) {
  OnlineManager::Current()->ConnectToModule<PlayerSlotModule>(Bind<&FTUEDataManager::OnPlayerSlotModuleChanged>(this),
                                                              true, false);
}

void FTUEDataManager::OnPlayerSlotModuleChanged(OnlineModule& module, bool running) {
  m_ModerationInfoTask.reset();  // the moderation is cancelled when the session ends
  if (running) SetPlayerName(static_cast<PlayerSlotModule&>(module).Preferences().m_Name.value_or(""));
}

void FTUEDataManager::ContinueFromTermsAndConditions() {
  CompleteOnboardingStep(PlayerOnboardingSteps::TermsAndConditions, true);
  UpdateQuenridgePermission(m_AcceptedPrivacy);
  if (AnalyticsReporter* analytics = AnalyticsReporter::Current()) analytics->SendConsentPopupResult(0, true, true);
}

void FTUEDataManager::UpdateQuenridgePermission(bool canSendErrorReports) {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  if (!slots) return;
  slots->Preferences().m_CanSendErrorReports = canSendErrorReports;
  slots->Save(SlotName::Preferences);
}

void FTUEDataManager::ContinueFromBetaDisclaimer() {
  const bool skipTutorial = Settings::Onboarding::SkipTutorial.Value();
  CompleteOnboardingStep(PlayerOnboardingSteps::BetaDisclaimer, !skipTutorial);
  if (skipTutorial) CompleteOnboardingStep(PlayerOnboardingSteps::GameplayTutorial, true);
}

void FTUEDataManager::ContinueFromUnlockReward() {
  ScreenManager::Get()->DestroyAllScreens(false, false);
  ScreenManager::Get()->OpenScreen(ScreenType::GenericUnlockReward);
}

void FTUEDataManager::ContinueFromNameInput() {
  ModerationModule* moderation = OnlineManager::Current() ? OnlineManager::Current()->ModerationModule() : nullptr;
  if (!moderation) return UpdatePlayerNameAndCompleteOnboardingStep();
  if (m_ModerationInfoTask) return;
  m_nameInModeration = m_PlayerName;
  m_ModerationInfoTask =
      moderation->RequestModeration(m_PlayerName, Bind<&FTUEDataManager::ModerationModuleOnOnModerationResult>(this));
}

/// If the moderation service fails, the name is accepted, so that the player can continue. If the service has redacted
/// the name, the new name is displayed and the player must confirm it. If the player has changed the name in the
/// meantime, the new one is moderated as well.
void FTUEDataManager::ModerationModuleOnOnModerationResult(const ModerationModule::Verdict& verdict) {
  m_ModerationInfoTask.reset();
  if (m_PlayerName != m_nameInModeration) return ContinueFromNameInput();
  if (!verdict.Succeeded() || verdict.Result().Accepted) return UpdatePlayerNameAndCompleteOnboardingStep();
  SetPlayerName(verdict.Result().RedactedText);
}

void FTUEDataManager::UpdatePlayerNameAndCompleteOnboardingStep() const {
  UpdatePlayerName();
  CompleteOnboardingStep(PlayerOnboardingSteps::NameInput, true);
}

void FTUEDataManager::UpdatePlayerName() const {
  Main::Instance->DataManager().m_lastGameStartConfig.m_playerName = m_PlayerName;
  PlayerSlotModule* slots = OnlineManager::Current() ? OnlineManager::Current()->PlayerSlotModule() : nullptr;
  if (!slots) return;
  slots->Preferences().m_Name = m_PlayerName;
  slots->Save(SlotName::Preferences);
}

// The mock

void FTUEDataManagerMock::Describe(Schema<FTUEDataManagerMock>& schema) {
  using T = FTUEDataManagerMock;
  schema.Fields<&T::m_AcceptedTerms, &T::m_AcceptedPrivacy, &T::m_PlayerName>();
}

void FTUEDataManagerMock::ContinueFromTermsAndConditions() {
  ScreenManager::Get()->ChangeScreen(ScreenType::FTUE_BetaDisclaimer);
}
void FTUEDataManagerMock::ContinueFromBetaDisclaimer() {
  ScreenManager::Get()->ChangeScreen(ScreenType::FTUE_BasicGameplayControls);
}
void FTUEDataManagerMock::ContinueFromUnlockReward() {
  ScreenManager::Get()->ChangeScreen(ScreenType::GenericUnlockReward);
}
void FTUEDataManagerMock::ContinueFromNameInput() { ScreenManager::Get()->ChangeScreen(ScreenType::MainMenu); }

}  // namespace Zanter
