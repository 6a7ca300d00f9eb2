#include "engine/physics/Physics.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/geometry/Shapes.h"
#include "engine/physics/Body.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Trigger.h"
#include "engine/render/Renderer.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

using namespace Engine;

namespace {

struct PhysicsTest : testing::Test {
  PhysicsTest() {
    AddContentTypes(g_types);
    AddPhysicsTypes(g_types);
    Write("Global/layers.json", R"({ "type": "Layers", "names": ["World", "Player", "Ghost"],
                                     "collide": { "World": ["World", "Player"], "Ghost": ["Ghost"] } })");
    m_world.Provide(m_content);
  }
  ~PhysicsTest() override { std::filesystem::remove_all(m_folder); }
  void Write(const char* file, std::string_view text) {
    std::filesystem::create_directories((m_folder / file).parent_path());
    std::ofstream(m_folder / file) << text;
  }

  const std::filesystem::path m_folder =
      std::filesystem::temp_directory_path() /
      ("physics-" + std::to_string(getpid()) + "-" + testing::UnitTest::GetInstance()->current_test_info()->name());
  SteppedClock m_clock;
  Content m_content{m_folder};
  World m_world{m_clock};
  const Ray m_down{{0, 50, 0}, -Vec3::Up};

  Physics& GetPhysics() { return Physics::Of(m_world); }
  Ref<Node> Make(const char* name, Vec3 position = {}) { return m_world.Create(name, {.m_pose = Pose{position, {}}}); }
  BoxCollider* MakeBox(const char* name, Vec3 position, Vec3 size) {
    auto* box = Make(name, position)->Add<BoxCollider>();
    box->SetSize(size);
    return box;
  }
  void Run(float seconds) {
    for (float time = 0; time < seconds; time += 1 / 60.0f) {
      m_clock.Advance(1 / 60.0);
      m_world.Frame();
    }
  }
};

TEST_F(PhysicsTest, CollidersFollowTheirNodes) {
  const Ref<Node> lift = Make("Lift"), other = Make("Other", {0, 7, 0});
  Node* cabin = lift->AddChild("Cabin");
  auto* box = cabin->Add<BoxCollider>();
  const auto top = [&] {
    const auto hit = GetPhysics().Raycast(m_down, 100);
    return hit ? hit->m_point.y : -99;
  };
  EXPECT_FLOAT_EQ(top(), 0.5f);
  lift->SetPosition({0, 10, 0});
  EXPECT_FLOAT_EQ(top(), 10.5f);
  lift->SetLocalScale({1, 4, 1});
  EXPECT_FLOAT_EQ(top(), 12);
  cabin->SetParent(*other, Keeping::LocalPose);
  EXPECT_FLOAT_EQ(top(), 7.5f);
  other->SetPosition({0, 3, 0});
  EXPECT_FLOAT_EQ(top(), 3.5f);
  cabin->SetLayer(5);
  EXPECT_FALSE(GetPhysics().Raycast(m_down, 100, {.m_layers = ~(1u << 5)}));

  other->SetActive(false);
  EXPECT_FLOAT_EQ(top(), -99);
  other->SetPosition({0, 20, 0});
  EXPECT_FLOAT_EQ(box->GetBounds().m_max.y, 20.5f);
  other->SetActive(true);
  EXPECT_FLOAT_EQ(top(), 20.5f);
  Destroy(other);
  Run(0.1f);
  EXPECT_FLOAT_EQ(top(), -99);
}

TEST_F(PhysicsTest, CharacterControllersRespectLayersAndIgnoredColliders) {
  MakeBox("Floor", {0, -0.5f, 0}, {50, 1, 50});
  BoxCollider* door = MakeBox("Door", {0, 1, 4}, {5, 2, 0.2f});
  auto* walker = Make("Skater")->Add<CharacterController>();
  auto* other = Make("Other", {0, 0, 2})->Add<CharacterController>();
  for (CharacterController* one : {walker, other}) one->GetNode().SetLayer(1);

  const auto walk = [&] {
    walker->GetNode().SetPosition({});
    for (int i = 0; i < 60; ++i) walker->Move({0, -0.1f, 0.1f});
    return walker->GetNode().Position().z;
  };
  EXPECT_NEAR(walk(), 3.55f, 0.01f);  // passes through the other skater, and stops at the door
  EXPECT_TRUE(walker->IsGrounded());
  other->GetNode().SetLayer(0);
  EXPECT_NEAR(walk(), 1.3f, 0.01f);
  other->SetEnabled(false);
  walker->Ignore(door);
  EXPECT_NEAR(walk(), 6, 0.01f);
  door->SetEnabled(false);
  door->SetEnabled(true);
  EXPECT_NEAR(walk(), 6, 0.01f);
  walker->Ignore(door, false);
  EXPECT_NEAR(walk(), 3.55f, 0.01f);
}

