// Assets that are found by a name in the code, where no check of the content sees it.
#include "client/game/audio/presets/ArenaAudioSettings.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/GameContent.h"
#include "tests/common/WrittenContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(ClientAssetsTest, AnArenasSoundsAreTheFirstWithItsExactName) {
  GameContent content;
  WrittenContent written(content);
  const auto settings = written.Write<ArenaAudioSettings>(R"({ "type": "ArenaAudioSettings", "AnnouncerPerArenas": [
      { "ArenaName": "Yard2", "ArenaEnvironmentAudio": { "EmittersPoolSize": 1 } },
      { "ArenaName": "Yard", "ArenaEnvironmentAudio": { "EmittersPoolSize": 2 } },
      { "ArenaName": "Yard", "ArenaEnvironmentAudio": { "EmittersPoolSize": 3 } } ] })");
  EXPECT_EQ(settings->GetArenaEnvironmentAudio("Yard").m_EmittersPoolSize, 2);
  EXPECT_EQ(settings->GetArenaEnvironmentAudio("yard").m_EmittersPoolSize, 0);
}

TEST(ClientAssetsTest, ASurfaceNamesTheEffectOfTurningOnIt) {
  ContentCopy copy;
  copy.Write("EnumMapper/Generated/CollisionSurfaceTypeMap.json", R"({ "type": "CollisionSurfaceTypeMap", "data": {
      "Wood": { "PlantAndTurnVFX": { "ZanterFxTemplate": "Templates/Effects/Dust", "PoolSize": 3 } } } })");
  GameContent content(copy.Folder());
  SteppedClock clock;
  World world(clock);
  world.Provide<Content>(content);
  const FXPoolInfo& dust = CollisionSurfaceTypeMap::GetValue(world, CollisionSurfaceType::Wood).m_PlantAndTurnVFX;
  ASSERT_TRUE(dust.m_ZanterFxTemplate);
  EXPECT_EQ(dust.m_ZanterFxTemplate->GetNode().Name(), "Dust");
  EXPECT_EQ(dust.m_PoolSize, 3);
  EXPECT_THROW(CollisionSurfaceTypeMap::GetValue(world, CollisionSurfaceType::Steel), std::out_of_range);
}

}  // namespace
