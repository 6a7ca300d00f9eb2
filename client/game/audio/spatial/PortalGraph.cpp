#include "client/game/audio/spatial/PortalGraph.h"

#include "engine/type/Schema.h"

#include <cfloat>

namespace AudioPropagation {

void Space::Describe(Schema<Space>& schema) { schema.Fields<&Space::m_corners>(); }
void Room::Describe(Schema<Room>& schema) { schema.Fields<&Room::m_name, &Room::m_spaces>(); }
void Portal::Describe(Schema<Portal>& schema) {
  using T = Portal;
  schema.Fields<&T::m_position, &T::m_rotation, &T::m_width, &T::m_height, &T::m_connectedRoomIndices>();
}

/// The point is outside if, for some edge, it isn't on the same side as the next corner. So the order of the corners
/// may be clockwise or counter-clockwise.
bool Space::Contains(Vec3 point) const {
  const size_t count = m_corners.size();
  for (size_t i = 0; i < count; ++i) {
    const Vec3 corner = m_corners[i], across = Cross(corner - m_corners[(i + count - 1) % count], Vec3::Up);
    if (Dot(m_corners[(i + 1) % count] - corner, across) * Dot(point - corner, across) < 0) return false;
  }
  return count >= 3;
}

bool Room::Contains(Vec3 point) const {
  return std::ranges::any_of(m_spaces, [&](const Space& space) { return space.Contains(point); });
}

Vec3 Portal::PassagePoint(Vec3 from, Vec3 to) const {
  const Vec3 direction = (to - from).Normalized(), normal = m_rotation * Vec3::Forward;
  const float slope = Dot(direction, normal);
  if (Abs(slope) < 1e-6f) return m_position;
  const Vec3 hit = m_rotation.Inverse() * (from + direction * (Dot(m_position - from, normal) / slope) - m_position);
  return m_position +
         m_rotation * Vec3{Clamp(hit.x, -m_width / 2, m_width / 2), Clamp(hit.y, -m_height / 2, m_height / 2), hit.z};
}

void PortalGraph::Connect() {
  for (size_t i = 0; i < m_portals.size(); ++i) {
    const auto& rooms = m_portals[i].m_connectedRoomIndices;
    if (!std::ranges::all_of(rooms, [&](int room) { return size_t(room) < m_rooms.size(); })) continue;
    for (const int room : rooms) m_rooms[size_t(room)].m_connectedPortalIndices.push_back(int(i));
  }
}

PortalGraph::Location PortalGraph::Locate(Vec3 position) const {
  const auto found = std::ranges::find_if(m_rooms, [&](const Room& room) { return room.Contains(position); });
  return {position, found == m_rooms.end() ? -1 : int(found - m_rooms.begin())};
}

void PortalGraph::GetShortestPath(const Location& listener, const Location& source, int portalToIgnore, Path& path) {
  m_visits.assign(m_portals.size(), {FLT_MAX});
  if (portalToIgnore >= 0) m_visits[size_t(portalToIgnore)].m_isClosed = true;
  for (const int portal : m_rooms[size_t(listener.m_room)].m_connectedPortalIndices) {
    m_visits[size_t(portal)].m_distance = Distance(m_portals[size_t(portal)].m_position, listener.m_position);
  }
  Visit goal{FLT_MAX};
  for (int portal; (portal = NearestOpen(goal.m_distance)) >= 0;) {
    m_visits[size_t(portal)].m_isClosed = true;
    for (const int room : m_portals[size_t(portal)].m_connectedRoomIndices) {
      UpdateConnectedPortalsAndSource(room, portal, source, goal);
    }
  }
  path.m_portals.clear();
  for (int portal = goal.m_previous; portal >= 0; portal = m_visits[size_t(portal)].m_previous) {
    path.m_portals.push_back(portal);
  }
  std::ranges::reverse(path.m_portals);
  path.m_distance = goal.m_distance;
  path.m_diff = goal.m_distance - Distance(listener.m_position, source.m_position);
}

int PortalGraph::NearestOpen(float limit) const {
  int nearest = -1;
  for (size_t i = 0; i < m_visits.size(); ++i) {
    if (m_visits[i].m_isClosed || m_visits[i].m_distance >= limit) continue;
    nearest = int(i);
    limit = m_visits[i].m_distance;
  }
  return nearest;
}

void PortalGraph::UpdateConnectedPortalsAndSource(int room, int portal, const Location& source, Visit& goal) {
  const auto relax = [&](Visit& next, Vec3 position) {
    const float distance =
        m_visits[size_t(portal)].m_distance + Distance(m_portals[size_t(portal)].m_position, position);
    if (!next.m_isClosed && distance < next.m_distance) next = {distance, portal};
  };
  for (const int next : m_rooms[size_t(room)].m_connectedPortalIndices) {
    relax(m_visits[size_t(next)], m_portals[size_t(next)].m_position);
  }
  if (room == source.m_room) relax(goal, source.m_position);
}

}  // namespace AudioPropagation
