#include "server/Match.h"

#include "engine/content/Content.h"
#include "server/bots/Bots.h"
#include "shared/match/spawning/NPCSpawner.h"
#include "shared/netcode/ticks/MatchClocks.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"

#include <algorithm>

namespace Zanter::Server {
namespace {

PawnUtils LoadPawnTables(Content* content) {
  return content ? PawnUtils(*content, content->Load<GlobalConfigsAsset>("Global/GlobalConfigs")) : PawnUtils();
}

}  // namespace

Match::Match(const ContentTables& tables, const MatchOrder& order)
    : m_tables(tables),
      m_order(order),
      m_pawnTables(LoadPawnTables(tables.Source())),
      m_arena(tables, order.m_Arena, order.m_Mode),
      m_lineup(order, m_arena.Options().m_NumberOfTeams),
      m_referee(m_arena, m_lineup),
      m_pickups(m_arena) {
  if (order.m_SimulationLevel == SimulationLevel::Protocol || !m_arena.Scene()) return;
  m_simulation = std::make_unique<Simulation>(*tables.Source(), m_pawnTables, m_arena, order.m_Seed);
}

Match::~Match() = default;

void Match::SetUp(const Lineup::Authentications& players) {
  m_lineup.SetUp(players, m_tables.Sizes(), &m_pawnTables);
  for (const Ref<NPCSpawner>& spawner : m_arena.Spawners()) m_lineup.AddNpcs(*spawner, m_pawnTables);
  const GlobalConfigsAsset* configs = m_pawnTables.m_GlobalConfigs.Get();
  m_drones.SetUp(m_lineup, {.m_area = m_arena.Area().value_or(Bounds::Around({}, {20, 0, 20})),
                            .m_walls = m_simulation ? &m_simulation->Collision() : nullptr,
                            .m_limits = configs ? configs->m_droneAttributesAsset.Get() : nullptr});
}

void Match::Begin(size_t missingPawns) {
  m_referee.Begin();
  PrepareProjectiles(m_lineup.Pawns().size() - missingPawns);
  if (!m_simulation) return;
  m_simulation->Spawn(m_lineup);
  if (m_order.m_SimulationLevel == SimulationLevel::Match) {
    m_fight.emplace(*m_simulation, m_projectiles, m_arena.Options().m_RespawnDelay);
    for (Skater& skater : m_simulation->Skaters()) skater.m_respawns = m_arena.AllowsRespawn(skater.Record());
    m_fight->m_deaths.m_died.Add(Bind<&Match::OnDied>(this));
    m_fight->m_deaths.m_respawned.Add(Bind(this, [this](const Skater& skater) { m_respawned.Raise(skater); }));
  }
  if (!m_simulation->Navigation()) return;
  m_bots = std::make_unique<Bots>(*m_simulation, m_referee.Zones(), m_pickups, m_fight ? &m_fight->m_deaths : nullptr,
                                  m_order.m_Seed);
}

void Match::PrepareProjectiles(size_t pawns) {
  std::vector<const PawnSettings*> settings;
  for (const auto& pawn : std::span(m_lineup.Pawns()).first(pawns)) {
    const PawnDescriptor* descriptor = m_pawnTables.ResolvePawnDescriptor(pawn->m_pawnDescriptorID);
    if (descriptor) settings.push_back(descriptor->m_PawnSettings.Get());
  }
  m_projectiles.Prepare(RuntimeProjectilePoolSettings(settings));
  m_states.assign(m_arena.NetworkedStates().begin(), m_arena.NetworkedStates().end());
  m_projectiles.AddStatesTo(m_states);
  std::ranges::sort(m_states, {}, [](const INetworkedState* state) { return state->m_NetworkId; });
}

std::vector<uint32_t> Match::NetworkIds() const {
  std::vector<uint32_t> ids;
  for (const INetworkedState* state : m_states) ids.push_back(state->m_NetworkId.GetHashCode());
  return ids;
}

const RespawnMessageData& Match::Respawns() const {
  static const RespawnMessageData nobody;
  return m_fight ? m_fight->m_deaths.Waiting() : nobody;
}

void Match::Join(uint32_t id, const ClientAuthenticationMessageData& player) {
  if (Skater* skater = FindSkater(id)) skater->m_isPlayerLoading = skater->IsBot();
  m_lineup.Join(id, player);
}

const Skater* Match::TakeOver(uint32_t id) {
  Skater* skater = FindSkater(id);
  if (!skater || !std::exchange(skater->m_isPlayerLoading, false)) return nullptr;
  m_referee.RestoreScoresOf(skater->Record());
  return skater;
}

void Match::Leave(uint32_t id) {
  const Skater* skater = FindSkater(id);
  if (skater && !skater->IsBot()) m_referee.KeepScoresOf(skater->Record());
  m_lineup.Leave(id);
}

void Match::Command(uint32_t id, const ControlInputClass& command) {
  if (m_lineup.IsSpectator(id)) return m_drones.Command(id, command);
  Skater* skater = FindSkater(id);
  if (skater && !skater->IsBot()) skater->Command(command);
}

void Match::Tick(int32_t tick, GameModeState phase, bool isRooted) {
  m_drones.Tick(1.0f / MatchClocks::ServerTickRate);
  if (!m_simulation) return m_lineup.Move(double(tick) / MatchClocks::ServerTickRate);
  const bool isFight = phase == GameModeState::InFight;
  if (std::exchange(m_phase, phase) != phase && isFight) m_simulation->OpenDoors();
  if (phase == GameModeState::GameOver) {
    // The camera of players who respawn flies to their base, which would hide the result of the match.
    for (Skater& skater : m_simulation->Skaters()) skater.m_respawns = false;
  }

  if (m_bots) m_bots->Tick(isFight);
  m_simulation->Tick(tick, phase >= GameModeState::Warmup && !isRooted);
  if (m_fight) m_fight->Tick(isFight);
  m_referee.UpdateOccupants(Respawns());
  if (!isFight) return;
  m_referee.Tick(m_simulation->CommandTime().TickInterval());
  if (m_fight) m_pickups.Tick(*m_simulation);
}

bool Match::HasWinner() const {
  const GameModeOptions& options = m_arena.Options();
  return options.m_GameWonOnScoreReached && m_referee.BestScore() >= int64_t(options.m_ScoreToWin);
}

/// Deaths after the end of the fight, for example by poison, don't change the score.
void Match::OnDied(const Skater& killer, const Skater& victim) {
  if (m_phase == GameModeState::InFight) m_killed.Raise(m_referee.CountKill(killer.Record(), victim.Record()));
}

}  // namespace Zanter::Server