TEST_F(PhysicsTest, TriggersReportEnteringAndLeaving) {
  std::string trace;
  BoxCollider* zone = MakeBox("Zone", {5, 0, 0}, {2, 2, 2});
  zone->SetTrigger(true);
  auto* trigger = zone->GetNode().Add<Trigger>();
  trigger->m_entered.Add(Bind(trigger, [&](Ref<Collider> who) { trace += "+" + who->GetNode().Name(); }));
  trigger->m_left.Add(Bind(trigger, [&](Ref<Collider> who) { trace += who ? "-" + who->GetNode().Name() : "-gone"; }));
  const Ref<Node> a = Make("a"), b = Make("b", {5, 0, 0});
  a->Add<CharacterController>();
  b->Add<SphereCollider>();
  const auto after = [&](auto act) {
    act();
    Run(0.05f);
    return std::exchange(trace, {});
  };
  EXPECT_EQ(after([] {}), "+b");
  EXPECT_EQ(after([&] { a->SetPosition({4, 0, 0}); }), "+a");
  EXPECT_EQ(trigger->Inside().size(), 2u);
  EXPECT_EQ(after([] {}), "");
  EXPECT_EQ(after([&] { a->SetPosition({0, 0, 0}); }), "-a");
  EXPECT_EQ(after([&] { Destroy(b); }), "-gone");
  EXPECT_EQ(after([&] { zone->GetNode().SetPosition({0, 0, 0}); }), "+a");
  EXPECT_EQ(after([&] { trigger->SetEnabled(false); }), "");
  EXPECT_EQ(after([&] { trigger->SetEnabled(true); }), "+a");
  trigger->m_left.Add(Bind(a.Get(), [&](Ref<Collider>) { Destroy(zone->GetNode()); }));
  EXPECT_EQ(after([&] { a->SetPosition({9, 9, 9}); }), "-a");
}

TEST_F(PhysicsTest, BodiesFallBounceAndSleep) {
  MakeBox("Floor", {0, -0.5f, 0}, {50, 1, 50});
  const Ref<Node> ball = Make("Ball", {0, 5.5f, 0});
  ball->Add<SphereCollider>();
  auto* body = ball->Add<Body>();
  int bumps = 0;
  float speed = 0;
  body->Collided().Add(Bind(body, [&](const Collision& bump) {
    if (!bumps++) speed = bump.m_speed;
  }));
  Run(0.9f);
  EXPECT_NEAR(ball->Position().y, 5.5f - 9.81f / 2 * 0.81f, 0.15f);
  Run(3);
  EXPECT_EQ(bumps, 1);
  EXPECT_NEAR(speed, std::sqrt(2 * 9.81f * 5), 0.3f);
  EXPECT_NEAR(ball->Position().y, 0.5f, 0.001f);
  EXPECT_TRUE(body->IsSleeping());

  body->AddForce({3, 0, 0}, ForceMode::VelocityChange);
  EXPECT_FALSE(body->IsSleeping());
  Run(2);
  EXPECT_NEAR(ball->Position().x, 9 / (2 * 9.81f * 0.5f), 0.05f);  // stopped by friction

  body->SetKinematic(true);
  ball->SetPosition({0, 5, 0});
  Run(0.5f);
  EXPECT_EQ(ball->Position(), (Vec3{0, 5, 0}));
}

TEST_F(PhysicsTest, LoadsCollidersFromAFile) {
  Write("Arena.json", R"({ "children": [
    { "name": "Floor", "components": [ { "type": "BoxCollider", "size": [20, 1, 20], "centre": [0, -0.5, 0] } ] },
    { "name": "Skater", "position": [1, 3, 1], "layer": "Player",
      "components": [ { "type": "CharacterController", "height": 1.6 } ] } ] })");
  const Ref<Node> arena = m_world.Instantiate(m_content.Load<Node>("Arena"));
  ASSERT_TRUE(arena);
  const Ref<CharacterController> skater = arena->Find<CharacterController>(In::Children);
  for (int i = 0; i < 60; ++i) skater->Move({0, -0.1f, 0});
  EXPECT_EQ(skater->GetNode().Position(), (Vec3{1, 0, 1}));
  EXPECT_NEAR(skater->GetBounds().m_max.y, 1.6f, 1e-5f);
}

/// A ramp from a file collides like its visible mesh, including the scale of its node.
TEST_F(PhysicsTest, LoadsMeshCollidersFromAFile) {
  AddRenderTypes(g_types);
  const MeshData ramp = Shapes::Extruded(std::array<Vec2, 3>{{{0, 0}, {2, 0}, {2, 1}}});  // rises along the z axis
  Write("Meshes/ramp.json", R"({ "type": "Mesh" })");
  Write("Meshes/ramp.mesh", TextOf(ramp.Write()));
  Write("Ramp.json", R"({ "scale": [1, 2, 1], "components": [{ "type": "MeshCollider", "mesh": "Meshes/ramp" }] })");
  const Ref<Node> node = m_world.Adopt(m_content.Build("Ramp"));
  const auto heightAt = [&](float z) {
    const auto hit = GetPhysics().Raycast({{0, 50, z}, -Vec3::Up}, 100);
    return hit ? hit->m_point.y : -99;
  };
  EXPECT_NEAR(heightAt(0.5f), 0.5f, 1e-4f);
  EXPECT_NEAR(heightAt(1.5f), 1.5f, 1e-4f);
  EXPECT_EQ(heightAt(2.5f), -99);
  node->Find<MeshCollider>()->SetMesh({});
  EXPECT_EQ(heightAt(1.5f), -99);
}

}  // namespace
