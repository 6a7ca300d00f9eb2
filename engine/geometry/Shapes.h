#pragma once
#include "engine/geometry/Mesh.h"
#include "engine/math/Pose.h"

#include <span>

/// Simple meshes, mostly made of an outline. They have normals and places on a texture; sizes are metres. An edge looks
/// sharp where the outline bends by more than 40 degrees, and round elsewhere.
namespace Engine::Shapes {

/// Around the middle, as are capsules.
MeshData Box(Vec3 size = Vec3::One);
MeshData Capsule(float radius, float height);
/// Lies flat and looks up.
MeshData Plane(Vec2 size = Vec2::One);

/// Turns an outline about y: for each point the distance from the axis, and the height. It goes up on the outer side.
MeshData Turned(std::span<const Vec2> outline, int sides = 24);
/// Draws an outline out along x, to both sides: for each point z and y, all the way round. The first point must see all
/// others.
MeshData DrawnOut(std::span<const Vec2> outline, float width = 1);

/// A part of a circle, for outlines. Angles count from right (0 degrees) to up (90).
void AddArc(std::vector<Vec2>& outline, Vec2 centre, float radius, float fromDegrees, float toDegrees, int steps);

/// Puts one mesh into another.
void Join(MeshData& mesh, const MeshData& part, const Pose& at = {});

}  // namespace Engine::Shapes
