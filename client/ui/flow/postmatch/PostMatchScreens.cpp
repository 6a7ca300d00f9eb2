#include "client/ui/flow/postmatch/PostMatchScreens.h"

#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/postmatch/EndMatch.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/postmatch/UIProgressionWidget.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/widgets/ZanterButton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/text/Label.h"
#include "engine/render/Camera.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/LocalizationKeys.h"

namespace Zanter {
namespace {

constexpr NameId ANIM_PARAM_TEAM = "Team", ANIM_PARAM_PLAY = "play";

bool StandsOnPodium(uint8_t team, const std::vector<uint8_t>& winners) {
  constexpr ptrdiff_t MaxTeams = 3;
  const auto found = std::ranges::find(winners, team);
  return found != winners.end() && found - winners.begin() < MaxTeams;
}

}  // namespace

void PostMatchScreen::BtnContinue_OnClick() { UIManager::Get().PostMatchFlow().GoToNextState(); }

void PostMatchScreen::RegisterEvents() {
  m_btnContinue->m_clicked.Add(Bind(this, [this] { BtnContinue_OnClick(); }));
}

void PostMatchScreen::UnregisterEvents() {
  if (m_btnContinue) m_btnContinue->m_clicked.RemoveAllOf(this);
}

void PostMatchScreen::Describe(Schema<PostMatchScreen>& schema) { schema.Fields<&PostMatchScreen::m_btnContinue>(); }

// Podium

void ScreenPostMatchPodium::OnAwake(ZanterBehaviourRegister& rbr) {
  PostMatchScreen::OnAwake(rbr);
  m_winnerNameTemplate->SetActive(false);
  m_podiumSetup = EndMatch::FindSetup<UiPostMatchSetupPodium>(GetWorld(), EndMatch::PostMatchSetup::Podium);
}

void ScreenPostMatchPodium::OnDestroying() {
  PostMatchScreen::OnDestroying();
  const Ref<ScreenManager> screens = ScreenManager::Get();
  if (screens && screens->MainCameraUI()) screens->MainCameraUI()->SetEnabled(true);
}

void ScreenPostMatchPodium::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  IgnoreInputOfTheMatch();
  const DataManager& data = *GetWorld().Get<DataManager>();
  const EndMatchResults& results = data.m_LastEndMatchResults;
  const std::vector<uint8_t>& winners = results.m_ListOfWinningTeams;
  if (!winners.empty()) m_animator->Set(ANIM_PARAM_TEAM, winners.front());
  ShowOutcome(OutcomeLocalizationKey(winners, results.m_playerTeam, data.m_LastEndMatchScoreboard.m_Scoreboard));
  GeneratePlayerPodium();
}

/// The title is about the skaters on the podium. If the player isn't one of them, their own result is below it.
void ScreenPostMatchPodium::ShowOutcome(int32_t outcome) {
  using namespace LocalizationKeys;
  const std::string winners = LocalizationDB::Localize(PODIUM_WINNERS), result = LocalizationDB::Localize(outcome);
  const bool hasWon = outcome == SCOREBOARD_VICTORY, onlyWatched = outcome == SCOREBOARD_MATCH_OVER;
  m_title->SetText(hasWon ? result : winners);
  m_subtitle->SetText(hasWon        ? winners
                      : onlyWatched ? result
                                    : LocalizationDB::LocalizeFormat(PODIUM_YOUR_TEAM, result));
}

void ScreenPostMatchPodium::GeneratePlayerPodium() {
  const DataManager& data = *GetWorld().Get<DataManager>();
  for (const auto& player : data.m_lastServerArenaStartConfig.m_playerSpawnInfos) {
    if (player->IsDrone()) continue;
    if (!StandsOnPodium(player->m_team, data.m_LastEndMatchResults.m_ListOfWinningTeams)) continue;
    if (m_podiumSetup) m_podiumSetup->DisplayPlayerModel(*player);
    AddNewWinnerName(player->m_name, 0);
    m_winnerNames.back()->Children().at(0)->Find<Label>()->m_tint =
        CustomizationUtilities::RetrieveTeamColor(player->m_team, true);
  }
}

