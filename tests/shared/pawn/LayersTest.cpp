#include "base/utils/LayerInfo.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/physics/CharacterController.h"
#include "engine/type/Types.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"

#include <gtest/gtest.h>

using namespace Zanter;
using namespace Engine;

namespace {

/// Skaters who are alive, dead or ghosts stand on the floor, and pass through each other.
TEST(LayersTest, SkatersCollideWithTheFloorButNotWithEachOther) {
  AddEngineTypes(g_types);
  SteppedClock clock;
  World world(clock);
  world.Provide(std::make_shared<Content>("content"));
  const Ref<Node> floor = world.Create("Floor");
  floor->SetLayer(LayerInfo::WorldLayerID);
  floor->Add<BoxCollider>()->SetSize({100, 2, 100});

  std::vector<CharacterController*> skaters;
  for (const int layer : {LayerInfo::PlayerLayerID, LayerInfo::DeathLayerID, LayerInfo::GhostLayerID}) {
    const Ref<Node> skater = world.Create("Skater");
    skater->SetLayer(layer);
    skater->SetPosition({0, 1, float(skaters.size()) * 2});
    skaters.push_back(skater->Add<CharacterController>());
  }
  for (CharacterController* skater : skaters) {
    const float start = skater->GetNode().Position().z;
    for (int tick = 0; tick < 60; ++tick) skater->Move({0, -0.1f, 0.1f});
    EXPECT_TRUE(skater->IsGrounded());
    EXPECT_NEAR(skater->GetNode().Position().y, 1, 0.01f);
    EXPECT_NEAR(skater->GetNode().Position().z, start + 6, 0.01f);
    skater->GetNode().SetPosition({0, 1, start});
  }
}

}  // namespace
