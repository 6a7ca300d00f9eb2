#include "client/game/match/modes/GameModeBase.h"

#include "base/debug/Scrutel.h"
#include "base/events/GameplayEvents.h"
#include "base/events/NetworkEvents.h"
#include "base/logging/Logs.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/modes/GameModeView.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "engine/world/World.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/effects/GameModeEffectList.h"
#include "shared/match/effects/GameModeEffectListNotification.h"
#include "shared/match/modes/GameModeBlueprintBase.h"
#include "shared/netcode/messages/match/GameModeMatchInfoMessageData.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

/// Returns a copy of the options, or the default rules if `options` is null.
template <class T> std::unique_ptr<T> CopyOf(const Ref<T>& options) {
  auto copy = std::make_unique<T>();
  if (options) static_cast<typename T::Rules&>(*copy) = *options;
  return copy;
}

}  // namespace

void GameModeBase::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  GetWorld().Provide(*this, this);
  const GameModeType type = GetWorld().Get<DataManager>()->m_lastServerArenaStartConfig.m_gameMode;
  m_gameModeBlueprint = GetWorld().Get<Loader>()->Arena()->GetGameModeBlueprintByType(type);
  m_gameModeBlueprint->EnableAndInitializeIngredients();
  if (const Ref<GameModeView> view = GameModeView::Of(m_gameModeBlueprint)) view->EnableAndInitializeIngredients();
  m_CurrentGameModeOptions = CopyOf(m_gameModeBlueprint->GameModeOptionsIngredients());
  m_CurrentScoringOptions = CopyOf(m_gameModeBlueprint->ScoringOptionsIngredients());
  StateToken().Initialize(TeamCount(), ScoreTypesForMode());
  m_KillFeed = std::make_unique<GameModeKillFeed>(*GetWorld().Get<GameManager>());
  DoInitialize();
  EventsContainer::Network::FireGameModeSpawned(m_gameModeBlueprint.Get(), &GetNode());
}

Ref<GameModeBase> GameModeBase::Running() {
  const Ref<GameManager> match = Main::Instance ? Main::Instance->GameManager() : nullptr;
  return match ? match->GameMode() : nullptr;
}

void GameModeBase::OnStart() {
  OnStartGameModeInternal();
  GameModeEffectListNotification::NotificationReceivedEvent.Add(Bind<&GameModeBase::OnEffectList>(this));
}

void GameModeBase::OnDestroying() {
  m_KillFeed.reset();
  OnDestroyingInternal();
  OnDestroyingSpecific();
  GameModeEffectListNotification::NotificationReceivedEvent.RemoveAllOf(this);
}

void GameModeBase::OnEffectList(const GameModeEffectListNotification& notification) {
  const GameModeEffectList* list = GameModeUtils::ResolveGameModeEffectList(notification.m_EffectListID);
  if (list) list->LaunchEffects(GetWorld());

  const Scrutel::ScrutelManager* recorder = Scrutel::ScrutelManager::Instance();
  if (!recorder) return;
  const Scrutel::PropertyVector properties = recorder->GetTempPropertyVector();
  properties.AddProperty("EffectList", list ? list->Name() : "<NULL>");
  properties.AddProperty("EffectID", notification.m_EffectListID);
  recorder->AddGlobalRecordEvent("GameMode", "EffectList", &properties);
}

// Rules

void GameModeBase::SetNewGameModeOptions(const Ref<GameModeOptions>& options) {
  if (!options) return Logs::LogError(Logs::Cat::UI, "trying to apply new empty GameMode options");
  StateToken().Resize(options->m_NumberOfTeams);
  m_CurrentGameModeOptions = CopyOf(options);
  EventsContainer::Gameplay::FireGameModeOptionsChanged();
}

void GameModeBase::SetNewScoringOptions(const Ref<GameScoringOptions>& options) {
  if (!options) return Logs::LogError(Logs::Cat::UI, "trying to apply new empty Game Scoring options");
  m_CurrentScoringOptions = CopyOf(options);
  EventsContainer::Gameplay::FireScoringOptionsChanged();
}

