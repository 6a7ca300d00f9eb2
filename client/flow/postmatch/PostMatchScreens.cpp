/*
 * Fills the screens that follow a match from the results that DataManager and PlayerStatsTracker
 * hold. The podium screen places the winning team's models in the end-match scene and uncovers
 * their names on timers. The results screen lists the rewards and runs the progression bar once it
 * has come in. The unlock screen shows the one unlock it is given. Their continue button hands
 * control back to PostMatchFlow, which chooses the next screen.
 */
#include "client/flow/postmatch/PostMatchScreens.h"

#include "client/flow/manager/UIManager.h"
#include "client/flow/postmatch/PostMatchFlow.h"
#include "client/flow/postmatch/ProgressionScreens.h"
#include "client/flow/roots/EndMatch.h"
#include "client/hud/modes/Scoreboard.h"
#include "client/netcode/messages/SpawnInfoMessageData.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/DataManager.h"
#include "client/startup/boot/Main.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void PostMatchScreen::BtnContinue_OnClick() { Main::Instance->UIManager().PostMatchFlow().GoToNextState(); }

void PostMatchScreen::Describe(Schema<PostMatchScreen>& schema) {
  schema.Calls<&PostMatchScreen::BtnContinue_OnClick>();
}

// Podium -------------------------------------------------------------------------------------------------------------

void ScreenPostMatchPodium::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const DataManager& data = Main::Instance->DataManager();
  const EndMatchResults& results = data.m_LastEndMatchResults;
  m_outcome->SetText(
      OutcomeText(results.m_ListOfWinningTeams, results.m_playerTeam, data.m_LastEndMatchScoreboard.m_Scoreboard));
  GeneratePlayerPodium();
}

void ScreenPostMatchPodium::GeneratePlayerPodium() {
  const Ref<EndMatch> scene = Main::Instance->Loader()->EndMatch();
  auto* podium =
      scene ? dynamic_cast<UiPostMatchSetupPodium*>(scene->GetSetup(EndMatch::PostMatchSetup::Podium).Get()) : nullptr;
  // Without the scene or its podium the screen still shows the outcome, but no models or names.
  if (!podium) return;
  const DataManager& data = Main::Instance->DataManager();
  const EndMatchResults& results = data.m_LastEndMatchResults;
  const std::vector<uint8_t>& winners = results.m_ListOfWinningTeams;
  // The choice of team below needs at least one winner, since front() of an empty list is
  // undefined.
  if (winners.empty()) return;
  // After a draw there is room for one team only: the player's own, if it is among them.
  const uint8_t team = std::ranges::count(winners, results.m_playerTeam) ? results.m_playerTeam : winners.front();
  // Counts the players put on the podium, not the players looked at, so that names and delays have
  // no gaps.
  size_t place = 0;
  for (const auto& player : data.m_lastServerArenaStartConfig.m_playerSpawnInfos) {
    // The order matters: DisplayPlayerModel acts on the scene, so it is asked last, for a player
    // of the right team while a name label is still free. If it returns false, the place stays
    // open for the next player.
    if (player->m_team != team || place == m_winnerNames.size() || !podium->DisplayPlayerModel(*player)) continue;
    m_winnerNames[place]->SetText(player->m_name);
    // With 0.4 seconds per name, the names appear after 0.4, 0.8 and 1.2 seconds, and so on. The
    // text is set at once, but stays hidden with its plate until then.
    After(float(place + 1) * m_secondsPerName, Bind(this, [this, place] { DisplayWinnerName(place); }));
    ++place;
  }
}

void ScreenPostMatchPodium::DisplayWinnerName(size_t index) {
  // The plate is the label's parent, so switching on the label alone would show nothing.
  if (index < m_winnerNames.size()) m_winnerNames[index]->GetNode().Parent()->SetActive(true);
}

void ScreenPostMatchPodium::Describe(Schema<ScreenPostMatchPodium>& schema) {
  using T = ScreenPostMatchPodium;
  schema.Fields<&T::m_outcome, &T::m_winnerNames, &T::m_secondsPerName>();
}

// Results ------------------------------------------------------------------------------------------------------------

void UIScoreDisplay::SetScoreDisplay(int32_t tevraId, int32_t score) {
  m_ScoreDescription->SetText(LocalizationDB::Localize(tevraId));
  // A gain gets a plus sign, while a loss brings its own minus: 25 gives "+25", 0 gives "0" and -5
  // gives "-5".
  m_ScoreNumber->SetText(Format("{0}{1}", score > 0 ? "+" : "", score));
}

void UIScoreDisplay::Describe(Schema<UIScoreDisplay>& schema) {
  schema.Fields<&UIScoreDisplay::m_ScoreDescription, &UIScoreDisplay::m_ScoreNumber>();
}

void ScreenPostMatchResults::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  // Asks for the animated form, which sets the bar to the points from before the match. It stays
  // there until OnTransitionComplete starts it, so that the player sees the whole run.
  m_ProgressionWidget->Initialize(true);
  PopulateScoreDisplayList();
}

void ScreenPostMatchResults::OnTransitionComplete(bool isTransitionIn) {
  if (isTransitionIn) m_ProgressionWidget->PlayProgressWidgetAnimation();
  BaseScreen::OnTransitionComplete(isTransitionIn);
}

void ScreenPostMatchResults::PopulateScoreDisplayList() {
  for (const Progression::Reward* reward : Main::Instance->PlayerStatsTracker().LastWonRewards()) {
    GetWorld()
        .Instantiate(m_ScoreDisplayTemplate, {.m_parent = m_ScoreDisplayContainer})
        ->SetScoreDisplay(reward->m_TevraId, reward->m_Points);
  }
}

void ScreenPostMatchResults::Describe(Schema<ScreenPostMatchResults>& schema) {
  using T = ScreenPostMatchResults;
  schema.Fields<&T::m_ProgressionWidget, &T::m_ScoreDisplayTemplate, &T::m_ScoreDisplayContainer>();
}

// Unlock -------------------------------------------------------------------------------------------------------------

void ScreenGenericUnlockReward::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  // Opened without an argument, the screen keeps the texts and the icon it was built with.
  if (!info.has_value()) return;
  // The cast needs exactly a `const UnlockData*`. Any other type in the argument, even a pointer
  // to non-const data, throws.
  const UnlockData& unlock = *std::any_cast<const UnlockData*>(info);
  m_UnlockName->SetText(LocalizationDB::Localize(unlock.m_UnlockCelebrationTemplate->m_Title));
  m_UnlockDescription->SetText(LocalizationDB::Localize(unlock.m_UnlockCelebrationTemplate->m_Description));
  ShowUnlockIcon(*m_UnlockArchetypeIcon, unlock);
}

void ScreenGenericUnlockReward::Describe(Schema<ScreenGenericUnlockReward>& schema) {
  using T = ScreenGenericUnlockReward;
  schema.Fields<&T::m_UnlockName, &T::m_UnlockDescription, &T::m_UnlockArchetypeIcon>();
}

}  // namespace Zanter