void ScreenPostMatchPodium::AddNewWinnerName(const std::string& playerName, int32_t nbFans) {
  const Ref<Node> line = GetWorld().Instantiate(m_winnerNameTemplate, {.m_parent = m_winnerNameTemplate->Parent()});
  line->Children().at(0)->Find<Label>()->SetText(playerName);
  line->Children().at(1)->Find<Label>()->SetText(nbFans == 0 ? "" : Format("{0} fans", nbFans));
  m_winnerNames.push_back(line);
}

void ScreenPostMatchPodium::DisplayWinnerName(int32_t index) {
  if (size_t(index) >= m_winnerNames.size() || !m_winnerNames[size_t(index)]) return;
  m_winnerNames[size_t(index)]->SetActive(true);
  m_playerEntranceOnScreen.Play();
}

void ScreenPostMatchPodium::Describe(Schema<ScreenPostMatchPodium>& schema) {
  using T = ScreenPostMatchPodium;
  schema.Fields<&T::m_animator, &T::m_winnerNameTemplate, &T::m_title, &T::m_subtitle, &T::m_playerEntranceOnScreen>();
  schema.Calls<&T::DisplayWinnerName>();
}

// Results

void UIScoreDisplay::SetScoreDisplay(int32_t tevraId, int32_t score) {
  const bool isEmpty = tevraId == LocalizationDB::InvalidID;
  if (m_ScoreDescription) m_ScoreDescription->SetText(isEmpty ? "" : LocalizationDB::Localize(tevraId));
  if (m_ScoreNumber) m_ScoreNumber->SetText(isEmpty ? "" : Format("{0}{1}", score > 0 ? "+" : "", score));
  GetNode().SetActive(!isEmpty);
}

void UIScoreDisplay::Describe(Schema<UIScoreDisplay>& schema) {
  schema.Optional<&UIScoreDisplay::m_ScoreDescription, &UIScoreDisplay::m_ScoreNumber>();
}

void ScreenPostMatchResults::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  m_ProgressionWidget->Initialize(true);
  PopulateScoreDisplayList();
}

void ScreenPostMatchResults::OnProgressionWidgetDisplayed() { m_ProgressionWidget->PlayProgressWidgetAnimation(); }

void ScreenPostMatchResults::PopulateScoreDisplayList() {
  const auto& rewards = GetWorld().Get<PlayerStatsTracker>()->LastWonRewards();
  for (size_t i = 0; i < m_ScoreDisplayPanels.size(); ++i) {
    const Progression::Reward reward = i < rewards.size() ? *rewards[i] : Progression::Reward{-1, -1};
    m_ScoreDisplayPanels[i]->SetScoreDisplay(reward.m_TevraId, reward.m_Points);
  }
}

void ScreenPostMatchResults::Describe(Schema<ScreenPostMatchResults>& schema) {
  using T = ScreenPostMatchResults;
  schema.Fields<&T::m_ProgressionWidget, &T::m_ScoreDisplayPanels>();
  schema.Calls<&T::OnProgressionWidgetDisplayed>();
}

// Cards

void UiEndMatchFansInteractions::DisplayEndMatchFansInteractions() {
  m_animator->Set(ANIM_PARAM_PLAY, true);
  m_cardAppearSoundEvent.Play();
}

void UiEndMatchFansInteractions::Describe(Schema<UiEndMatchFansInteractions>& schema) {
  using T = UiEndMatchFansInteractions;
  schema.Fields<&T::m_animator, &T::m_cardAppearSoundEvent>();
  schema.Calls<&T::DisplayEndMatchFansInteractions>();
}

}  // namespace Zanter
