#include "client/ui/flow/postmatch/PostMatchFlow.h"

#include "client/game/flow/client/BugReportUpload.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/models/ProgressionDataManager.h"
#include "client/ui/flow/onboarding/UIControllerProgression.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

PostMatchFlow::PostMatchFlow() {
  m_Podium.OnEnter = Bind<&PostMatchFlow::EnterPodium>(this);
  m_PostMatchResults.OnEnter = Bind<&PostMatchFlow::EnterResults>(this);
  m_TierUnlock.OnEnter = Bind<&PostMatchFlow::EnterTierUnlock>(this);
  m_Lobby.OnEnter = Bind(this, [this] { ShowInLobby(ScreenType::PostMatchLobby); });
  m_Scoreboard.OnEnter = Bind(this, [] { ScreenManager::Get()->ChangeScreen(ScreenType::PostMatchScoreboard); });
  m_PostMatchEnd.OnEnter = Bind<&PostMatchFlow::EnterPostMatchEnd>(this);
  for (CallbackState<>* state : {&m_Podium, &m_PostMatchResults, &m_TierUnlock, &m_Lobby}) {
    state->OnExit = Bind<&PostMatchFlow::HideSetups>(this);
  }
  for (State<>* state : {&m_Podium, &m_Lobby, &m_TierUnlock, &m_PostMatchResults, &m_PostMatchEnd, &m_Scoreboard}) {
    m_PostMatchFlow.Register(*state, {});
  }
}

void PostMatchFlow::Initialize() {
  m_EndMatch = Main::Instance->Loader()->EndMatch();
  InitializeStateSequence();
  UploadErrorReportsToQuenridge();
}

void PostMatchFlow::UploadErrorReportsToQuenridge() { UploadBugReports(); }

void PostMatchFlow::InitializeStateSequence() {
  const GameModeType mode = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_gameMode;
  const auto sequences = Main::Instance->PostMatchFlowStateSequencesData();
  m_CurrentStateIndex = 0;
  m_StateSequence.clear();
  if (m_EndMatch && sequences) m_StateSequence = sequences->SequenceForGameModeType(mode);
  AdvanceOnboarding(mode);
  m_PostMatchFlow.Init(StateAtCurrentIndex().TransitionTo());
}

void PostMatchFlow::AdvanceOnboarding(GameModeType currentGameMode) {
  UIControllerProgression& progression = *UIControllerProgression::Get();
  const PlayerOnboardingSteps step = progression.PlayerOnboardingCurrentStep();
  if (currentGameMode == GameModeType::Tutorial && step == PlayerOnboardingSteps::GameplayTutorial) {
    progression.CompleteOnboardingStep(step, false);
  } else if (step != PlayerOnboardingSteps::Completed) {
    Logs::LogWarning(Logs::Cat::UI, "Unhandled case in FTUE PostMatchFlow. Game mode was {0}. Onboarding step {1}",
                     currentGameMode, step);
  }
}

void PostMatchFlow::GoToNextState() {
  if (!m_PostMatchFlow.Current()) return;
  ++m_CurrentStateIndex;
  m_PostMatchFlow.ExplicitTransition(StateAtCurrentIndex().TransitionTo());
}

CallbackState<>& PostMatchFlow::StateAtCurrentIndex() {
  return m_CurrentStateIndex < m_StateSequence.size() ? GetState(m_StateSequence[m_CurrentStateIndex]) : m_PostMatchEnd;
}

CallbackState<>& PostMatchFlow::GetState(PostMatchState state) {
  switch (state) {
    case PostMatchState::Podium: return m_Podium;
    case PostMatchState::PostMatchResults: return m_PostMatchResults;
    case PostMatchState::TierUnlock: return m_TierUnlock;
    case PostMatchState::Lobby: return m_Lobby;
    case PostMatchState::Scoreboard: return m_Scoreboard;
  }
  return m_PostMatchEnd;
}

// States

void PostMatchFlow::EnterPodium() {
  m_EndMatch->ShowSetup(EndMatch::PostMatchSetup::Podium);
  ScreenManager::Get()->DestroyAllScreens(false, false);
  ScreenManager::Get()->OpenScreen(ScreenType::PostMatchPodium);
}

void PostMatchFlow::ShowInLobby(ScreenType screen) {
  m_EndMatch->ShowSetup(EndMatch::PostMatchSetup::Lobby);
  ScreenManager::Get()->ChangeScreen(screen);
}

/// A spectator has won no rewards.
void PostMatchFlow::EnterResults() {
  const uint8_t team = Main::Instance->DataManager().m_LastEndMatchResults.m_playerTeam;
  team == GameModeScoreboard::NoTeam ? GoToNextState() : ShowInLobby(ScreenType::PostMatchResults);
}

void PostMatchFlow::EnterTierUnlock() {
  const UnlockData* unlock = nullptr;
  const bool hasUnlock = Main::Instance->PlayerStatsTracker().UnlockTracker().TryGetNextUnlockData(unlock);
  if (!hasUnlock || unlock->m_Type == UnlockData::UnlockType::None) return GoToNextState();
  UIManager::Get().ProgressionDataManager()->SetCurrentUnlock(unlock);
  m_EndMatch->ShowSetup(EndMatch::PostMatchSetup::Lobby);
  if (!unlock->m_UnlockCelebrationTemplate) return GoToNextState();
  ScreenManager::Get()->ChangeScreen(ScreenType::GenericUnlockReward, unlock->m_UnlockCelebrationTemplate);
}

void PostMatchFlow::EnterPostMatchEnd() {
  HideSetups();
  Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen);
}

void PostMatchFlow::HideSetups() {
  if (m_EndMatch) m_EndMatch->HideAllSetups();
}

// Sequences

std::vector<PostMatchFlow::PostMatchState> PostMatchFlowStateSequencesData::SequenceForGameModeType(
    GameModeType type) const {
  const auto found = std::ranges::find(stateSequencesData, type, &StateSequencesData::gameModeType);
  if (found == stateSequencesData.end()) return {};
  return found->stateSequence;
}

void PostMatchFlowStateSequencesData::StateSequencesData::Describe(Schema<StateSequencesData>& schema) {
  schema.Fields<&StateSequencesData::gameModeType, &StateSequencesData::stateSequence>();
}

void PostMatchFlowStateSequencesData::Describe(Schema<PostMatchFlowStateSequencesData>& schema) {
  schema.Fields<&PostMatchFlowStateSequencesData::stateSequencesData>();
}

}  // namespace Zanter
