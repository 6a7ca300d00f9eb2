// The AnalyticsReporter's events about matches, and its two heartbeats.
#include "client/game/match/ending/MatchEndReason.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/modes/GameModeBase.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/pawn/view/GameplayTelemetry.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/game/telemetry/events/ReportedValues.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnDescriptor.h"

namespace Zanter {
namespace {

using AnalyticsCore::Payload;
using Reported::OrUnknown;

constexpr TrackerFigures Spread = {.m_minmax = true, .m_avgdev = true}, Total = {.m_sum = true}, OnlyBrackets = {};

// These values come from the server, so they can be invalid.
std::string GameTypeOf(const ArenaStartConfig& config) { return OrUnknown(NameOf(config.m_gametype)); }
std::string GameModeOf(const ArenaStartConfig& config) { return OrUnknown(NameOf(config.m_gameMode)); }

float MegabytesUsed() { return AnalyticsReporter::BytesToMegabytes(float(PerformanceMetrics::GetMemoryUsed())); }

AnalyticsContext PlayerMatchContext(AnalyticsEventId id, const ArenaStartConfig& config) {
  return {id, "playermatch", GameTypeOf(config) + "." + GameModeOf(config)};
}

void AddMatchFacts(Payload& payload, const ReportedValues& values, const ArenaStartConfig& config,
                   Payload::Value matchId) {
  payload.Add("playerconnection", OrUnknown(values.ConnectionType()));
  payload.Add("playlist", OrUnknown(values.Playlist()));
  payload.Add("datacenter", OrUnknown(values.DataCenter()));
  payload.Add("gametype", GameTypeOf(config));
  payload.Add("gamemode", GameModeOf(config));
  payload.Add("mapid", OrUnknown(config.m_arenaSceneName));
  payload.Add("matchmakingid", OrUnknown(values.MatchmakingId()));
  payload.Add("matchid", std::move(matchId));
}

void AddEndedMatchFacts(Payload& payload, const ReportedValues& values, const ArenaStartConfig& config,
                        MatchEndReason reason) {
  payload.Add("stopreason", std::string(NameOf(reason)));
  AddMatchFacts(payload, values, config, OrUnknown(values.MatchId()));
}

void AddTeamFacts(Payload& payload, std::string teamId, size_t teamSize) {
  payload.Add("teamid", std::move(teamId));
  payload.Add("teamsize", int32_t(teamSize));
  payload.Add("partyid", "?");  // the online services don't support groups
  payload.Add("partysize", 1);
}

void AddScores(Payload& payload, const ReportedValues& values, const GameModeScoreboard& scores, uint8_t localTeam,
               uint32_t localPawn) {
  using enum ScoreTypes;
  for (uint8_t team = 0; team < scores.GetTeamCount(); ++team) {
    const auto of = [&](ScoreTypes type) { return scores.GetTeamScore(team, type); };
    payload.Add(Format("team{0}score", team), Format("total:{0};kill:{1};areacntrl:{2};passive:{3}", of(TotalScore),
                                                     of(KillScore), of(CaptureScore), of(Passive)));
  }
  payload.Add("result", std::string(NameOf(values.Get<PlayerStatsTracker>().LastMatchOutcome())));

  constexpr std::pair<const char*, ScoreTypes> PlayerScores[] = {{"kill", Kills},
                                                                 {"death", Deaths},
                                                                 {"areacntrl", Captures},
                                                                 {"ptmatchkill", KillScore},
                                                                 {"ptmatchareacntrl", CaptureScore},
                                                                 {"ptTotal", TotalScore},
                                                                 {"ptmatchareatime", Passive}};
  const TeamScoreboard* team = scores.FindTeam(localTeam);
  const PlayerScoreboard* player = team ? team->FindPawn(localPawn) : nullptr;
  const ManagedScoreTypes kept = scores.ManagedScoreTypes();  // empty in the tutorial
  for (const auto& [key, type] : PlayerScores) {
    payload.Add(key, player && std::ranges::count(kept, type, &ManagedScoreType::m_type) ? player->GetScore(type) : 0);
  }

  const auto& timesByTeam = values.Get<DataManager>().m_LastEndMatchResults.m_TimePerNumberOfControlZonesCaptured;
  if (localTeam >= timesByTeam.size()) return;
  for (size_t zones = 1; zones < timesByTeam[localTeam].size(); ++zones) {
    payload.Add(Format("areacntrl{0}s", zones), timesByTeam[localTeam][zones]);
  }
}

void AddTrophies(Payload& payload, const ReportedValues& values) {
  const PlayerStatsTracker& tracker = values.Get<PlayerStatsTracker>();
  if (const auto rewards = tracker.ProgressionCalculator().ProgressionConfiguration()) {
    const auto won = [&](const auto&... reward) { return (tracker.GetAwardPointsIfAvailable(reward) + ...); };
    payload.Add("trdeath", won(rewards->m_LeastAmountOfDeaths));
    payload.Add("trkill", won(rewards->m_MostKills));
    payload.Add("trobj", won(rewards->m_MostCapture));
    payload.Add("trmatch", won(rewards->m_Victory, rewards->m_SecondPlace, rewards->m_Draw, rewards->m_Loss));
  }
  PlayerSlotModule* slots = values.Online().PlayerSlotModule();
  if (!slots) return;
  payload.Add("cumultrdeath", slots->Stats().m_CumulativeLeastDeathTrophyPoints);
  payload.Add("cumultrkill", slots->Stats().m_CumulativeMostKillTrophyPoints);
  payload.Add("cumultrobj", slots->Stats().m_CumulativeMostCaptureTrophyPoints);
  payload.Add("cumultrmatch", slots->Stats().MatchesPlayed());
  payload.Add("playertier", slots->Progression().m_CurrentTier);
  payload.Add("playerlevel", slots->Progression().m_CurrentLevel);
}

JsonStringBuilder StartHeartbeat(AnalyticsEvent& heartbeat, const ReportedValues& values) {
  JsonStringBuilder json(heartbeat.MetaJsonPayload());
  json.Start();
  json.AddString("playerconnection", values.ConnectionType());
  json.AddString("datacenter", values.DataCenter());
  return json;
}

void WriteMatchFacts(JsonStringBuilder& json, const ReportedValues& values) {
  const ArenaStartConfig& config = values.Get<DataManager>().m_lastServerArenaStartConfig;
  json.AddString("playlist", values.Playlist());
  json.AddString("matchmakingid", values.MatchmakingId());
  json.AddString("gametype", NameOf(config.m_gametype));
  json.AddString("gamemode", NameOf(config.m_gameMode));
  json.AddString("mapid", config.m_arenaSceneName);
  json.AddString("matchid", values.MatchId());
}

void WriteActions(JsonStringBuilder& json, const GameplayTelemetry& telemetry) {
  using enum GameplayTelemetryType;
  const auto count = [&](std::string_view key, GameplayTelemetryType type) {
    json.AddLong(key, telemetry.GetCount(type));
  };
  const auto time = [&](std::string_view key, GameplayTelemetryType type) {
    json.AddFloat(key, telemetry.GetDuration(type));
  };
  count("attack", Attack);
  count("attackads", PreciceShot);
  count("attackautofire", AttackAutoFire);
  count("block", Block);
  time("blocktime", Block);
  count("dodge", Dodge);
  for (const char* uncounted : {"hitattack", "hitattackads", "hituniqueattack", "hituniqueattackads"})
    json.AddLong(uncounted, 0);
  count("blockmelee", HitReactionBlockBasic);
  count("blockranged", HitReactionBlockProjectile);
  count("power1", Power1);
  count("power2", Power2);
  json.AddStringListStart("stun");
  json.AddStringListElementLong("ssstun", telemetry.GetCount(StunSwordThrow), true);
  json.AddStringListElementLong("archertrap", telemetry.GetCount(StunTrap), false);
  json.AddStringListElementLong("longswordpull", telemetry.GetCount(StunFirePull), false);
  json.AddStringListEnd();
  for (const char* uncounted : {"power1outcome", "power2outcome"}) json.AddLong(uncounted, 0);
  count("sprint", Sprint);
  time("sprinttime", Sprint);
  count("lock", Lock);
  time("locktime", Lock);
}

}  // namespace

void AnalyticsReporter::SendPlayerWorldLoad(const ArenaStartConfig& config, int32_t loadTimeSecs) {
  if (!m_values.HasAllManagers()) return;
  SendNew(AnalyticsEvent(AnalyticsEventId::WorldLoad, {{"loadtime", loadTimeSecs},
                                                       {"mapid", OrUnknown(config.m_arenaSceneName)},
                                                       {"matchmakingid", OrUnknown(m_values.MatchmakingId())},
                                                       {"matchid", Reported::OrNull(m_values.MatchId())}}));
}

/// Finds the pawn by its id, because the player may not have control of it yet.
AnalyticsReporter::LocalPlayer AnalyticsReporter::FindLocalPlayer() const {
  const GameManager* match = m_values.HasAllManagers() ? m_values.Find<GameManager>() : nullptr;
  const PawnProto* pawn =
      match ? match->GetPawnProtoFromNetworkID(m_values.Get<ZanterNetworkManager>().LocalNetworkId()) : nullptr;
  return pawn ? LocalPlayer{pawn->GetTeamId(), pawn->NetworkID()} : LocalPlayer();
}

bool AnalyticsReporter::SendStartPlayerMatch(const ArenaStartConfig& config, const LocalPlayer& player) {
  const GameManager* match = m_values.HasAllManagers() ? m_values.Find<GameManager>() : nullptr;
  if (!match) return false;
  m_isInMatch = true;
  AnalyticsContext event = PlayerMatchContext(AnalyticsEventId::ContextStartPlayerMatch, config);
  Payload& payload = event.m_Payload;
  AddMatchFacts(payload, m_values, config, Reported::OrNull(m_values.MatchId()));
  const PawnProto* pawn = match->GetPawnProtoFromNetworkID(player.m_pawn);
  AddTeamFacts(payload, std::to_string(player.m_team),
               player.m_team < match->GetTeamCount() ? match->GetPawnsInTeam(player.m_team).size() : 0);
  payload.Add("character", OrUnknown(pawn ? NameOf(pawn->Descriptor().m_PawnWeaponClass) : ""));
  payload.Add("ram_mb_engine_used", MegabytesUsed());
  for (uint8_t team = 0; team < match->GetTeamCount(); ++team) {
    payload.Add(Format("team{0}", team), CompileWeaponClassTeamBreakdown(match->GetPawnsInTeam(team)));
  }
  Send(event);
  return true;
}

std::string AnalyticsReporter::CompileWeaponClassTeamBreakdown(std::span<const Ref<ProtoNetworkComponent>> teamPawns) {
  using enum WeaponClass;
  std::string text;
  auto unknown = std::ssize(teamPawns);
  for (const WeaponClass weaponClass : {SwordAndShield, Archer, LongSword, Alchemist}) {
    const auto count = std::ranges::count_if(teamPawns, [&](const Ref<ProtoNetworkComponent>& pawn) {
      return pawn && pawn->Descriptor() && pawn->Descriptor()->m_PawnWeaponClass == weaponClass;
    });
    text += Format("{0}:{1};", weaponClass, count);
    unknown -= count;
  }
  return text + Format("Unknown:{0}", unknown);
}

void AnalyticsReporter::SendStopPlayerMatch(const ArenaStartConfig& config, const LocalPlayer& player,
                                            MatchEndReason reason) {
  m_isInMatch = false;
  if (!m_values.HasAllManagers()) return;
  const GameManager* match = m_values.Find<GameManager>();
  const GameModeScoreboard* scores = match && match->GameMode() ? &match->GameMode()->Scoreboard() : nullptr;
  const uint8_t localTeam = match ? player.m_team : GameModeScoreboard::NoTeam;
  const TeamScoreboard* team = scores ? scores->FindTeam(localTeam) : nullptr;

  AnalyticsContext event = PlayerMatchContext(AnalyticsEventId::ContextStopPlayerMatch, config);
  Payload& payload = event.m_Payload;
  AddEndedMatchFacts(payload, m_values, config, reason);
  AddTeamFacts(payload, localTeam == GameModeScoreboard::NoTeam ? "?" : std::to_string(localTeam),
               team ? team->PlayerScoreboards().size() : 0);
  payload.Add("ram_mb_engine_used", MegabytesUsed());
  if (scores) AddScores(payload, m_values, *scores, localTeam, player.m_pawn);
  AddTrophies(payload, m_values);
  Send(event);
}

void AnalyticsReporter::SendMatchTech(const ArenaStartConfig& config, MatchEndReason reason) {
  if (!m_values.HasAllManagers()) return;
  AnalyticsEvent event(AnalyticsEventId::MatchTech);
  Payload& payload = event.m_Payload;
  AddEndedMatchFacts(payload, m_values, config, reason);
  payload.Add("ram_mb_engine_used", MegabytesUsed());
  const auto& metrics = m_values.Get<PerformanceMetrics>();
  AddTrackerToPayload(payload, "ping", metrics.Ping(), Spread);
  AddTrackerToPayload(payload, "ramused", metrics.MemoryUsed(), Spread, BytesToMegabytes);
  AddTrackerToPayload(payload, "fps", metrics.FPS(), Spread);
  AddTrackerToPayload(payload, "rollbacks", metrics.ConsecutiveRollbacks(), Total);
  AddTrackerToPayload(payload, "catchups", metrics.ConsecutiveTimeCatchUps(), Total);
  AddTrackerToPayload(payload, "predicterror", metrics.PredictionErrorPercent(), OnlyBrackets);
  Send(event);
}

void AnalyticsReporter::AddTrackerToPayload(Payload& payload, const std::string& prefix,
                                            const HighMediumLowCounter& tracker, TrackerFigures figures,
                                            TrackerConverter convert) {
  const RollingAverage& samples = tracker.RollingAverage();
  const auto add = [&](const char* name, float value) { payload.Add(prefix + name, convert ? convert(value) : value); };
  if (figures.m_sum) payload.Add(prefix + "sum", convert ? double(convert(float(samples.Sum()))) : samples.Sum());
  if (figures.m_minmax) {
    add("max", tracker.Max());
    add("min", tracker.Min());
  }
  if (figures.m_avgdev) {
    add("avg", samples.Average());
    add("stddev", samples.StdDeviation());
  }
  for (const auto& [name, count] : tracker.Brackets()) payload.Add(prefix + name, count);
}

// Heartbeats

void AnalyticsReporter::SendHeartbeatTech() {
  if (!m_values.HasAllManagers()) return;
  const auto& metrics = m_values.Get<PerformanceMetrics>();
  JsonStringBuilder json = StartHeartbeat(m_Heartbeat, m_values);
  json.AddFloat("ram_mb_engine_used", MegabytesUsed());
  json.AddTracker(metrics.MemoryUsed(), "ramused", Spread, BytesToMegabytes(1));
  if (m_isInMatch) {
    WriteMatchFacts(json, m_values);
    json.AddTracker(metrics.Ping(), "ping", Spread);
    json.AddTracker(metrics.FPS(), "fps", Spread);
    json.AddTracker(metrics.ConsecutiveRollbacks(), "rollbacks", Total);
    json.AddTracker(metrics.ConsecutiveTimeCatchUps(), "catchups", Total);
    json.AddTracker(metrics.PredictionErrorPercent(), "predicterror", OnlyBrackets);
  }
  json.End();
  Send(m_Heartbeat);
}

void AnalyticsReporter::SendHeartbeatGameplay() {
  if (!m_values.HasAllManagers()) return;
  JsonStringBuilder json = StartHeartbeat(m_HeartbeatGameplay, m_values);
  WriteMatchFacts(json, m_values);
  const GameManager* match = m_values.Find<GameManager>();
  if (const PawnProto* player = match ? match->LocalPawnProto() : nullptr)
    WriteActions(json, player->ProtoBB().m_ProtoNetwork->GameplayTelemetry());
  json.End();
  Send(m_HeartbeatGameplay);
}

}  // namespace Zanter
