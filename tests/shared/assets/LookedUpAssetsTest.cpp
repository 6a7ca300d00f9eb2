// Assets that are found by a path or a name in the code, where no check of the content sees it.
#include "base/results/ResultErrorUIMap.h"
#include "client/game/audio/presets/ArenaAudioSettings.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/GameContent.h"
#include "tests/common/WrittenContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(LookedUpAssetsTest, ThePawnsAttributesAreThoseOfTheGlobalConfiguration) {
  GameContent content;
  const auto configs = content.Load<GlobalConfigsAsset>("Global/GlobalConfigs");
  ASSERT_TRUE(configs->m_protoAttributesAsset && configs->m_droneAttributesAsset);
  EXPECT_EQ(ProtoAttributesAsset::GetProtoAttributesAsset(content), configs->m_protoAttributesAsset);
  EXPECT_EQ(DroneAttributesAsset::GetDroneAttributesAsset(content), configs->m_droneAttributesAsset);
}

TEST(LookedUpAssetsTest, AnErrorsDescriptionIsFoundByItsCode) {
  ContentCopy copy;
  copy.Write("EnumMapper/Generated/ResultErrorUIMap.json", R"({ "type": "ResultErrorUIMap", "data": {
      "NetworkFlow_ConnectionTimeout": { "DescriptionTevraID": 12, "DebugDescription": "no answer" } } })");
  GameContent content(copy.Folder());
  const ResultErrorUIData* found =
      ResultErrorUIMap::GetValue(content, ZanterResult::Code::NetworkFlow_ConnectionTimeout);
  ASSERT_TRUE(found);
  EXPECT_EQ(std::tie(found->m_DescriptionTevraID, found->m_DebugDescription), std::tuple(12, "no answer"));
  EXPECT_FALSE(ResultErrorUIMap::GetValue(content, ZanterResult::Code::Module_Matchmaking_CodeFailed));
}

TEST(LookedUpAssetsTest, AnArenasSoundsAreTheFirstWithItsExactName) {
  GameContent content;
  WrittenContent written(content);
  const auto settings = written.Write<ArenaAudioSettings>(R"({ "type": "ArenaAudioSettings", "AnnouncerPerArenas": [
      { "ArenaName": "Yard2", "ArenaEnvironmentAudio": { "EmittersPoolSize": 1 } },
      { "ArenaName": "Yard", "ArenaEnvironmentAudio": { "EmittersPoolSize": 2 } },
      { "ArenaName": "Yard", "ArenaEnvironmentAudio": { "EmittersPoolSize": 3 } } ] })");
  EXPECT_EQ(settings->GetArenaEnvironmentAudio("Yard").m_EmittersPoolSize, 2);
  EXPECT_EQ(settings->GetArenaEnvironmentAudio("yard").m_EmittersPoolSize, 0);
}

TEST(LookedUpAssetsTest, ASurfaceNamesTheEffectOfTurningOnIt) {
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
