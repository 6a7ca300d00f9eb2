#include "server/Simulation.h"

#include "engine/content/Content.h"
#include "engine/object/Node.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "server/ArenaPlan.h"
#include "shared/abilities/system/AbilityLaunchTable.h"
#include "shared/bots/navigation/ArenaNavigation.h"
#include "shared/match/spawning/SpawnDoor.h"
#include "shared/match/spawning/SpawnPoint.h"
#include "shared/netcode/codec/MessageCompressors.h"
#include "shared/netcode/codec/Quantize.h"
#include "shared/netcode/ticks/MatchClocks.h"

namespace Zanter::Server {
namespace {

/// Returns whether the collider will be solid once its scene is awake.
bool IsSolid(const Collider& collider) {
  for (const Node* node = &collider.GetNode(); node; node = node->Parent()) {
    if (!node->IsSwitchedOn()) return false;
  }
  return collider.IsEnabled() && !collider.IsTrigger();
}

// These round values as sending them to clients does, so that both ends start with identical numbers.
Vec3 AsItTravels(Vec3 position) {
  constexpr auto range = MessageCompressors::DefaultFloatCompressor;
  return {Quantize(position.x, range), Quantize(position.y, range), Quantize(position.z, range)};
}
Quat AsItTravels(Quat rotation) {
  constexpr auto range = MessageCompressors::Float_Quaternion;
  return {Quantize(rotation.x, range), Quantize(rotation.y, range), Quantize(rotation.z, range),
          Quantize(rotation.w, range)};
}

}  // namespace

Simulation::Simulation(Content& content, const PawnUtils& tables, const ArenaPlan& arena, uint64_t seed)
    : m_world(m_clock, seed), m_arena(arena), m_tables(tables), m_time(MatchClocks::ServerTickRate) {
  m_world.Provide(content);  // physics reads from it which layers collide
  for (const Ref<Collider>& collider : arena.Scene()->FindAll<Collider>()) {
    if (!IsSolid(*collider)) continue;
    Engine::ColliderSettings wall = collider->MakeSettings();
    wall.m_number = Collision().TakeNumber();
    if (const Ref<SpawnDoor> door = collider->GetNode().Find<SpawnDoor>()) {
      m_doors.push_back({door->TeamId(), wall});
    } else {
      Collision().Add(wall);
    }
  }
  if (arena.Area()) m_navigation = ArenaNavigationBaker(Collision(), *arena.Area())();
}

Simulation::~Simulation() = default;

CollisionWorld& Simulation::Collision() { return Physics::Of(m_world); }
std::optional<Bounds> Simulation::PlayableSpace() const { return m_arena.Area(); }

FriendlyFire Simulation::FriendlyFireRules() const {
  return {m_arena.Options().m_FriendlyFireOn, m_arena.Options().m_FriendlyFireDamageMultiplier};
}

Skater* Simulation::FindSkater(uint32_t networkId) {
  const auto found = std::ranges::find(m_skaters, networkId, &Skater::Id);
  return found == m_skaters.end() ? nullptr : &*found;
}

PawnProto* Simulation::FindPawn(uint32_t networkId) {
  const Skater* skater = FindSkater(networkId);
  return skater ? &skater->Pawn() : nullptr;
}

std::vector<PawnProto*> Simulation::Pawns() const {
  std::vector<PawnProto*> pawns;
  for (const Skater& skater : m_skaters) pawns.push_back(&skater.Pawn());
  return pawns;
}

std::optional<RayHit> Simulation::FindObstacle(Vec3 from, Vec3 to) {
  constexpr LayerMask layers =
      1u << LayerInfo::WorldLayerID | 1u << LayerInfo::PlaceableObjectLayerID | 1u << LayerInfo::DoorLayerID;
  if (from == to) return std::nullopt;
  return Collision().Raycast({from, (to - from).Normalized()}, Distance(from, to), {.m_layers = layers});
}

// Start of the match

/// Moves a pawn to the spawn point of its team. An NPC already has a position, and without a spawn point the pawn stays
/// where it is.
void Simulation::Place(SpawnInfoMessageData& pawn) const {
  using namespace SpawningUtilities;
  const SpawnPointList points =
      FilterSpawnPoints(m_arena.Scene()->FindAll<SpawnPoint>(), pawn.m_team, TypeFilter::InitialSpawn);
  const Ref<SpawnPoint> point = GetBestSpawnPoint({}, SelectionType::HighestPriority, points);
  if (point && pawn.m_assignedSpawnPointID.empty()) {
    pawn.m_assignedSpawnPointID = point->Identifier();
    pawn.m_position = point->GetPositionAroundSpawnPoint(pawn.m_playerIdInTeam);
    pawn.m_rotation = point->GetNode().Rotation();
  }
  pawn.m_position = AsItTravels(pawn.m_position);
  pawn.m_rotation = AsItTravels(pawn.m_rotation);
}

void Simulation::Spawn(const Lineup& lineup) {
  for (Door& door : m_doors) door.m_id = Collision().Add(door.m_settings);
  for (const auto& pawn : lineup.Pawns()) {
    const PawnDescriptor* descriptor = m_tables.ResolvePawnDescriptor(pawn->m_pawnDescriptorID);
    if (!descriptor || !descriptor->m_PawnTemplate) continue;
    Place(*pawn);
    const Pose begin{pawn->m_position, pawn->m_rotation.Normalized()};
    const Ref<Node> body = m_world.Instantiate(descriptor->m_PawnTemplate, {.m_pose = begin});
    m_skaters.emplace_back(*this, *body, *pawn, *descriptor, m_skaters.size());
  }
}

void Simulation::OpenDoors() {
  for (const Skater& skater : m_skaters) {
    for (const Door& door : m_doors) {
      if (skater.Team() == door.m_team) skater.Pawn().CharacterController().Ignore(door.m_id);
    }
  }
}

void Simulation::EnableAbilities(IAbilityAuthority& authority) {
  m_authority = &authority;
  std::vector<const PawnSettings*> settings;
  for (const Skater& skater : m_skaters) settings.push_back(&skater.Pawn().Settings());
  m_abilities.InitializePools(m_tables.m_GlobalConfigs->m_AbilityStatePoolSettings.Get(), settings);
  m_abilityParameters.InitializePools(settings);

  for (const Skater& skater : m_skaters) {
    AbilitySystemHandler& abilities = skater.Abilities();
    abilities.EnableAuthority();
    for (const auto& ability : skater.Pawn().Settings().m_OnStartAbilityData) abilities.StartAbility(ability.Get());
    for (const auto& ability : m_arena.Options().m_GameModeStartAbilities) abilities.StartAbility(ability.Get());
  }
}

// Ticks

/// Stores the solid skaters with the positions that clients read from the snapshot of the last tick.
void Simulation::RecordSkaters() {
  for (const Skater& skater : m_skaters) {
    if (skater.Layer() != CollisionLayer::Player) continue;
    m_skaterHistory.Add(m_time.m_tick, {skater.Id(), m_arena.Positions().Quantize(skater.Position())});
  }
}

int Simulation::AddWall(Engine::ColliderSettings wall) {
  wall.m_number = Collision().TakeNumber();
  m_placedWalls.push_back({wall, Tick()});
  ShowWallsOf(Tick());
  return wall.m_number;
}

void Simulation::RemoveWall(int number) {
  for (PlacedWall& wall : m_placedWalls) {
    if (wall.m_settings.m_number == number) wall.m_endSnapshot = Tick();
  }
  ShowWallsOf(Tick());
}

/// Changes the collision world to the placed walls that were solid in this snapshot.
void Simulation::ShowWallsOf(int32_t snapshotTick) {
  for (PlacedWall& wall : m_placedWalls) {
    const bool isSolid = wall.m_firstSnapshot <= snapshotTick && snapshotTick < wall.m_endSnapshot;
    if (isSolid == (wall.m_id != ColliderId::None)) continue;
    if (!isSolid) Collision().Remove(wall.m_id);
    wall.m_id = isSolid ? Collision().Add(wall.m_settings) : ColliderId::None;
  }
}

void Simulation::Tick(int32_t tick, bool isMovementAllowed) {
  RecordSkaters();
  m_time.SetTime(tick, m_time.TickInterval());
  m_isMovementAllowed = isMovementAllowed;
  std::erase_if(m_placedWalls,
                [&](const auto& wall) { return wall.m_endSnapshot < tick - 1 - SkaterHistory::MaxDelay; });
  for (Skater& skater : m_skaters) {
    const Vec3 before = skater.Position();
    ShowWallsOf(skater.AcknowledgedTick());
    LaunchAbilities(skater);
    skater.Tick(m_time, isMovementAllowed);
    const bool isSpedUp = m_playerSpeed != 1 && !skater.IsBot();
    if (isSpedUp) skater.Push((skater.Position() - before) * (m_playerSpeed - 1));
  }
  ShowWallsOf(tick);
}

void Simulation::LaunchAbilities(Skater& skater) {
  if (!m_authority || !skater.LaunchTable() || skater.Pawn().IsSuspended()) return;
  const ControlInputClass& command = skater.Pawn().m_ControlInput;
  const bool presses = command.m_ButtonStateArray != 0;
  if (presses && !skater.IsBot() && std::exchange(m_refusesAbility, false)) m_refused = skater.Id();
  if (m_refused == skater.Id()) {
    if (presses) return;
    m_refused = 0;
  }
  skater.Abilities().LaunchAbilities(*skater.LaunchTable(), command);
}

}  // namespace Zanter::Server
