// Assets that the code loads by name. The content check can't find mistakes in these names.
#include "base/utils/LayerInfo.h"
#include "base/utils/Utils.h"
#include "client/game/audio/presets/ArenaAudioSettings.h"
#include "client/game/audio/presets/PlayerAudioManager.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundBank.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/GameContent.h"
#include "tests/common/WrittenContent.h"

#include <gtest/gtest.h>
#include <set>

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

TEST(ClientAssetsTest, BlocksAreMadeOfWhatTheyShow) {
  GameContent content;
  SteppedClock clock;
  World world(clock);
  world.Provide<Content>(content);
  using enum CollisionSurfaceType;
  for (const auto& [block, type] : {std::pair("Block", Concrete), std::pair("WoodBlock", Wood),
                                    std::pair("SteelBlock", Steel), std::pair("StoneBlock", Stone)}) {
    const Ref<Node> floor = world.Instantiate(content.Load<Node>(std::string("Templates/Arena/") + block));
    const auto hit = GroundSurface::Cast(world, {{0, 2, 0}, -Vec3::Up}, 3);
    ASSERT_TRUE(hit) << block;
    EXPECT_EQ(Utils::GetCollisionSurfaceTypeAtCol(*hit), type) << block;
    DestroyNow(*floor);
  }
}

TEST(ClientAssetsTest, EveryFloorHasASurface) {
  GameContent content;
  for (const char* arena : {"Scenes/Map_Yard", "Scenes/Map_Fortress", "Scenes/Map_Gym"}) {
    int count = 0;
    for (const Ref<BoxCollider>& box : content.Load<Node>(arena)->FindAll<BoxCollider>()) {
      if (box->GetNode().Layer() != LayerInfo::WorldLayerID) continue;
      EXPECT_TRUE(box->GetNode().Find<CollisionSurfacesContainer>(In::Children))
          << arena << " " << box->GetNode().Name();
      ++count;
    }
    EXPECT_GT(count, 0) << arena;
  }
}

/// A sound switch with a value for which there is no take would silence the sound.
TEST(ClientAssetsTest, SoundsHaveVariationsForEachGroundAndWeapon) {
  GameContent content;
  std::map<std::string, std::set<std::string>> values;
  const auto add = [&](const Tessaryn::Sound::SoundSwitch& value) { values[value.m_groupID].insert(value.m_ID); };
  for (const auto& [type, surface] : CollisionSurfaceTypeMap::Value(content)->Data()) add(surface.m_SoundSwitchValue);
  for (const auto& character : content.LoadAll<PawnDescriptor>("PawnDescriptors")) {
    const auto sounds = character->m_ThirdPersonVisualTemplate->Find<CharacterSoundComponent>();
    ASSERT_EQ(sounds->m_InstigatorSwitches.size(), 1u) << character->Path();
    add(sounds->m_InstigatorSwitches.front());
  }
  ASSERT_EQ(values.size(), 2u);
  for (const Ref<SoundBank>& bank : content.LoadAll<SoundBank>("Sounds")) {
    for (const SoundDefinition& sound : bank->m_sounds) {
      const auto group = values.find(sound.m_takes.front().m_group);
      for (const std::string& value : group == values.end() ? std::set<std::string>() : group->second) {
        EXPECT_GE(std::ranges::count(sound.m_takes, value, &SoundTake::m_value), 2) << sound.m_name << " " << value;
      }
    }
  }
}

}  // namespace
