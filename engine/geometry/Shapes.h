#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/math/Pose.h"

#include <span>

/// Creates simple meshes, mostly from an outline. They have normals and texture coordinates, and sizes are in metres.
/// An edge is sharp where the outline bends by more than 40 degrees, and smooth elsewhere.
namespace Engine::Shapes {

/// Boxes and capsules are centred on the origin.
MeshData Box(Vec3 size = Vec3::One);
MeshData Capsule(float radius, float height);  // the height includes the round ends
/// A horizontal rectangle that faces up.
MeshData Plane(Vec2 size = Vec2::One);

/// Rotates an outline about the y axis, as on a lathe. Each point of the outline is a distance from the axis and a
/// height. On the outer side, the points must go from bottom to top.
MeshData Lathed(std::span<const Vec2> outline, int sides = 24);
/// Extrudes a closed outline along x, by half of the width in each direction. Each point is a z and a y coordinate. The
/// first point must have a straight line to all others that stays inside the outline.
MeshData Extruded(std::span<const Vec2> outline, float width = 1);

/// Appends an arc to an outline. Angles go from right (0 degrees) to up (90 degrees).
void AddArc(std::vector<Vec2>& outline, Vec2 centre, float radius, float fromDegrees, float toDegrees, int steps);

/// Adds a copy of one mesh to another.
void Join(MeshData& mesh, const MeshData& part, const Pose& at = {});

}  // namespace Engine::Shapes
