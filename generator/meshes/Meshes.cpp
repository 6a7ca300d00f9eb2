// Simple shapes, and obstacles for skaters.
#include "engine/geometry/Shapes.h"
#include "generator/common/Output.h"

namespace Generator {
namespace {

/// The sizes are suitable for an arena or a skater without scaling, except for boxes, which are stretched as needed.
void WriteMeshes(Output& out) {
  using namespace Shapes;
  const auto write = [&](const std::string& name, const MeshData& mesh) { out.WriteMesh(name, mesh); };
  write("box", Box());
  write("plane", Plane());
  write("capsule", Capsule(0.35f, 1.8f));
  write("limb", Capsule(0.2f, 1));
  write("sphere", Capsule(0.5f, 1));
  write("cylinder", Lathed(std::array<Vec2, 4>{{{0, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {0, 0.5f}}}));
  write("cone", Lathed(std::array<Vec2, 3>{{{0, -0.5f}, {0.5f, -0.5f}, {0, 0.5f}}}));

  // A person's chest: wide at the shoulders, narrow at the hips.
  std::vector<Vec2> outline;
  AddArc(outline, {0, -0.3f}, 0.2f, -90, -10, 5);
  AddArc(outline, {0.02f, 0.25f}, 0.25f, 0, 90, 6);
  outline.push_back({0, 0.5f});
  write("torso", Lathed(outline));

  // A ring that lies on the floor. Its radius is 0.5 m, its thickness 0.1 m.
  outline.clear();
  AddArc(outline, {0.5f, 0}, 0.05f, -180, 180, 8);
  write("ring", Lathed(outline, 96));

  // The same ring with a thickness of 0.01 m. Scaled up, it looks like a tube of light.
  outline.clear();
  AddArc(outline, {0.5f, 0}, 0.005f, -180, 180, 6);
  write("hoop", Lathed(outline, 64));

  // Obstacles start at z = 0 and rise in the direction of z. They are one metre wide.
  write("ramp", Extruded(std::array<Vec2, 3>{{{0, 0}, {2, 0}, {2, 1}}}));
  outline = {{2.6f, 0}, {2.6f, 1.5f}};
  AddArc(outline, {0, 2}, 2, -14.5f, -90, 12);
  write("quarterpipe", Extruded(outline));
  outline = {{-0.25f, 0}, {0.25f, 0}};
  AddArc(outline, {0.21f, 0.41f}, 0.04f, 0, 90, 3);
  AddArc(outline, {-0.21f, 0.41f}, 0.04f, 90, 180, 3);
  write("ledge", Extruded(outline));
  MeshData rail;
  const MeshData pipe = Capsule(0.03f, 1);
  Join(rail, pipe, {{0, 0.5f, 1}, Quat::FromEuler(90, 0, 0), {1, 2, 1}});
  for (const float z : {0.2f, 1.8f}) Join(rail, pipe, {{0, 0.25f, z}, {}, {0.8f, 0.5f, 0.8f}});
  write("rail", rail);
}

}  // namespace

void Generate(Output& out) { WriteMeshes(out); }

}  // namespace Generator
