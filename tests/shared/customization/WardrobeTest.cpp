#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ErrorStreamCapture.h"
#include "tests/common/LogCapture.h"
#include "tests/common/ServerContent.h"

#include <gmock/gmock.h>

using namespace Zanter;
using testing::ElementsAre;
using testing::HasSubstr;
using State = PresetLoader::LoadState;

namespace {

TEST(WardrobeTest, PartsHaveTheirSlots) {
  using enum Parts;
  EXPECT_THAT(Preset::GetCompatiblePartTypes(Presets::Head), ElementsAre(Accessories, Hat, Hair, Helmet));
  EXPECT_THAT(Preset::GetCompatiblePartTypes(Presets::Hands), ElementsAre(Accessories, Glove));
  EXPECT_THAT(Preset::GetCompatiblePartTypes(Presets::Feet), ElementsAre(Accessories, Shoes, Skates));
  EXPECT_EQ(Preset::GetCompatiblePartTypes(Presets::Full).size(), 12u);
  EXPECT_TRUE(Part::IsPartCompatible(Parts(12), Presets::Full));
  EXPECT_FALSE(Part::IsPartCompatible(Parts(12), Presets::Body));
  EXPECT_EQ(Preset::GetPresetType("Feet"), Presets::Feet);
  EXPECT_EQ(Preset::GetPresetType("4"), Presets::Full);
  EXPECT_EQ(Preset::GetPresetType("feet"), std::nullopt);
}

TEST(WardrobeTest, EachPairOfEqualReferencesIsADuplicate) {
  const struct {
    std::vector<std::string> m_parts, m_left;
  } cases[] = {{{"A", "B", "A"}, {"B", "A"}}, {{"A", "A", "A", "B"}, {"B"}}, {{"A"}, {"A"}}, {{}, {}}};
  for (const auto& [parts, left] : cases) {
    Preset preset;
    preset.m_PartsReference = parts;
    preset.RemoveDuplicateParts();
    EXPECT_EQ(preset.m_PartsReference, left);
  }
}

/// A wardrobe that contains some invalid files.
class PresetLoadingTest : public testing::Test {
protected:
  PresetLoadingTest() {
    m_files.Write("Cosmetics/Bundles.json", R"({ "type": "Manifest", "files": {
      "head": "Cosmetics/Presets/Head", "body": "Cosmetics/Presets/Body", "torn": "Cosmetics/Presets/Torn",
      "ghost": "Cosmetics/Presets/Ghost", "top": "Cosmetics/Parts/Jersey", "mixed": "Cosmetics/Presets/Mixed" } })");
    m_files.Write("Cosmetics/Presets/Mixed.json",
                  R"({ "type": "Preset", "PartsReference": ["Cosmetics/Presets/Head"] })");
    m_files.Write("Cosmetics/Presets/Torn.json", R"({ "type": "Preset", "PartsReference": ["Cosmetics/Parts/None"] })");
    m_world.Provide<Content>(m_content);
  }
  void Run() {
    for (int i = 0; i < 12; ++i) m_world.Frame();  // one frame for each level of files that refer to each other
  }
  /// Records the events of a loader and its state at that time.
  void Listen(PresetLoader& loader) {
    loader.OnLoaded.Add(Bind(this, [&] { m_handlers += Format("loaded {0}; ", loader.State()); }));
    loader.OnPartsLoaded.Add(Bind(this, [&] { m_handlers += Format("parts {0}; ", loader.State()); }));
  }

  ContentCopy m_files;
  ServerContent m_content{m_files.Folder()};
  SteppedClock m_clock;
  World m_world{m_clock};
  std::string m_handlers;
};

TEST_F(PresetLoadingTest, RaisesItsEventsOnceForAnyId) {
  const struct {
    const char *m_id, *m_handlers, *m_error;
  } cases[] = {
      {"head", "loaded PresetLoaded; parts PresetPartsLoaded; ", nullptr},
      {"head", "loaded PresetLoaded; parts PresetPartsLoaded; ", nullptr},  // its parts are already loaded
      {"unknown", "loaded PresetLoadFailed; parts PresetLoadFailed; ", nullptr},
      {"Cosmetics/Presets/Head", "loaded PresetLoadFailed; parts PresetLoadFailed; ", nullptr},
      {"../../etc/passwd", "loaded PresetLoadFailed; parts PresetLoadFailed; ", nullptr},
      {"ghost", "loaded PresetLoadFailed; parts PresetLoadFailed; ", "Cosmetics/Presets/Ghost"},
      {"top", "loaded PresetLoadFailed; parts PresetLoadFailed; ", "Cosmetics/Parts/Jersey"},
      {"torn", "loaded PresetLoaded; parts PResetPartsLoadFailed; ", "Cosmetics/Parts/None"},
      {"torn", "loaded PresetLoaded; parts PResetPartsLoadFailed; ", "Cosmetics/Parts/None"},  // loaded a second time
      {"mixed", "loaded PresetLoaded; parts PResetPartsLoadFailed; ",
       "invalid part Cosmetics/Presets/Head, object loaded is of type Preset"},
  };
  for (const auto& [id, told, error] : cases) {
    PresetLoader loader;
    Listen(loader);
    const LogCapture log;
    loader.Load(m_world, id, true);
    EXPECT_EQ(m_handlers, "") << id;
    Run();
    EXPECT_EQ(m_handlers, told) << id;
    if (error) {
      EXPECT_THAT(log.Lines(), HasSubstr(error));
    } else {
      EXPECT_EQ(log.Lines(), "");
    }
    m_handlers.clear();
  }
}

