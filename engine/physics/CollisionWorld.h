#pragma once
#include "engine/geometry/BoundsTree.h"
#include "engine/math/Ray.h"
#include "engine/object/LayerMask.h"
#include "engine/physics/Solid.h"

#include <optional>
#include <utility>

namespace Engine {

class Collider;

/// Names a collider. It is never used twice, so one that was kept too long finds nothing.
enum class ColliderId : uint64_t { None = 0 };

struct ColliderSettings {
  Shape m_shape;
  Vec3 m_position;
  Quat m_rotation;
  int m_layer = 0;
  bool m_isTrigger = false;
  int m_number = 0;             // decides between equal distances; 0: the next free one
  Collider* m_owner = nullptr;  // the component that it stands for
};

/// Whom a question is about. Triggers only notice what enters them, so they are left out unless asked for.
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
  int m_triangle = -1;  // of a mesh
};

/// Of a shape at its place.
Bounds BoundsOf(const Shape& shape, Vec3 position, Quat rotation);

/// Everything that can be bumped into, and the questions about it. What changes is seen by the next question.
///
/// Both ends of a match must agree, so no answer depends on the order in which colliders were added, and all machines
/// give the same bits. What stands still lies in a tree; what has moved since that was built, in a short list beside
/// it.
class CollisionWorld {
public:
  ColliderId Add(ColliderSettings settings);
  void Remove(ColliderId id);
  /// None when there is no such collider.
  const ColliderSettings* Find(ColliderId id) const;
  void Change(ColliderId id, ColliderSettings settings);
  void Place(ColliderId id, Vec3 position, Quat rotation);
  /// For somebody who comes and goes, but keeps his place among equals.
  int TakeNumber() { return ++m_lastNumber; }

  /// The nearest hit. A collider in which the ray begins doesn't count.
  std::optional<RayHit> CastRay(const Ray& ray, float distance, const QueryFilter& filter = {}) const;
  /// Every collider on the way, nearest first, and each only once.
  void CastRayThrough(const Ray& ray, float distance, std::vector<RayHit>& hits, const QueryFilter& filter = {}) const;
  /// Where a box, sphere or capsule comes to a stop on its way.
  std::optional<RayHit> Sweep(const Shape& shape, Vec3 position, Quat rotation, Vec3 way,
                              const QueryFilter& filter = {}) const;
  /// What a box, sphere or capsule overlaps, by number.
  void Overlap(const Shape& shape, Vec3 position, Quat rotation, std::vector<ColliderId>& found,
               const QueryFilter& filter = {}) const;

  /// A convex part of a collider that may stop somebody.
  struct Obstacle {
    Solid m_solid;
    uint64_t m_order;  // by the collider's number, then by triangle
  };
  /// Those in a region. The list belongs to the world and holds until the next call; it costs no memory each time.
  std::span<const Obstacle> ObstaclesIn(const Bounds& region, const QueryFilter& filter) const;

private:
  enum class Kept : uint8_t { Nowhere, InTree, InList };
  struct Entry {
    ColliderSettings m_settings;
    Solid m_solid;  // of a mesh: only its place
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
  std::vector<uint32_t> m_free;  // entries without a collider
  int m_lastNumber = 0;

  BoundsTree m_tree;
  std::vector<uint32_t> m_inTree, m_inList;  // entries; those in the tree may have left it since
  mutable std::vector<Obstacle> m_obstacles;
};

}  // namespace Engine
