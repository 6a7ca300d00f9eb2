#include "engine/app/TestApp.h"
#include "engine/geometry/Shapes.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <fstream>

using namespace Engine;

namespace {

/// Returns the volume of a closed mesh. Triangles that face inwards would reduce it.
float VolumeOf(const MeshData& mesh) {
  float volume = 0;
  for (size_t i = 0; i < mesh.m_indices.size(); i += 3) {
    const auto point = [&](size_t corner) { return mesh.m_positions[mesh.m_indices[i + corner]]; };
    volume += Dot(point(0), Cross(point(1), point(2))) / 6;
  }
  return volume;
}

TEST(MeshTest, ShapesAreClosedAndFaceOutwards) {
  using namespace Shapes;
  EXPECT_NEAR(VolumeOf(Box({1, 2, 3})), 6, 1e-4f);
  EXPECT_NEAR(VolumeOf(Capsule(0.5f, 2)), Pi * (0.25f + 1 / 6.0f), 0.05f);
  constexpr std::array<Vec2, 3> wedge{{{0, 0}, {2, 0}, {2, 1}}}, turnedRound{{{0, 0}, {2, 1}, {2, 0}}};
  EXPECT_NEAR(VolumeOf(Extruded(wedge, 3)), 3, 1e-4f);
  EXPECT_NEAR(VolumeOf(Extruded(turnedRound, 3)), 3, 1e-4f);
  MeshData both = Box();
  Join(both, Box(), {{5, 0, 0}, Quat::FromEuler(10, 20, 30), {2, 1, -1}});
  EXPECT_NEAR(VolumeOf(both), 3, 1e-4f);
}

TEST(MeshTest, IncompleteFilesAreRejected) {
  MeshData data = Shapes::Box();
  data.m_bindPoses = {Mat4()};
  data.m_weights.resize(data.m_positions.size());
  data.m_colours.resize(data.m_positions.size(), Colour::Black);
  data.m_submeshes = {{0, 6}, {6, 30}};
  const Buffer file = data.Write();
  const std::optional<MeshData> read = MeshData::Read(file);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Write(), file);

  for (size_t size = 0; size < file.size(); ++size) EXPECT_FALSE(MeshData::Read(Bytes(file).first(size))) << size;
  const auto refuses = [&](auto damage) {
    MeshData damaged = data;
    damage(damaged);
    return !MeshData::Read(damaged.Write());
  };
  EXPECT_TRUE(refuses([](MeshData& m) { m.m_indices.back() = uint32_t(m.m_positions.size()); }));
  EXPECT_TRUE(refuses([](MeshData& m) { m.m_normals.pop_back(); }));
  EXPECT_TRUE(refuses([](MeshData& m) { m.m_weights[0].m_bones[3] = 1; }));
  EXPECT_TRUE(refuses([](MeshData& m) { m.m_submeshes[1] = {~0u, 2}; }));
}

TEST(MeshTest, AssetsLoadTheFileNextToThem) {
  TestApp app;
  Content& content = app.GetContent();
  EXPECT_EQ(content.Load<Mesh>("Meshes/box")->GetBounds().Size(), Vec3::One);
  const Ref<Texture> floor = content.Load<Texture>("Textures/floor");
  EXPECT_EQ(floor->Pixels().size(), size_t(floor->Width() * floor->Height() * 4));
  const ShaderValue* picture = content.Load<Material>("Materials/floor")->Values().Find("colourMap");
  ASSERT_TRUE(picture);
  EXPECT_EQ(std::get<Ref<Texture>>(*picture), floor);
}

TEST(MeshTest, MeshesOnDemandLoadOnFirstUseOrInTheBackground) {
  const std::filesystem::path folder = testing::TempDir() + "/meshes-" + std::to_string(getpid());
  std::filesystem::create_directories(folder);
  const auto write = [&](const std::string& name, float width) {
    std::ofstream(folder / (name + ".json")) << R"({ "type": "Mesh", "isOnDemand": true })";
    std::ofstream(folder / (name + ".mesh")) << TextOf(Shapes::Box({width, 1, 1}).Write());
  };
  for (const char* name : {"late", "ahead", "both"}) write(name, 1);
  TestApp app({.m_step = 0, .m_content = folder});
  const auto load = [&](const char* name) { return app.GetContent().Load<Mesh>(name); };
  const Ref<Mesh> late = load("late"), ahead = load("ahead"), both = load("both");

  const RoutineHandle reading = app.GetWorld().Run(ahead->Prepare()), overtaken = app.GetWorld().Run(both->Prepare());
  const Vec3* points = both->Data().m_positions.data();
  while (reading || overtaken) app.Frame();
  EXPECT_EQ(both->Data().m_positions.data(), points);

  for (const char* name : {"late", "ahead"}) write(name, 2);
  EXPECT_EQ(late->GetBounds().Size().x, 2);
  EXPECT_EQ(ahead->GetBounds().Size().x, 1);
  std::filesystem::remove_all(folder);
}

}  // namespace
