#include "engine/geometry/Shapes.h"

namespace Engine::Shapes {
namespace {

uint32_t AddVertex(MeshData& mesh, Vec3 point, Vec3 normal, Vec2 uv) {
  mesh.m_positions.push_back(point);
  mesh.m_normals.push_back(normal);
  mesh.m_uvs.push_back(uv);
  return uint32_t(mesh.m_positions.size() - 1);
}

/// Adds a triangle whose front faces the direction of the normals. Triangles without an area are skipped.
void AddTriangle(MeshData& mesh, uint32_t a, uint32_t b, uint32_t c) {
  const auto& p = mesh.m_positions;
  const auto& n = mesh.m_normals;
  const Vec3 front = Cross(p[b] - p[a], p[c] - p[a]);
  if (front.SquaredLength() < 1e-14f) return;
  if (Dot(front, n[a] + n[b] + n[c]) < 0) std::swap(b, c);
  mesh.m_indices.insert(mesh.m_indices.end(), {a, b, c});
}

/// Adds two triangles that form a rectangle. The last two corners are opposite the first two.
void AddQuad(MeshData& mesh, const std::array<uint32_t, 4>& corners) {
  AddTriangle(mesh, corners[0], corners[1], corners[2]);
  AddTriangle(mesh, corners[1], corners[3], corners[2]);
}

/// One straight edge of an outline, with the normals at both ends and their positions along the outline, from 0 to 1.
struct OutlineSegment {
  Vec2 m_from, m_to, m_normalFrom, m_normalTo;
  float m_begin, m_end;
};

std::vector<OutlineSegment> SegmentsOf(std::span<const Vec2> outline, bool isClosed) {
  std::vector<OutlineSegment> segments;
  float area = 0, length = 0;
  for (size_t i = 0; i + (isClosed ? 0 : 1) < outline.size(); ++i) {
    const Vec2 from = outline[i], to = outline[(i + 1) % outline.size()], step = to - from;
    if (step.Length() < 1e-6f) continue;
    const Vec2 normal = Vec2{step.y, -step.x}.Normalized();
    segments.push_back({from, to, normal, normal, length, length + step.Length()});
    length += step.Length();
    area += from.x * to.y - from.y * to.x;
  }
  const std::vector<OutlineSegment> flat = segments;
  for (size_t i = 0; i < segments.size(); ++i) {
    const auto smooth = [&](size_t other, Vec2& normal) {
      constexpr float cosine = 0.766f;  // cos(40°)
      if (Dot(flat[other].m_normalFrom, normal) > cosine) normal = (flat[other].m_normalFrom + normal).Normalized();
    };
    if (isClosed || i > 0) smooth((i + flat.size() - 1) % flat.size(), segments[i].m_normalFrom);
    if (isClosed || i + 1 < flat.size()) smooth((i + 1) % flat.size(), segments[i].m_normalTo);
    segments[i].m_begin /= length;
    segments[i].m_end /= length;
    // An open outline has no inner side, so its normals aren't reversed.
    if (isClosed && area < 0) {
      segments[i].m_normalFrom = -segments[i].m_normalFrom;
      segments[i].m_normalTo = -segments[i].m_normalTo;
    }
  }
  return segments;
}

}  // namespace

MeshData Box(Vec3 size) {
  const Vec3 half = size / 2;
  MeshData mesh;
  for (int axis = 0; axis < 3; ++axis) {
    for (const float side : {-1.0f, 1.0f}) {
      Vec3 normal, right, up;
      normal[axis] = side;
      right[axis == 0 ? 2 : 0] = 1;
      up[axis == 1 ? 2 : 1] = 1;
      std::array<uint32_t, 4> corners;
      for (size_t i = 0; i < 4; ++i) {
        const float x = i % 2 ? 1 : -1, y = i / 2 ? 1 : -1;
        corners[i] = AddVertex(mesh, Scale(normal + right * x + up * y, half), normal, {x / 2 + 0.5f, y / 2 + 0.5f});
      }
      AddQuad(mesh, corners);
    }
  }
  return mesh;
}

MeshData Capsule(float radius, float height) {
  const float middle = Max(height / 2 - radius, 0);
  std::vector<Vec2> outline;
  AddArc(outline, {0, -middle}, radius, -90, 0, 6);
  AddArc(outline, {0, middle}, radius, 0, 90, 6);
  return Lathed(outline);
}

MeshData Plane(Vec2 size) {
  MeshData mesh;
  std::array<uint32_t, 4> corners;
  for (size_t i = 0; i < 4; ++i) {
    const float x = i % 2 ? 0.5f : -0.5f, z = i / 2 ? 0.5f : -0.5f;
    corners[i] = AddVertex(mesh, {x * size.x, 0, z * size.y}, Vec3::Up, {x + 0.5f, z + 0.5f});
  }
  AddQuad(mesh, corners);
  return mesh;
}

MeshData Lathed(std::span<const Vec2> outline, int sides) {
  MeshData mesh;
  for (const OutlineSegment& segment : SegmentsOf(outline, false)) {
    std::array<uint32_t, 2> before{};
    for (int i = 0; i <= sides; ++i) {
      const float u = float(i) / float(sides), angle = u * 2 * Pi;
      const Vec3 out{Sin(angle), 0, Cos(angle)};
      const auto add = [&](Vec2 point, Vec2 normal, float v) {
        return AddVertex(mesh, out * point.x + Vec3::Up * point.y, out * normal.x + Vec3::Up * normal.y, {u, v});
      };
      const std::array now{add(segment.m_from, segment.m_normalFrom, segment.m_begin),
                           add(segment.m_to, segment.m_normalTo, segment.m_end)};
      if (i > 0) AddQuad(mesh, {before[0], before[1], now[0], now[1]});
      before = now;
    }
  }
  return mesh;
}

MeshData Extruded(std::span<const Vec2> outline, float width) {
  MeshData mesh;
  const auto at = [&](Vec2 point, float side) { return Vec3{side * width / 2, point.y, point.x}; };
  for (const OutlineSegment& segment : SegmentsOf(outline, true)) {
    std::array<uint32_t, 4> corners;
    for (size_t i = 0; i < 4; ++i) {
      const bool isEnd = i / 2;
      const float side = i % 2 ? 1 : -1;
      const Vec2 normal = isEnd ? segment.m_normalTo : segment.m_normalFrom;
      corners[i] = AddVertex(mesh, at(isEnd ? segment.m_to : segment.m_from, side), {0, normal.y, normal.x},
                             {side / 2 + 0.5f, isEnd ? segment.m_end : segment.m_begin});
    }
    AddQuad(mesh, corners);
  }
  for (const float side : {-1.0f, 1.0f}) {
    const auto first = uint32_t(mesh.m_positions.size());
    for (const Vec2 point : outline) AddVertex(mesh, at(point, side), {side, 0, 0}, point);
    for (uint32_t i = 1; i + 1 < outline.size(); ++i) AddTriangle(mesh, first, first + i, first + i + 1);
  }
  return mesh;
}

void AddArc(std::vector<Vec2>& outline, Vec2 centre, float radius, float fromDegrees, float toDegrees, int steps) {
  for (int i = 0; i <= steps; ++i) {
    const float angle = Lerp(fromDegrees, toDegrees, float(i) / float(steps)) * RadiansPerDegree;
    outline.push_back(centre + Vec2{Cos(angle), Sin(angle)} * radius);
  }
}

void Join(MeshData& mesh, const MeshData& part, const Pose& at) {
  const auto first = uint32_t(mesh.m_positions.size());
  for (size_t i = 0; i < part.m_positions.size(); ++i) {
    const Vec3 n = part.m_normals[i], s = at.m_scale;
    AddVertex(mesh, at.TransformPoint(part.m_positions[i]),
              at.m_rotation * Vec3{n.x / s.x, n.y / s.y, n.z / s.z}.Normalized(), part.m_uvs[i]);
  }
  for (size_t i = 0; i + 3 <= part.m_indices.size(); i += 3) {
    const uint32_t* triangle = &part.m_indices[i];
    AddTriangle(mesh, first + triangle[0], first + triangle[1], first + triangle[2]);
  }
}

}  // namespace Engine::Shapes