TEST_F(PresetLoadingTest, OnlyTheLastLoadCounts) {
  PresetLoader loader;
  Listen(loader);
  loader.Load(m_world, "head", true);
  loader.Load(m_world, "body", false);
  Run();
  EXPECT_EQ(m_handlers, "loaded PresetLoaded; ");
  EXPECT_EQ(loader.Preset()->m_PresetType, Presets::Body);

  loader.Load(m_world, "head", true);
  for (int i = 0; i < 12 && loader.State() == State::PresetLoading; ++i) m_world.Frame();
  ASSERT_EQ(loader.State(), State::PresetPartsLoading);
  loader.Unload();
  Run();
  EXPECT_EQ(m_handlers, "loaded PresetLoaded; loaded PresetLoaded; ");
  EXPECT_EQ(loader.State(), State::Unloaded);
}

TEST_F(PresetLoadingTest, UnloadingInAListenerStopsFurtherEvents) {
  PresetLoader first, second;
  first.OnPartsLoaded.Add(Bind(&second, [&] { second.Unload(); }));
  first.Load(m_world, "head", true);
  second.Load(m_world, "head", true);
  ErrorStreamCapture errors;
  Run();
  EXPECT_EQ(errors.Take(), "");
  EXPECT_EQ(second.State(), State::Unloaded);
}

TEST_F(PresetLoadingTest, TwoLoadersShareOnePreset) {
  PresetLoader first, second;
  Listen(first);
  Listen(second);
  first.Load(m_world, "body", true);
  second.Load(m_world, "body", true);
  Run();
  EXPECT_EQ(m_handlers, "loaded PresetLoaded; loaded PresetLoaded; parts PresetPartsLoaded; parts PresetPartsLoaded; ");
  EXPECT_EQ(first.Preset(), second.Preset());
  EXPECT_EQ(first.Preset()->GetPart(Parts::KneePad), first.Preset()->GetParts().back());
}

TEST_F(PresetLoadingTest, LoadsAllPartsBeforeShowingTheSkater) {
  SpawnInfoMessageData pawn;
  pawn.m_OnPresetsAndPartsLoaded.Add(Bind(this, [this](SpawnInfoMessageData&) { m_handlers += "ready "; }));
  pawn.LoadPresetAndParts(m_world);
  EXPECT_EQ(m_handlers, "ready ");  // there is nothing to load, so the event is raised immediately

  pawn.m_custom.m_Presets.m_Head.m_BundleId = "head";
  pawn.m_custom.m_Presets.m_Body.m_BundleId = "torn";
  pawn.m_custom.m_Presets.m_Hands.m_BundleId = "unknown";
  pawn.m_custom.m_Presets.m_Feet.m_BundleId = "body";
  pawn.LoadPresetAndParts(m_world);
  const SpawnInfoMessageData copy = pawn;
  Run();
  EXPECT_EQ(m_handlers, "ready ready ");
  ASSERT_EQ(pawn.m_presets.size(), 2u);
  EXPECT_EQ(pawn.m_presets[0]->Path(), "Cosmetics/Presets/Head");
  EXPECT_EQ(pawn.m_presets[1]->Path(), "Cosmetics/Presets/Body");

  auto leaving = std::make_unique<SpawnInfoMessageData>(pawn);
  leaving->LoadPresetAndParts(m_world);
  leaving.reset();
  Run();
}

TEST_F(PresetLoadingTest, ListenersCanDestroyTheLoader) {
  std::unique_ptr<PresetLoader> loader;
  for (Event<> PresetLoader::*event : {&PresetLoader::OnLoaded, &PresetLoader::OnPartsLoaded}) {
    for (const char* id : {"head", "torn", "unknown"}) {
      loader = std::make_unique<PresetLoader>();
      (*loader.*event).Add(Bind(this, [&] { loader = nullptr; }));
      loader->Load(m_world, id, true);
      Run();
      EXPECT_FALSE(loader) << id;
    }
  }
}

}  // namespace
