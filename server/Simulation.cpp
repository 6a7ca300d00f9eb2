#include "server/Simulation.h"

#include "client/match/arena/Arena.h"
#include "client/match/spawning/SpawnDoor.h"
#include "client/match/spawning/SpawnPoint.h"
#include "client/netcode/codec/MessageCompressors.h"
#include "client/netcode/ticks/MatchClocks.h"
#include "client/pawn/movement/AppliedMovementSystemHandler.h"
#include "engine/content/Content.h"
#include "engine/object/Node.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

namespace Zanter::Server {
namespace {

/// As it will be when its scene wakes.
bool Stands(const Collider& collider) {
  for (const Node* node = &collider.GetNode(); node; node = node->Parent()) {
    if (!node->IsSwitchedOn()) return false;
  }
  return collider.IsEnabled() && !collider.IsTrigger();
}

float Round(float value, const CompressorFloat& range) { return range.Decompress(range.Compress(value)); }

// As clients read a record, so that both ends begin with the same bits.
Vec3 AsItTravels(Vec3 position) {
  constexpr auto range = MessageCompressors::DefaultFloatCompressor;
  return {Round(position.x, range), Round(position.y, range), Round(position.z, range)};
}
Quat AsItTravels(Quat rotation) {
  constexpr auto range = MessageCompressors::Float_Quaternion;
  return {Round(rotation.x, range), Round(rotation.y, range), Round(rotation.z, range), Round(rotation.w, range)};
}

/// Bots wear one after the other.
std::string SkinFor(uint32_t seat, const PawnDescriptor& descriptor) {
  const auto& skins = descriptor.m_PawnSkins;
  return skins.empty() ? "" : skins[seat % skins.size()].m_Name;
}

}  // namespace

Simulation::Simulation(Content& content, const Node& arena, uint64_t seed)
    : m_world(m_clock, seed),
      m_arena(arena),
      m_tables(content, content.Load<GlobalConfigsAsset>("Global/GlobalConfigs")),
      m_time(MatchClocks::ServerTickRate) {
  m_world.Provide(content);  // where physics finds which layers collide
  for (const Ref<Collider>& collider : arena.FindAll<Collider>()) {
    if (!Stands(*collider)) continue;
    Engine::ColliderSettings wall = collider->MakeSettings();
    wall.m_number = Collision().TakeNumber();
    if (const Ref<SpawnDoor> door = collider->GetNode().Find<SpawnDoor>()) {
      m_doors.push_back({door->TeamId(), wall});
    } else {
      Collision().Add(wall);
    }
  }
}

CollisionWorld& Simulation::Collision() { return Physics::Of(m_world); }

std::optional<Bounds> Simulation::PlayableSpace() const {
  const Ref<Arena> arena = m_arena.Find<Arena>(In::Children);
  return arena ? arena->PlayableSpace() : std::nullopt;
}

PawnProto* Simulation::FindPawn(uint32_t networkId) {
  const auto found = m_skaters.find(networkId);
  return found == m_skaters.end() ? nullptr : found->second.m_pawn.get();
}

/// Where its team comes in. In an arena without such a place it stays where it is.
Pose Simulation::PlaceFor(const SpawnInfoMessageData& pawn, int placeInTeam) const {
  using namespace SpawningUtilities;
  const SpawnPointList points =
      BuildSpawnPointList(m_arena.FindAll<SpawnPoint>(), pawn.m_team, TypeFilter::InitialSpawn);
  const Ref<SpawnPoint> point = GetBestSpawnPoint({}, SelectionType::HighestPriority, points);
  if (!point) return {pawn.m_position, pawn.m_rotation};
  return {point->GetPositionAroundSpawnPoint(placeInTeam), point->GetNode().Rotation()};
}

void Simulation::OpenDoors() {
  for (const auto& [id, skater] : m_skaters) {
    for (const Door& door : m_doors) {
      if (skater.m_pawn->GetTeamId() == door.m_team) skater.m_pawn->CharacterController().Ignore(door.m_id);
    }
  }
}

void Simulation::Spawn(const Lineup& lineup) {
  m_skaters.clear();
  for (Door& door : m_doors) door.m_id = Collision().Add(door.m_settings);
  std::map<uint8_t, int> placesTaken;
  for (const auto& pawn : lineup.Pawns()) {
    const PawnDescriptor* descriptor = m_tables.m_PawnDescriptors.Resolve(pawn->m_pawnDescriptorID);
    if (!descriptor || !descriptor->m_PawnTemplate) continue;
    const Pose place = PlaceFor(*pawn, placesTaken[pawn->m_team]++);
    pawn->m_position = AsItTravels(place.m_position);
    pawn->m_rotation = AsItTravels(place.m_rotation);

    if (pawn->m_isReplacementBot) pawn->m_pawnSkin = SkinFor(pawn->m_networkId, *descriptor);

    const Pose begin{pawn->m_position, pawn->m_rotation.Normalized()};
    const Ref<Node> body = m_world.Instantiate(descriptor->m_PawnTemplate, {.m_pose = begin});
    auto movement = std::make_unique<AppliedMovementSystemHandler>();
    AppliedMovementSystemHandler* const mover = movement.get();
    auto proto = std::make_unique<PawnProto>(*this, *body, *pawn, *descriptor, std::move(movement));
    proto->ProtoBB().m_IsLocalPlayer = true;  // simulated here
    m_skaters.emplace(pawn->m_networkId, Skater{std::move(proto), mover});
  }
}

void Simulation::Command(uint32_t networkId, const ControlInputClass& command) {
  if (PawnProto* pawn = FindPawn(networkId)) pawn->m_ControlInput = command;
}

void Simulation::Play(int32_t tick, bool isMovementAllowed, const Lineup& lineup) {
  m_time.SetTime(tick, m_time.TickInterval());
  m_isMovementAllowed = isMovementAllowed;
  for (const auto& record : lineup.Pawns()) {
    const auto found = m_skaters.find(record->m_networkId);
    if (found == m_skaters.end()) continue;
    Skater& skater = found->second;
    PawnProto& pawn = *skater.m_pawn;
    skater.m_movement->AllowMovement(isMovementAllowed);
    pawn.OnCommandTickInterface(m_time);
    if (m_playerSpeed != 1 && !record->m_isReplacementBot) {
      pawn.CharacterController().Move((pawn.GetNode().Position() - record->m_position) * (m_playerSpeed - 1));
    }
    record->m_position = pawn.GetNode().Position();
    record->m_rotation = pawn.GetNode().Rotation();
  }
}

}  // namespace Zanter::Server
