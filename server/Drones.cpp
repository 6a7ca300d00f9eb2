#include "server/Drones.h"

#include "base/utils/LayerInfo.h"
#include "engine/physics/Mover.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"

namespace Zanter::Server {
namespace {

// In metres
constexpr float DockRadius = 6, DockHeight = 6;  // around the middle of the arena, and above its ground
constexpr float Ceiling = 12;                    // above the ground
constexpr float Size = 0.5f;                     // radius of the hull

constexpr float CruisingSpeed = 0.5f;  // share of the highest speed, for which the spectator sprints

/// Doors and skaters don't stop a drone.
constexpr CharacterCapsule Hull{.m_radius = Size,
                                .m_height = 2 * Size,
                                .m_stepHeight = 0,
                                .m_blockedBy = {.m_layers = 1u << LayerInfo::WorldLayerID}};

/// Returns where the spectator wants to go: along the view, and straight up or down.
Vec3 DirectionOf(const ControlInputClass& command) {
  const Vec3 ahead = command.m_CameraForward.Normalized(), right = Cross(Vec3::Up, ahead).Normalized();
  const auto isHeld = [&](ButtonType button) { return command.IsButtonPressed(button) ? 1.0f : 0.0f; };
  const float rise = isHeld(DroneStateClass::RiseButton) - isHeld(DroneStateClass::SinkButton);
  return ClampLength(right * command.m_RawInput.x + ahead * command.m_RawInput.y + Vec3::Up * rise, 1);
}

}  // namespace

void Drones::SetUp(const Lineup& lineup, const Airspace& airspace) {
  m_airspace = airspace;
  m_airspace.m_area.m_max.y = Max(airspace.m_area.m_max.y, airspace.m_area.m_min.y + Ceiling);
  m_drones.clear();
  m_states.clear();
  const Vec3 middle = airspace.m_area.Centre();
  const std::vector<uint32_t> ids = lineup.Spectators();
  for (const uint32_t id : ids) {
    const Quat direction = Quat::AngleAxis(360 * float(m_drones.size()) / float(ids.size()), Vec3::Up);
    const Vec3 position =
        Vec3{middle.x, airspace.m_area.m_min.y + DockHeight, middle.z} - direction * Vec3::Forward * DockRadius;
    m_drones.push_back({.m_dock = {position, direction}});
    m_states.emplace_back().m_droneState.m_droneNetworkId = id;
    MoveToDock(m_drones.size() - 1);
  }
}

void Drones::MoveToDock(size_t index) {
  Drone& drone = m_drones[index];
  drone = {.m_dock = drone.m_dock};
  m_states[index].m_droneState = {.m_droneNetworkId = m_states[index].m_droneState.m_droneNetworkId,
                                  .m_position = drone.m_dock.m_position,
                                  .m_rotation = drone.m_dock.m_rotation,
                                  .m_eyeLookAt = drone.m_dock.m_rotation * Vec3::Forward};
}

std::optional<size_t> Drones::Find(uint32_t id) const {
  for (size_t i = 0; i < m_states.size(); ++i) {
    if (m_states[i].m_droneState.m_droneNetworkId == id) return i;
  }
  return {};
}

void Drones::Command(uint32_t id, const ControlInputClass& command) {
  if (const auto index = Find(id)) m_drones[*index].m_command = command;
}

void Drones::Release(uint32_t id) {
  if (const auto index = Find(id)) MoveToDock(*index);
}

void Drones::Tick(float seconds) {
  if (!m_airspace.m_limits) return;
  for (size_t i = 0; i < m_drones.size(); ++i) {
    Fly(m_drones[i], m_states[i].m_droneState, seconds);
    Turn(m_drones[i], m_states[i].m_droneState, seconds);
  }
}

void Drones::Fly(Drone& drone, DroneStateClass& state, float seconds) const {
  const PawnAttributesAsset& limits = *m_airspace.m_limits;
  const float speed = limits.m_maxSpeed * (drone.m_command.IsButtonPressed(ButtonType::Sprint) ? 1 : CruisingSpeed);
  drone.m_velocity =
      MoveTowards(drone.m_velocity, DirectionOf(drone.m_command) * speed, limits.m_maxHorizontalForce * seconds);
  state.m_speed = drone.m_velocity.Length();
  const Vec3 before = state.m_position;
  state.m_position = m_airspace.m_area.Expanded(-Size).Nearest(before + drone.m_velocity * seconds);
  if (!m_airspace.m_walls) return;
  const Vec3 soles = Vec3::Up * -Size;
  state.m_position = Move(*m_airspace.m_walls, Hull, before + soles, state.m_position - before).m_position - soles;
}

/// The body turns after the view, and leans into the flight.
void Drones::Turn(const Drone& drone, DroneStateClass& state, float seconds) const {
  const PawnAttributesAsset& limits = *m_airspace.m_limits;
  const Vec3 view = drone.m_command.m_CameraForward;
  if (view == Vec3::Zero) return;  // nobody steers it
  state.m_eyeLookAt = view.Normalized();
  const Quat ahead = Quat::LookRotation({view.x, 0, view.z});
  const Vec3 flight = ahead.Inverse() * drone.m_velocity / Max(limits.m_maxSpeed, 1);
  const Quat lean = Quat::FromEuler(limits.m_maxForwardBanking * flight.z, 0, -limits.m_maxSideBanking * flight.x);
  state.m_rotation = Slerp(state.m_rotation, ahead * lean, Clamp01(limits.m_yawFollowSpeed * seconds)).Normalized();
}

std::vector<std::shared_ptr<SpawnInfoMessageData>> Drones::Records() const {
  std::vector<std::shared_ptr<SpawnInfoMessageData>> records;
  for (const DroneStateMessageData& message : m_states) {
    SpawnInfoMessageData& record = *records.emplace_back(std::make_shared<SpawnInfoMessageData>());
    record.m_team = SpawnInfoMessageData::NoTeam;
    record.m_networkId = message.m_droneState.m_droneNetworkId;
    record.m_playerID = uint8_t(record.m_networkId);
    record.m_position = message.m_droneState.m_position;
    record.m_rotation = message.m_droneState.m_rotation;
  }
  return records;
}

}  // namespace Zanter::Server
