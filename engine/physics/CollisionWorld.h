#pragma once
#include "engine/geometry/BoundsTree.h"
#include "engine/math/Ray.h"
#include "engine/object/LayerMask.h"
#include "engine/physics/Solid.h"

#include <optional>
#include <utility>

namespace Engine {

class Collider;

/// Identifies a collider. Ids are never reused, so the id of a removed collider finds nothing.
enum class ColliderId : uint64_t { None = 0 };

struct ColliderSettings {
  Shape m_shape;
  Vec3 m_position;
  Quat m_rotation;
  int m_layer = 0;
  bool m_isTrigger = false;
  /// Breaks ties between equal distances: the lowest number counts; 0: assigns the next free number.
  int m_number = 0;
  Collider* m_owner = nullptr;  // component that it belongs to; can be null
};

/// Selects the colliders of a query. Triggers are excluded by default, as nothing collides with them.
struct QueryFilter {
  LayerMask m_layers = AllLayers;
  bool m_triggers = false;
  std::span<const ColliderId> m_ignored;
};

struct RayHit {
  ColliderId m_id = ColliderId::None;
  Collider* m_collider = nullptr;
  float m_distance = 0;
  Vec3 m_point, m_normal;
  int m_triangle = -1;  // index of the triangle in a mesh; -1 for other shapes
};

/// Returns the bounding box of a shape at this position and rotation.
Bounds BoundsOf(const Shape& shape, Vec3 position, Quat rotation);

/// All colliders, and queries such as ray casts. Changes take effect with the next query.
///
/// Client and server of a match must get the same results. So these only depend on the colliders and their numbers, and
/// are the same bits on every machine. Fixed colliders are in a bounding-volume tree; those that moved since
/// it was built are in a short list.
class CollisionWorld {
public:
  ColliderId Add(ColliderSettings settings);
  void Remove(ColliderId id);
  /// Returns null if not found.
  const ColliderSettings* Find(ColliderId id) const;
  void Change(ColliderId id, ColliderSettings settings);
  void SetPose(ColliderId id, Vec3 position, Quat rotation);
  /// Reserves a number for a collider that is repeatedly removed and added, so that ties between equal distances don't
  /// change.
  int TakeNumber() { return ++m_lastNumber; }

  /// Returns the nearest hit. Colliders that contain the ray's origin are ignored.
  std::optional<RayHit> Raycast(const Ray& ray, float distance, const QueryFilter& filter = {}) const;
  /// Sets `hits` to all colliders along the ray, sorted by distance, each only once.
  void RaycastAll(const Ray& ray, float distance, std::vector<RayHit>& hits, const QueryFilter& filter = {}) const;
  /// Moves a box, sphere or capsule along `displacement`, and returns where it is stopped. Nullopt if nothing is in the
  /// way.
  std::optional<RayHit> Sweep(const Shape& shape, Vec3 position, Quat rotation, Vec3 displacement,
                              const QueryFilter& filter = {}) const;
  /// Sets `found` to all colliders that overlap a box, sphere or capsule, sorted by their number.
  void Overlap(const Shape& shape, Vec3 position, Quat rotation, std::vector<ColliderId>& found,
               const QueryFilter& filter = {}) const;

  /// A convex part of a collider that can block a movement.
  struct Obstacle {
    Solid m_solid;
    uint64_t m_order;  // sort key: the collider's number, then the index of the triangle
  };
  /// Returns the obstacles in a region. The list belongs to the world and is valid until the next call, so that calls
  /// don't allocate memory.
  std::span<const Obstacle> ObstaclesIn(const Bounds& region, const QueryFilter& filter) const;

private:
  enum class Kept : uint8_t { Nowhere, InTree, InList };
  struct Entry {
    ColliderSettings m_settings;
    Solid m_solid;  // for a mesh, only its position
    Bounds m_bounds;
    uint32_t m_generation = 0;
    Kept m_kept = Kept::Nowhere;
  };

  ColliderId IdOf(const Entry& entry) const;
  Entry* FindEntry(ColliderId id) { return const_cast<Entry*>(std::as_const(*this).FindEntry(id)); }
  const Entry* FindEntry(ColliderId id) const;
  void Update(Entry& entry);
  void BuildTree();
  template <class Found> void Search(const SweptBox& swept, const QueryFilter& filter, Found found) const;
  template <class Found> static void EachPart(const Entry& entry, const SweptBox& swept, Found found);
  template <class Found>
  void EachHit(const Ray& ray, const float& distance, const QueryFilter& filter, Found found) const;

  std::vector<Entry> m_entries;
  std::vector<uint32_t> m_free;  // unused entries
  int m_lastNumber = 0;

  BoundsTree m_tree;
  std::vector<uint32_t> m_inTree, m_inList;  // indices of entries; those in m_inTree may have left the tree since
  mutable std::vector<Obstacle> m_obstacles;
};

}  // namespace Engine
