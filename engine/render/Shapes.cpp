#include "engine/render/Shapes.h"

namespace Engine::Shapes {
namespace {

/// A flat rectangle, seen against its normal: `right` × `up` from its middle.
void AddSide(MeshData& mesh, Vec3 middle, Vec3 right, Vec3 up) {
  const auto first = uint32_t(mesh.m_points.size());
  const Vec3 normal = Cross(up, right).Normalized();
  for (const Vec2 corner : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{-1, 1}, Vec2{1, 1}}) {
    mesh.m_points.push_back(middle + right * corner.x + up * corner.y);
    mesh.m_normals.push_back(normal);
    mesh.m_places.push_back((corner + Vec2::One) / 2);
  }
  for (const uint32_t corner : {0, 2, 1, 1, 2, 3}) mesh.m_indices.push_back(first + corner);
}

}  // namespace

MeshData Box(Vec3 size) {
  const Vec3 half = size / 2, x{half.x, 0, 0}, y{0, half.y, 0}, z{0, 0, half.z};
  MeshData mesh;
  AddSide(mesh, -z, x, y);
  AddSide(mesh, z, -x, y);
  AddSide(mesh, -x, -z, y);
  AddSide(mesh, x, z, y);
  AddSide(mesh, y, x, z);
  AddSide(mesh, -y, x, -z);
  return mesh;
}

}  // namespace Engine::Shapes
