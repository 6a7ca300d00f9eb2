/*
 * Walks an index through the list of post-match states that the content holds for the last game
 * mode. Initialize picks the list and enters its first state, and each GoToNextState moves one
 * further. EnterCurrentState skips states that have nothing to show, and leaves the match once the
 * list is used up. Shutdown hides the setups and empties the list.
 */
#include "client/flow/postmatch/PostMatchFlow.h"

#include "client/customization/dressing/PlayerModelLoader.h"
#include "client/flow/client/BugReportUpload.h"
#include "client/flow/client/ClientFlow.h"
#include "client/flow/roots/EndMatch.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/assets/AvailableScenesData.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void PostMatchFlow::Initialize() {
  Main& main = *Main::Instance;
  using Sequences = PostMatchFlowStateSequencesData;
  const Ref<Sequences> sequences = main.GetWorld().Get<Content>()->Load<Sequences>(Sequences::File);
  m_EndMatch = main.Loader()->EndMatch();
  m_CurrentStateIndex = 0;
  // Without the scene or the sequences the list stays empty, and EnterCurrentState leaves the
  // match at once. A filled list therefore implies a scene, which is why Enter uses m_EndMatch
  // without a check.
  if (m_EndMatch && sequences) {
    m_StateSequence = sequences->SequenceForGameModeType(main.DataManager().m_lastServerArenaStartConfig.m_gameMode);
  }
  EnterCurrentState();
  UploadBugReports();
}

void PostMatchFlow::GoToNextState() {
  ++m_CurrentStateIndex;
  EnterCurrentState();
}

void PostMatchFlow::EnterCurrentState() {
  // With Podium, TierUnlock, PostMatchResults and no unlock waiting, index 0 shows the podium. The
  // next call starts at 1, finds nothing to show there and stops at 2 with the results. The call
  // after that starts at 3, the size of the list, and leaves the match.
  for (; m_CurrentStateIndex < m_StateSequence.size(); ++m_CurrentStateIndex) {
    if (Enter(m_StateSequence[m_CurrentStateIndex])) return;
  }
  Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPostmatchOpen);
}

bool PostMatchFlow::Enter(PostMatchState state) {
  const auto show = [this](EndMatch::PostMatchSetup setup, ScreenType screen) {
    m_EndMatch->ShowSetup(setup);
    ScreenManager::Get()->ChangeScreen(screen);
    return true;
  };
  using Setup = EndMatch::PostMatchSetup;
  switch (state) {
    case PostMatchState::Podium: return show(Setup::Podium, ScreenType::PostMatchPodium);
    case PostMatchState::PostMatchResults: return show(Setup::Lobby, ScreenType::PostMatchResults);
    case PostMatchState::Scoreboard: return show(Setup::Podium, ScreenType::PostMatchScoreboard);
    case PostMatchState::TierUnlock: return EnterTierUnlock();
    case PostMatchState::Lobby: return false;  // honors and votes need the connection, which ends with the match
  }
  return false;
}

bool PostMatchFlow::EnterTierUnlock() {
  const UnlockData* unlock = nullptr;
  while (Main::Instance->PlayerStatsTracker().UnlockTracker().TryGetNextUnlockData(unlock)) {
    // An unlock without a template is passed over because the reward screen reads its title and
    // description from there.
    if (unlock->m_Type == UnlockData::UnlockType::None || !unlock->m_UnlockCelebrationTemplate) continue;
    m_EndMatch->ShowSetup(EndMatch::PostMatchSetup::Lobby);
    // The screen casts its argument back to exactly this pointer type, so pass the pointer and not
    // a copy of the data.
    ScreenManager::Get()->ChangeScreen(ScreenType::GenericUnlockReward, unlock);
    return true;
  }
  return false;
}

void PostMatchFlow::Shutdown() {
  if (m_EndMatch) m_EndMatch->HideAllSetups();
  m_StateSequence.clear();
  Main::Instance->PlayerModelLoader().DestroyAllModels();
}

std::vector<PostMatchFlow::PostMatchState> PostMatchFlowStateSequencesData::SequenceForGameModeType(
    GameModeType type) const {
  // The first entry for a mode wins if the content has more than one.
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
