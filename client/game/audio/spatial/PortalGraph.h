#pragma once
#include "engine/math/Colour.h"
#include "engine/math/Quat.h"
#include "engine/object/Object.h"

#include <array>
#include <string>
#include <vector>

namespace AudioPropagation {
using namespace Engine;

/// A convex floor polygon. Height doesn't count.
struct Space {
  std::vector<Vec3> m_corners;

  /// Edges belong to it.
  bool Contains(Vec3 point) const;
  static void Describe(Schema<Space>& schema);
};

struct Room {
  std::string m_name;
  std::vector<Space> m_spaces;
  std::vector<int> m_connectedPortalIndices;  // see PortalGraph::Connect

  bool Contains(Vec3 point) const;
  static void Describe(Schema<Room>& schema);
};

/// A rectangular opening between two rooms, which faces along its forward.
struct Portal {
  Vec3 m_position;
  Quat m_rotation;
  float m_width = 0, m_height = 0;
  std::array<int, 2> m_connectedRoomIndices{-1, -1};

  /// Where the line from one point to another meets its plane, moved into the rectangle. Its centre for a line that
  /// runs along the plane.
  Vec3 PassagePoint(Vec3 from, Vec3 to) const;
  static void Describe(Schema<Portal>& schema);
};

/// Rooms, and the ways between them.
class PortalGraph {
public:
  struct Place {
    Vec3 m_position;
    int m_room;  // -1: none
  };
  struct Path {
    std::vector<int> m_portals;  // the listener's first; empty: there is no way
    float m_distance = 0;
    float m_diff = 0;  // how much longer than the straight line it is
  };

  std::vector<Room> m_rooms;
  std::vector<Portal> m_portals;

  /// Tells the rooms of their portals. A portal without two rooms takes part in nothing.
  void Connect();
  /// In the first room that holds it.
  Place Locate(Vec3 position) const;
  /// Dijkstra's search over the portals' centres. The listener is in a room. `path` keeps its memory.
  void GetShortestPath(const Place& listener, const Place& source, int portalToIgnore, Path& path);

private:
  struct Visit {
    float m_distance;
    int m_previous = -1;
    bool m_isClosed = false;
  };
  /// -1 when no open portal is as near as that.
  int NearestOpen(float limit) const;
  void UpdateConnectedPortalsAndSource(int room, int portal, const Place& source, Visit& goal);

  std::vector<Visit> m_visits;  // by portal
};

}  // namespace AudioPropagation
