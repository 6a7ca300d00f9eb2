#include "client/root/ClientTypes.h"
#include "client/root/devtools/checks/ContentCheck.h"
#include "engine/app/AppOptions.h"
#include "engine/app/EngineTypes.h"
#include "engine/type/Types.h"
#include "tests/common/ContentCopy.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Engine;
using namespace Zanter;

namespace {

TEST(ContentCheckTest, NamesFileFieldAndReason) {
  AddEngineTypes(g_types);
  AddClientTypes(g_types);
  const struct {
    std::string m_file, m_text, m_fault;
  } table[] = {
      {"Scenes/Menu.json", R"({ "components": [{ "type": "Menu", "colour": 1 }] })",
       "Scenes/Menu.json:1:46: Menu has no field called colour"},
      {"Scenes/Main.json", R"({ "components": [{ "type": "Main" }] })",
       "Scenes/Main.json:1:18: Main.soundController: no child of that name is a SoundController"},
      {"Sounds/Sets/Music.json", R"({ "type": "MusicSoundSet", "MusicMenu": { "ID": "Music_Polka" } })",
       "Sounds/Sets/Music.json: no sound bank has Music_Polka"},
      {"Templates/Door.json", "{}", "Templates/Door.json: nothing refers to this file"},
      {"EffectLists/Start_Timer.json", "{}",
       "EffectLists/Start_Timer.json: file names in this folder may contain only lower-case letters and digits"},
      {"PawnSettings/old/fencer.json", "{}", ""},
      {"Templates/Arena/Bell.json", R"({ "components": [{ "type": "ScreenMainMenu" }] })",
       "Templates/Arena/Bell.json:1:18: there is no component called \"ScreenMainMenu\" on the game server (classes of "
       "the client are listed in shared/ClientTypeNames.cpp)"},
      {"Global/layers.json", R"({ "type": "Layers", "names": ["Default", "World"] })",
       "Global/layers.json: names: Player must have index 1"},
      {"AvailableScenesData/AvailableScenesData.json",
       R"({ "type": "AvailableScenesData", "arenaScenesDatas": [{ "path": "Scenes/Menu" }] })",
       "AvailableScenesData/AvailableScenesData.json: arenaScenesDatas: Scenes/Menu is no scene with an Arena"},
      {"Scenes/Map_Fortress.json", R"({ "components": [{ "type": "Arena" }] })",
       "Scenes/Map_Fortress.json: there is no blueprint for Tutorial"},
      {"Scenes/Map_Fortress.json",
       R"({ "components": [{ "type": "Arena" }, { "type": "HealthPickup" }, { "type": "HealthPickup" }] })",
       "Scenes/Map_Fortress.json: Map_Fortress needs another name, as its id is taken"},
      {"Cosmetics/Presets/Head.json",
       R"({ "type": "Preset", "PartsReference": ["Cosmetics/Parts/StreetHelmet", "None"] })",
       "Cosmetics/Presets/Head.json: None is no part"},
      {"Cosmetics/Presets/Hands.json",
       R"({ "type": "Preset", "PresetType": "Hands", "PartsReference": ["Cosmetics/Parts/WristGuards", "Cosmetics/Parts/Jersey"] })",
       "Cosmetics/Parts/Jersey.json: a preset for Hands has this part"},
      {"Gameplay/Pools/Abilities.json", R"({ "type": "AbilityPoolSettings" })",
       "PawnSettings/archer.json: no pool has room for Abilities/death"},
      {"Gameplay/Pools/ArcherVisuals.json", R"({ "type": "NetworkedTemplatePoolSettings" })",
       "PawnSettings/archer.json: no pool has room for the visual ArcherTrap"},
      {"Abilities/dodge.json", R"({ "type": "BasicAbilityData" })",
       "Abilities/dodge.json: without an animation phase, other players don't see it"},
      {"Texts/German/game.json", R"({ "123": "Sieg" })", "Texts/German/: line 124 is missing (see SCOREBOARD_DEFEAT)"},
      {"Texts/English/more.json", R"({ "123": "Won" })", "Texts/English/more.json: this language has line 123 already"},
      {"Texts/German/game.json", R"({ "175": "{1} erobert" })",
       "Texts/German/game.json: line 175 has other arguments than in another language"},
      {"Gallery/Bound.json",
       R"({ "children": [{ "name": "score", "components": [{ "type": "IntToTextBinder", "bindings": ["IGalleryDataManager.Health"] }] }] })",
       "Gallery/Bound.json: score:IntToTextBinder: slot \"Text\", IGalleryDataManager.Health: Health is a Single, "
       "where a Int32 is needed"},
      {"Gallery/Bound.json",
       R"({ "components": [{ "type": "StringToTextBinder", "bindings": ["IHelperFunctions.StringFormatInt1('{1} points', 3))"
       R"("] }] })",
       "Gallery/Bound.json: StringFormatInt1: the format \"{1} points\" doesn't fit its values"},
      {"Gallery/Bound.json",
       R"({ "components": [{ "type": "Canvas" }], "children": [{ "name": "score", "components": [{ "type": "IntToTextBinder", "bindings": ["1"] }] }] })",
       "Gallery/Bound.json: score:IntToTextBinder has no model view above it"},
      {"Gallery/Line.json", R"({ "components": [{ "type": "LocalizedUIText", "LocalizedID": 99999 }] })",
       "Texts/English/: line 99999 is missing (see Gallery/Line.json)"},
  };
  const std::string generated = AppOptions::Parse({}).m_generated;
  EXPECT_THAT(ContentCheck("content", generated).Faults(), testing::IsEmpty());
  for (const auto& [file, text, fault] : table) {
    ContentCopy content;
    content.Write(file, text);
    const ContentCheck check(content.Folder(), generated);
    if (fault.empty()) {
      EXPECT_THAT(check.Faults(), testing::IsEmpty());
    } else {
      EXPECT_THAT(check.Faults(), testing::Contains(fault));
    }
  }
}

TEST(ContentCheckTest, AnErrorInAScreenIsReportedOnce) {
  AddEngineTypes(g_types);
  AddClientTypes(g_types);
  ContentCopy content;
  content.Write("Templates/Screens/Career.json", R"({ "components": [{ "type": "ScreenCareer", "colour": 1 }] })");
  EXPECT_THAT(ContentCheck(content.Folder(), AppOptions::Parse({}).m_generated).Faults(), testing::SizeIs(1));
}

}  // namespace
