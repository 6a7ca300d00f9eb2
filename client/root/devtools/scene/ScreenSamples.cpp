#include "client/root/devtools/scene/ScreenSamples.h"

#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/screens/PopupGeneric.h"
#include "client/ui/flow/screens/PopupGenericList.h"
#include "client/ui/flow/screens/PopupModalConfirmation.h"
#include "client/ui/flow/screens/PopupResultError.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "client/ui/flow/screens/ScreenVideo.h"
#include "engine/content/Content.h"
#include "shared/match/data/GameModeDominationStateToken.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {
namespace {

template <class Effect> const Effect* SampleEffect(Content& content, std::string_view path) {
  return content.Load<Effect>(path).Get();
}

void RecordSamplePlayer(DataManager& data, uint32_t id, uint8_t team, const std::string& name) {
  const auto player = std::make_shared<SpawnInfoMessageData>();
  player->m_networkId = id;
  player->m_team = team;
  player->m_name = player->m_profileID = name;
  data.m_lastServerArenaStartConfig.m_playerSpawnInfos.push_back(player);

  EndMatchScoreboard& match = data.m_LastEndMatchScoreboard;
  match.m_Players[id] = {name, WeaponClass(id % 4)};
  match.m_Scoreboard.Register(id, team);
  PlayerScoreboard& scores = *match.m_Scoreboard.FindTeam(team)->FindPawn(id);
  for (const ManagedScoreType& column : match.m_Scoreboard.ManagedScoreTypes()) {
    scores.SetScore(column.m_type, int32_t(id * 5 + uint32_t(column.m_type) * 3) % 11);
  }
}

}  // namespace

std::any SampleInfoOf(ScreenType screen, Content& content) {
  constexpr int32_t QuitTitle = 409, QuitQuestion = 410, Quit = 411, Stay = 412;
  switch (screen) {
    case ScreenType::Generic: return PopupGenericData{PopupTypeMap::GetValue(content, PopupType::InfoNotAvailable)};
    case ScreenType::PopupGenericList: return PopupGenericList::PopupGenericListData{"", {"First", "Second", "Third"}};
    case ScreenType::PopupModalConfirmation:
      return PopupModalConfirmation::PopupModalConfirmationData{QuitTitle, QuitQuestion, Stay, {}, Quit};
    case ScreenType::PopupModal: return SampleEffect<PopupGameModeEffect>(content, "Effects/Tutorial/PopupDodge");
    case ScreenType::PopupObjective: return SampleEffect<PopupGameModeEffect>(content, "Mocks/PopupObjective");
    case ScreenType::PopupAnimatedOverlay:
      return SampleEffect<AnimatedPopupGameModeEffect>(content, "Mocks/PopupAnimatedOverlay");
    case ScreenType::Video: return VideoSequence::MorvaneIntro;
    case ScreenType::ZanterResultError: return PopupResultErrorData{ZanterResult::Code::Generic_Error};
    default: return {};
  }
}

void RecordSampleMatch(DataManager& data) {
  constexpr uint8_t TeamCount = 3;
  EndMatchResults& results = data.m_LastEndMatchResults;
  results = {.m_elapsedTime = 312, .m_ListOfWinningTeams = {0}, .m_ListOfScores = {500, 340, 410}};
  data.m_lastGameStartConfig.m_playerTeam = results.m_playerTeam;
  EndMatchScoreboard& match = data.m_LastEndMatchScoreboard;
  match = {.m_GameModeName = LocalizationKeys::GAMEMODE_DOMINATION, .m_LocalTeam = results.m_playerTeam};
  match.m_Scoreboard.Initialize(TeamCount, GameModeDominationStateToken::ManagedTypes);
  for (uint8_t team = 0; team < TeamCount; ++team) {
    match.m_Scoreboard.FindTeam(team)->SetTeamScore(ScoreTypes::TotalScore, results.m_ListOfScores[team]);
  }
  uint32_t id = 0;
  for (const char* name : {"Skater", "Ada", "Bruno", "Cleo", "Davi", "Edda", "Finn", "Gaia", "Hugo"}) {
    RecordSamplePlayer(data, id, uint8_t(id % TeamCount), name);
    ++id;
  }
}

}  // namespace Zanter