void GameModeBase::SetLocalGameOptions(const GameModeMatchInfoMessageData& options) {
  GameModeOptions& current = *m_CurrentGameModeOptions;
  current.m_GameDuration = options.m_GameDuration;
  current.m_WarmupDuration = options.m_WarmupDuration;
  current.m_GameEndsOnTimer = options.m_GameEndsOnTimer;
  current.m_GameWonOnScoreReached = options.m_GameWonOnScoreReached;
  current.m_ScoreToWin = options.m_ScoreToWin;
  current.m_FriendlyFireOn = options.m_IsFriendlyFireOn;
  current.m_FriendlyFireDamageMultiplier = options.m_FriendlyFireDamageMultiplier;
  current.m_NumberOfTeams = uint8_t(options.m_NumberOfTeams);
}

int32_t GameModeBase::GetMaxPlayersCount() const { return CurrentGameModeOptions().m_PlayersPerTeam * TeamCount(); }

const GameScoringOptions* GameModeBase::ActiveScoring() {
  const Ref<GameModeBase> mode = Running();
  return mode ? &mode->CurrentScoringOptions() : nullptr;
}

float GameModeBase::GetRemainingTime() const {
  const GameModeOptions& options = CurrentGameModeOptions();
  if (!options.m_GameEndsOnTimer) return std::numeric_limits<float>::infinity();
  return IsInGame() ? options.m_GameDuration - m_Timer : options.m_GameDuration;
}

// Scores

const std::vector<uint8_t>& GameModeBase::UpdateWinningTeamList() {
  int64_t best = std::numeric_limits<int64_t>::min();
  for (int team = 0; team < TeamCount(); ++team) {
    const int32_t total = TotalOf(team);
    if (total < best) continue;
    if (total > best) m_WinningTeamList.clear();
    best = total;
    m_WinningTeamList.push_back(uint8_t(team));
  }
  return m_WinningTeamList;
}

const std::vector<int32_t>& GameModeBase::CompressScoreboard() {
  m_CompressedScoreboard.clear();
  for (int team = 0; team < TeamCount(); ++team) m_CompressedScoreboard.push_back(TotalOf(team));
  return m_CompressedScoreboard;
}

const std::vector<GameModeBase::TeamScore>& GameModeBase::GetTopScoringTeamList(size_t count) {
  m_HudTopTeamList.clear();
  for (int team = 0; team < TeamCount(); ++team) m_HudTopTeamList.push_back({uint8_t(team), TotalOf(team)});
  // Teams with the same total keep their order.
  std::ranges::sort(m_HudTopTeamList, [](const TeamScore& a, const TeamScore& b) {
    return a.m_score != b.m_score ? a.m_score > b.m_score : a.m_team < b.m_team;
  });
  if (count < m_HudTopTeamList.size())
    m_HudTopTeamList.erase(m_HudTopTeamList.begin() + int(count), m_HudTopTeamList.end());
  return m_HudTopTeamList;
}

// Messages from the server

void GameModeBase::ApplyState() {
  StateToken().ApplyState();
  OnApplyState();
}

void GameModeBase::HandleMatchEndedMessage(Bytes bytes, ZanterPacketReader& packet) {
  if (HandleMatchEndedMessageInternal(bytes, packet)) return EventsContainer::Gameplay::FireMatchEnded();
  Logs::LogError(Logs::Cat::NETWORK, "Dropped the end of the match: its {0} bytes can't be read.", bytes.size());
}

void GameModeBase::StoreResults(const MatchEndMessageData& message) {
  GameManager& match = *GetWorld().Get<GameManager>();
  const PawnProto* localPawn = match.LocalPawnProto();
  EndMatchResults& results = GetWorld().Get<DataManager>()->m_LastEndMatchResults;
  results.m_ListOfWinningTeams = message.m_WinningTeams;
  results.m_elapsedTime = message.m_ElapsedTime;
  results.m_playerNetworkId = localPawn ? localPawn->NetworkID() : 0;
  results.m_playerTeam = match.LocalPawnProtoTeamID();
  StoreScoreboard(match);
}

void GameModeBase::StoreScoreboard(GameManager& match) {
  if (match.GetCachedPlayers().empty()) match.CachePlayerData();  // needed if the match was interrupted
  GetWorld().Get<DataManager>()->m_LastEndMatchScoreboard = {.m_Scoreboard = Scoreboard(),
                                                             .m_Players = match.GetCachedPlayers(),
                                                             .m_GameModeName = TypeNameLocalizationKey(),
                                                             .m_LocalTeam = match.LocalPawnProtoTeamID()};
}

std::string GameModeBase::TypeName() const { return LocalizationDB::Localize(TypeNameLocalizationKey()); }

}  // namespace Zanter
