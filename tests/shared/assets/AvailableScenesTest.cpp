#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "shared/SharedTypes.h"
#include "shared/assets/ArenaDescriptor.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/assets/GlobalConfigsAsset.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(AvailableScenesTest, TheCatalogueListsMenusAndArenas) {
  AddSharedTypes(g_types);
  g_types.Skip(ClientTypeNames());
  Content content("content", Content::Mode::Strict);
  const Ref<AvailableScenesData> scenes = AvailableScenesData::GetOrLoadAsset(content);
  ASSERT_TRUE(scenes) << testing::PrintToString(content.Problems());
  EXPECT_TRUE(scenes->IsMenuScene("hud") && scenes->IsMenuScene("ENDMATCH") && scenes->IsMenuScene("Menu"));
  EXPECT_FALSE(scenes->IsMenuScene("Map_Yard") || scenes->IsMenuScene(""));
  const ArenaSceneData& yard = scenes->ArenaScenesDatas().at(0);
  EXPECT_EQ(yard.Name(), "Map_Yard");
  EXPECT_EQ(yard.m_subSceneData.at(0).Name(), "Map_Yard_Surroundings");
  EXPECT_EQ(yard.m_gameModeBluePrintDatas.at(0).Name(), "Domination");

  EXPECT_TRUE(content.Load<GlobalConfigsAsset>("Global/GlobalConfigs")) << testing::PrintToString(content.Problems());
  Content empty("tests");
  EXPECT_FALSE(AvailableScenesData::GetOrLoadAsset(empty));
}

TEST(AvailableScenesTest, AnArenaIsNamedAfterItsFile) {
  const std::pair<std::string, std::string> table[] = {
      {"Scenes/Map_Yard.json", "Map_Yard"},
      {"Scenes\\Old\\Map.1.json", "Map.1"},
      {"Map.json", "Map.json"},
      {"Scenes.old/Map", "Map"},
      {"Scenes/", ""},
  };
  for (const auto& [path, name] : table) EXPECT_EQ(ArenaSceneData(path).Name(), name);
}

TEST(AvailableScenesTest, ABuildContainsTheSelectedArenasAndThoseForPlayers) {
  ArenaDescriptor arena;
  EXPECT_TRUE(arena.IncludedInBuild({}));
  arena.m_TestArt = arena.m_GameMode = true;
  EXPECT_TRUE(arena.IncludedInBuild({.m_IncludeGameModeArenas = true}));
  EXPECT_FALSE(arena.IncludedInBuild({.m_IncludeTestUIArenas = true}));
}

}  // namespace
