#include "engine/physics/CollisionWorld.h"

#include "engine/geometry/CollisionMesh.h"
#include "engine/physics/Separation.h"

#include <algorithm>

namespace Engine {
namespace {

/// Maximum length of rays in metres. Beyond it, 32-bit numbers are less accurate than a centimetre.
constexpr float MaxRayLength = 1e5f;

uint64_t OrderOf(const ColliderSettings& settings, int triangle) {
  return uint64_t(uint32_t(settings.m_number)) << 32 | uint32_t(triangle + 1);
}

/// Expects the ray in the box's own coordinates. Returns false if the ray misses the box or begins inside it.
bool RayIntersectsBox(Vec3 from, Vec3 direction, Vec3 halfExtents, float& distance, Vec3& normal) {
  float enter = 0, leave = MaxRayLength;
  normal = {};
  for (int i = 0; i < 3; ++i) {
    if (direction[i] == 0) {
      if (Abs(from[i]) > halfExtents[i]) return false;
      continue;
    }
    const float side = Sign(direction[i]);
    const float in = (-side * halfExtents[i] - from[i]) / direction[i],
                out = (side * halfExtents[i] - from[i]) / direction[i];
    if (in > enter) {
      enter = in;
      normal = {};
      normal[i] = -side;
    }
    leave = Min(leave, out);
  }
  distance = enter;
  return enter <= leave && normal.SquaredLength() > 0;
}

bool RayIntersectsTriangle(Vec3 from, Vec3 direction, const std::array<Vec3, 3>& vertices, float& distance,
                           Vec3& normal) {
  const Vec3 ab = vertices[1] - vertices[0], ac = vertices[2] - vertices[0], toFrom = from - vertices[0];
  const Vec3 face = Cross(ab, ac), across = Cross(toFrom, direction);
  const float slope = -Dot(face, direction), sign = Sign(slope);
  const float b = Dot(ac, across) * sign, c = -Dot(ab, across) * sign;
  if (slope == 0 || b < 0 || c < 0 || b + c > Abs(slope)) return false;
  distance = Dot(face, toFrom) / slope;
  normal = face.Normalized() * sign;  // triangles are hit from both sides
  return distance > 0;
}

bool RayIntersects(const Ray& ray, const Solid& solid, float& distance, Vec3& normal) {
  const Vec3 from = ray.m_origin - solid.m_centre;
  if (solid.m_kind == Solid::Triangle)
    return RayIntersectsTriangle(from, ray.m_direction, solid.m_axes, distance, normal);
  if (solid.m_radius == 0) {
    if (!RayIntersectsBox(solid.ToLocal(from), solid.ToLocal(ray.m_direction), solid.m_halfExtents, distance, normal))
      return false;
    normal = solid.ToWorld(normal);
    return true;
  }
  Solid point;
  point.m_centre = ray.m_origin;
  if (SeparationBetween(point, solid).m_distance <= 0) return false;
  const float beyond = from.Length() + solid.m_halfExtents.Length() + solid.m_radius;
  SweepHit contact;
  if (!SweepAgainst(point, ray.m_direction * beyond, solid, 0, contact)) return false;
  distance = contact.m_time * beyond;
  normal = contact.m_normal;
  return true;
}

}  // namespace

Bounds BoundsOf(const Shape& shape, Vec3 position, Quat rotation) {
  if (shape.m_kind != Shape::Mesh) return Solid(shape, position, rotation).GetBounds();
  const Bounds inner = shape.m_mesh ? shape.m_mesh->GetBounds() : Bounds();
  const Vec3 centre = position + rotation * Scale(shape.m_scale, inner.Centre());
  return Solid(Shape::OfBox(Scale(shape.m_scale, inner.Size())), centre, rotation).GetBounds();
}

// Colliders

ColliderId CollisionWorld::IdOf(const Entry& entry) const {
  return ColliderId(uint64_t(entry.m_generation) << 32 | uint64_t(&entry - m_entries.data() + 1));
}

const CollisionWorld::Entry* CollisionWorld::FindEntry(ColliderId id) const {
  const size_t index = size_t(uint32_t(uint64_t(id))) - 1;
  if (index >= m_entries.size()) return nullptr;
  const Entry& entry = m_entries[index];
  return entry.m_kept != Kept::Nowhere && entry.m_generation == uint64_t(id) >> 32 ? &entry : nullptr;
}

ColliderId CollisionWorld::Add(ColliderSettings settings) {
  if (m_free.empty()) {
    m_free.push_back(uint32_t(m_entries.size()));
    m_entries.emplace_back();
  }
  Entry& entry = m_entries[m_free.back()];
  m_free.pop_back();
  entry.m_settings = std::move(settings);
  if (entry.m_settings.m_number == 0) entry.m_settings.m_number = TakeNumber();
  Update(entry);
  return IdOf(entry);
}

void CollisionWorld::Remove(ColliderId id) {
  Entry* entry = FindEntry(id);
  if (!entry) return;
  const uint32_t index = uint32_t(entry - m_entries.data());
  if (entry->m_kept == Kept::InList) std::erase(m_inList, index);
  entry->m_kept = Kept::Nowhere;
  entry->m_settings = {};
  ++entry->m_generation;
  m_free.push_back(index);
}

const ColliderSettings* CollisionWorld::Find(ColliderId id) const {
  const Entry* entry = FindEntry(id);
  return entry ? &entry->m_settings : nullptr;
}

void CollisionWorld::Change(ColliderId id, ColliderSettings settings) {
  Entry* entry = FindEntry(id);
  if (!entry) return;
  if (settings.m_number == 0) settings.m_number = entry->m_settings.m_number;
  entry->m_settings = std::move(settings);
  Update(*entry);
}

void CollisionWorld::SetPose(ColliderId id, Vec3 position, Quat rotation) {
  Entry* entry = FindEntry(id);
  if (!entry) return;
  entry->m_settings.m_position = position;
  entry->m_settings.m_rotation = rotation;
  Update(*entry);
}

/// Updates everything that is derived from the entry's settings.
void CollisionWorld::Update(Entry& entry) {
  const ColliderSettings& settings = entry.m_settings;
  entry.m_solid = Solid(settings.m_shape, settings.m_position, settings.m_rotation);
  entry.m_bounds = BoundsOf(settings.m_shape, settings.m_position, settings.m_rotation);
  entry.m_bounds = entry.m_bounds.Expanded((Abs(entry.m_bounds.Centre()) + entry.m_bounds.Extents()) * 1e-6f);
  const CollisionMesh* mesh = settings.m_shape.m_mesh.get();
  m_obstacles.reserve(m_entries.capacity() + (mesh ? mesh->Count() : 0));  // so that ObstaclesIn doesn't allocate

  if (entry.m_kept == Kept::InList) return;
  entry.m_kept = Kept::InList;
  m_inList.push_back(uint32_t(&entry - m_entries.data()));
  if (m_inList.size() > 32) BuildTree();
}

void CollisionWorld::BuildTree() {
  m_inTree.clear();
  m_inList.clear();
  std::vector<Bounds> boxes;
  for (Entry& entry : m_entries) {
    if (entry.m_kept == Kept::Nowhere) continue;
    entry.m_kept = Kept::InTree;
    m_inTree.push_back(uint32_t(&entry - m_entries.data()));
    boxes.push_back(entry.m_bounds);
  }
  m_tree.Build(boxes);
}

// Queries

template <class Found>
void CollisionWorld::Search(const SweptBox& swept, const QueryFilter& filter, Found found) const {
  const auto check = [&](const Entry& entry) {
    const ColliderSettings& settings = entry.m_settings;
    if (!(filter.m_layers >> (settings.m_layer & 31) & 1)) return;
    if (settings.m_isTrigger && !filter.m_triggers) return;
    for (ColliderId id : filter.m_ignored) {
      if (FindEntry(id) == &entry) return;
    }
    found(entry);
  };
  m_tree.Search(swept, [&](uint32_t box) {
    const Entry& entry = m_entries[m_inTree[box]];
    if (entry.m_kept == Kept::InTree) check(entry);
  });
  for (uint32_t index : m_inList) {
    const Entry& entry = m_entries[index];
    if (swept.Touches(entry.m_bounds.Centre(), entry.m_bounds.Extents())) check(entry);
  }
}

/// Calls `found(solid, triangle)` for each convex part that may touch the swept box.
template <class Found> void CollisionWorld::EachPart(const Entry& entry, const SweptBox& swept, Found found) {
  const ColliderSettings& settings = entry.m_settings;
  if (settings.m_shape.m_kind != Shape::Mesh) {
    found(entry.m_solid, -1);
    return;
  }
  const CollisionMesh* mesh = settings.m_shape.m_mesh.get();
  const Vec3 scale = settings.m_shape.m_scale;
  if (!mesh || scale.x == 0 || scale.y == 0 || scale.z == 0) return;
  const Quat back = settings.m_rotation.Inverse();
  const auto turn = [&](Vec3 v) {
    const Vec3 turned = back * v;
    return Vec3{turned.x / scale.x, turned.y / scale.y, turned.z / scale.z};
  };
  const SweptBox inner = swept.Mapped(turn, [&](Vec3 point) { return turn(point - settings.m_position); });
  mesh->Tree().Search(inner, [&](uint32_t triangle) {
    std::array<Vec3, 3> vertices = mesh->Triangle(triangle);
    for (Vec3& vertex : vertices) vertex = settings.m_position + settings.m_rotation * Scale(scale, vertex);
    found(Solid(vertices), int(triangle));
  });
}

/// Calls `found(hit, order)` for each part that the ray hits. To search only for the nearest hit, the callback can
/// reduce the variable to which `distance` refers.
template <class Found>
void CollisionWorld::EachHit(const Ray& ray, const float& distance, const QueryFilter& filter, Found found) const {
  const Ray unit{ray.m_origin, ray.m_direction.Normalized()};
  if (unit.m_direction.SquaredLength() == 0) return;
  float length = Min(distance, MaxRayLength);
  SweptBox swept(unit.m_origin, unit.m_direction * length);
  Search(swept, filter, [&](const Entry& entry) {
    EachPart(entry, swept, [&](const Solid& solid, int triangle) {
      RayHit hit{.m_id = IdOf(entry), .m_collider = entry.m_settings.m_owner, .m_triangle = triangle};
      if (!RayIntersects(unit, solid, hit.m_distance, hit.m_normal) || hit.m_distance > length) return;
      hit.m_point = unit.At(hit.m_distance);
      found(hit, OrderOf(entry.m_settings, triangle));
    });
    if (distance >= length) return;
    length = distance;
    swept = SweptBox(unit.m_origin, unit.m_direction * length);
  });
}

std::optional<RayHit> CollisionWorld::Raycast(const Ray& ray, float distance, const QueryFilter& filter) const {
  std::optional<RayHit> nearest;
  uint64_t order = 0;
  EachHit(ray, distance, filter, [&](const RayHit& hit, uint64_t hitOrder) {
    if (nearest && std::pair(hit.m_distance, hitOrder) > std::pair(nearest->m_distance, order)) return;
    nearest = hit;
    order = hitOrder;
    distance = hit.m_distance;
  });
  return nearest;
}

void CollisionWorld::RaycastAll(const Ray& ray, float distance, std::vector<RayHit>& hits,
                                const QueryFilter& filter) const {
  hits.clear();
  EachHit(ray, distance, filter, [&](const RayHit& hit, uint64_t) {
    const bool isSame = !hits.empty() && hits.back().m_id == hit.m_id;
    if (!isSame) {
      hits.push_back(hit);
    } else if (std::pair(hit.m_distance, hit.m_triangle) < std::pair(hits.back().m_distance, hits.back().m_triangle)) {
      hits.back() = hit;
    }
  });
  std::sort(hits.begin(), hits.end(), [&](const RayHit& a, const RayHit& b) {
    return std::pair(a.m_distance, Find(a.m_id)->m_number) < std::pair(b.m_distance, Find(b.m_id)->m_number);
  });
}

std::optional<RayHit> CollisionWorld::Sweep(const Shape& shape, Vec3 position, Quat rotation, Vec3 displacement,
                                            const QueryFilter& filter) const {
  Solid moving(shape, position, rotation);
  if (moving.m_radius == 0) {  // gives the box rounded edges, as sweeping needs a radius
    moving.m_radius = Min(0.001f, Min(moving.m_halfExtents.x, Min(moving.m_halfExtents.y, moving.m_halfExtents.z)));
    moving.m_halfExtents -= Vec3::One * moving.m_radius;
  }
  const float length = displacement.Length();
  std::optional<RayHit> nearest;
  float time = 1;
  uint64_t order = 0;
  const SweptBox swept(position, displacement, moving.GetBounds().Extents());
  Search(swept, filter, [&](const Entry& entry) {
    EachPart(entry, swept, [&](const Solid& solid, int triangle) {
      SweepHit contact;
      const uint64_t contactOrder = OrderOf(entry.m_settings, triangle);
      if (!SweepAgainst(moving, displacement, solid, 0, contact)) return;
      if (nearest && std::pair(contact.m_time, contactOrder) > std::pair(time, order)) return;
      time = contact.m_time;
      order = contactOrder;
      nearest = {IdOf(entry), entry.m_settings.m_owner, time * length, {}, contact.m_normal, triangle};
    });
  });
  if (nearest) nearest->m_point = moving.SupportPoint(-nearest->m_normal) + displacement * time;
  return nearest;
}

void CollisionWorld::Overlap(const Shape& shape, Vec3 position, Quat rotation, std::vector<ColliderId>& found,
                             const QueryFilter& filter) const {
  found.clear();
  const Solid solid(shape, position, rotation);
  const SweptBox swept(solid.GetBounds());
  Search(swept, filter, [&](const Entry& entry) {
    bool overlaps = false;
    EachPart(entry, swept,
             [&](const Solid& part, int) { overlaps = overlaps || SeparationBetween(solid, part).m_distance < 0; });
    if (overlaps) found.push_back(IdOf(entry));
  });
  std::sort(found.begin(), found.end(),
            [&](ColliderId a, ColliderId b) { return Find(a)->m_number < Find(b)->m_number; });
}

std::span<const CollisionWorld::Obstacle> CollisionWorld::ObstaclesIn(const Bounds& region,
                                                                      const QueryFilter& filter) const {
  m_obstacles.clear();
  const SweptBox swept(region);
  Search(swept, filter, [&](const Entry& entry) {
    EachPart(entry, swept, [&](const Solid& solid, int triangle) {
      m_obstacles.push_back({solid, OrderOf(entry.m_settings, triangle)});
    });
  });
  return m_obstacles;
}

}  // namespace Engine
