// The skaters' bodies, what they wear and what they hold.
#include "engine/type/Enum.h"
#include "generator/common/Output.h"
#include "generator/skaters/MadeSkater.h"

namespace Generator {
namespace {

void WriteBody(Output& out, const std::string& name, const std::vector<MadeSkater::Group>& groups,
               const std::string& graph) {
  std::string models;
  for (const MadeSkater::Group& group : groups) {
    const MadeSkater::Sewn sewn = MadeSkater::Sew(group);
    const std::string mesh = name + "/" + group.m_name;
    out.WriteMesh(mesh, sewn.m_mesh);
    models += (models.empty() ? "" : ",\n") + MadeSkater::ModelNode(group.m_name, mesh, sewn);
  }
  out.Write("Templates/Skaters/" + name + ".json", MadeSkater::MakeTemplate(models, graph));
}

/// What can be worn instead, each piece by itself.
void WriteWardrobe(Output& out) {
  using enum MadeSkater::Piece;
  for (const MadeSkater::Piece piece : {Helmet, Top, Bottom, Glove, KneePad, Skates}) {
    const std::string name = "Part_" + std::string(NameOf(piece)), mesh = "Skater/" + name;
    const MadeSkater::Sewn sewn = MadeSkater::Sew({{}, {piece}});
    out.WriteMesh(mesh, sewn.m_mesh);
    out.Write("Templates/Skaters/" + name + ".json",
              MadeSkater::MakePart(name, MadeSkater::ModelNode("Model", mesh, sewn)));
  }
}

/// They lie in a hand that hangs down: the sword points forward, and the shield looks up.
void WriteWeapons(Output& out) {
  using namespace Shapes;
  const Quat along = Quat::FromEuler(90, 0, 0);
  MeshData sword;
  Join(sword, Capsule(0.5f, 1), {{0, 0, 0}, along, {0.035f, 0.2f, 0.035f}});
  const auto grip = uint32_t(sword.m_indices.size());
  Join(sword, Box(), {{0, 0, 0.1f}, {}, {0.03f, 0.2f, 0.03f}});
  Join(sword, Capsule(0.5f, 1), {{0, 0, 0.42f}, along, {0.014f, 0.72f, 0.06f}});
  Join(sword, Capsule(0.5f, 1), {{0, 0, -0.11f}, {}, {0.05f, 0.05f, 0.05f}});
  sword.m_parts = {{0, grip}, {grip, uint32_t(sword.m_indices.size()) - grip}};
  out.WriteMesh("Weapons/sword", sword);

  std::vector<Vec2> outline = {{0, -0.01f}, {0.24f, -0.03f}};
  for (int i = 4; i >= 0; --i) outline.push_back({0.24f * float(i) / 4, 0.05f - 0.06f * float(i * i) / 16});
  out.WriteMesh("Weapons/shield", Turned(outline, 32));
}

}  // namespace

void Generate(Output& out) {
  WriteBody(out, "Body", MadeSkater::WholeBody, "Graph");
  WriteBody(out, "OwnArms", MadeSkater::OwnArms, "OwnArms");
  WriteWardrobe(out);
  WriteWeapons(out);
}

}  // namespace Generator
