#pragma once
#include "engine/math/Ray.h"
#include "engine/object/LayerMask.h"
#include "engine/physics/BoundsTree.h"
#include "engine/physics/Solid.h"

#include <optional>
#include <utility>

namespace Engine {

class Collider;

/// Triggers notice what enters them and stop nothing: questions leave them out unless asked.
enum class Triggers { Skipped, Included };

/// Names a collider. It is never used twice, so one that was kept too long finds nothing.
enum class ColliderId : uint64_t { None = 0 };

struct ColliderSettings {
  Shape m_shape;
  Vec3 m_position;
  Quat m_rotation;
  int m_layer = 0;
  bool m_isTrigger = false;
  bool m_isEnabled = true;      // a disabled one is met by nothing, but still tells its bounds
  int m_number = 0;             // decides between equal distances; 0: as they were added
  Collider* m_owner = nullptr;  // the component that it stands for
};

struct RayHit {
  ColliderId m_collider = ColliderId::None;
  float m_distance = 0;
  Vec3 m_point, m_normal;
  int m_triangle = -1;  // of a mesh
};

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
  Bounds BoundsOf(ColliderId id) const;

  /// The nearest hit. A collider in which the ray begins doesn't count.
  std::optional<RayHit> CastRay(const Ray& ray, float distance, LayerMask layers = AllLayers,
                                Triggers triggers = Triggers::Skipped) const;
  /// Every collider on the way, nearest first, and each only once.
  void CastRayThrough(const Ray& ray, float distance, std::vector<RayHit>& hits, LayerMask layers = AllLayers,
                      Triggers triggers = Triggers::Skipped) const;
  /// Where a box, sphere or capsule comes to a stop on its way.
  std::optional<RayHit> Sweep(const Shape& shape, Vec3 position, Quat rotation, Vec3 way, LayerMask layers = AllLayers,
                              Triggers triggers = Triggers::Skipped) const;
  /// What a box, sphere or capsule overlaps, by number.
  void Overlap(const Shape& shape, Vec3 position, Quat rotation, std::vector<ColliderId>& found,
               LayerMask layers = AllLayers, Triggers triggers = Triggers::Skipped) const;

  /// A convex part of a collider that may stop somebody.
  struct Obstacle {
    Solid m_solid;
    uint64_t m_order;  // by the collider's number, then by triangle
  };
  /// Those in a region. The list belongs to the world and holds until the next call; it costs no memory each time.
  std::span<const Obstacle> ObstaclesIn(const Bounds& region, LayerMask layers,
                                        std::span<const ColliderId> ignored) const;

private:
  enum class Kept : uint8_t { Nowhere, InTree, InList };
  struct Entry {
    ColliderSettings m_settings;
    Solid m_solid;  // of a mesh: only its place
    Bounds m_bounds;
    uint32_t m_generation = 0;
    bool m_exists = false;
    Kept m_kept = Kept::Nowhere;
  };

  ColliderId IdOf(const Entry& entry) const;
  Entry* FindEntry(ColliderId id) { return const_cast<Entry*>(std::as_const(*this).FindEntry(id)); }
  const Entry* FindEntry(ColliderId id) const;
  void Update(Entry& entry);
  void BuildTree();
  template <class Found> void Search(const Beam& beam, LayerMask layers, Triggers triggers, Found found) const;
  template <class Found> static void EachPart(const Entry& entry, const Beam& beam, Found found);
  template <class Found> void EachHit(const Ray&, const float& distance, LayerMask, Triggers, Found) const;

  std::vector<Entry> m_entries;
  std::vector<uint32_t> m_free;  // entries without a collider
  int m_lastNumber = 0;

  BoundsTree m_tree;
  std::vector<uint32_t> m_inTree, m_inList;  // entries; those in the tree may have left it since
  mutable std::vector<Obstacle> m_obstacles;
};

}  // namespace Engine
