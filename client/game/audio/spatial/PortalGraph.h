#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Quat.h"
#include "engine/object/Object.h"

#include <array>
#include <string>
#include <vector>

namespace AudioPropagation {
using namespace Engine;

/// A convex polygon on the floor. Heights are ignored.
struct Space {
  std::vector<Vec3> m_corners;

  /// Returns whether the point is inside the polygon or on its edge.
  bool Contains(Vec3 point) const;
  static void Describe(Schema<Space>& schema);
};

struct Room {
  std::string m_name;
  std::vector<Space> m_spaces;
  std::vector<int> m_connectedPortalIndices;  // set by PortalGraph::Connect

  bool Contains(Vec3 point) const;
  static void Describe(Schema<Room>& schema);
};

/// A rectangular opening between two rooms. Its forward axis is perpendicular to the opening.
struct Portal {
  Vec3 m_position;
  Quat m_rotation;
  float m_width = 0, m_height = 0;
  std::array<int, 2> m_connectedRoomIndices{-1, -1};

  /// Returns the intersection of the line between two points with the plane of the portal, clamped to the rectangle. If
  /// the line is parallel to the plane, returns the centre of the portal.
  Vec3 PassagePoint(Vec3 from, Vec3 to) const;
  static void Describe(Schema<Portal>& schema);
};

/// Rooms, and the paths between them.
class PortalGraph {
public:
  struct Location {
    Vec3 m_position;
    int m_room;  // -1: outside all rooms
  };
  struct Path {
    std::vector<int> m_portals;  // starting from the listener; empty if there is no path
    float m_distance = 0;
    float m_diff = 0;  // additional length compared with the straight line
  };

  std::vector<Room> m_rooms;
  std::vector<Portal> m_portals;

  /// Stores in each room which portals it has. Portals without two rooms are ignored.
  void Connect();
  /// Finds the first room that contains the position.
  Location Locate(Vec3 position) const;
  /// Dijkstra's algorithm on the centres of the portals. The listener must be in a room. If `portalToIgnore` is -1, all
  /// portals are used. `path` is an output whose memory is reused.
  void GetShortestPath(const Location& listener, const Location& source, int portalToIgnore, Path& path);

private:
  struct Visit {
    float m_distance;
    int m_previous = -1;
    bool m_isClosed = false;
  };
  /// Returns the nearest portal that the search hasn't finished yet, or -1 if none is nearer than the limit.
  int NearestOpen(float limit) const;
  void UpdateConnectedPortalsAndSource(int room, int portal, const Location& source, Visit& goal);

  std::vector<Visit> m_visits;  // index: portal
};

}  // namespace AudioPropagation
