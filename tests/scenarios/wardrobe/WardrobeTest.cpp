#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/game/vfx/rendering/ArenaLights.h"
#include "client/ui/flow/social/UIControllerGroup.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/wardrobe/WardrobeFixture.h"

namespace {

constexpr const char* DefaultClothes =
    "StreetHelmet JerseyAverageFemale TrousersAverageFemale KneePadsAverageFemale WristGuardsAverageFemale "
    "InlineSkates ";

Node& CameraOf(Menu::MenuSetup setup) { return Menu::Get()->GetSetup(setup)->SetupCamera()->GetNode(); }

/// Takes small pictures of the stage without the UI, while all animations are stopped.
struct StagePictures {
  explicit StagePictures(Client& client) : m_client(client), m_renderer(Renderer::Of(client.GetWorld())) {
    client.GetDevice().SetScreen({480, 270}, false);
    Main::Instance->GraphicsOptionsManager()->SetQualityLevel(0);
    client.RunFrames(2);
    for (const auto& flicker : Menu::Get()->GetNode().FindAll<LightFlicker>()) flicker->SetEnabled(false);
    Menu::Get()->Player()->Child("mainAnimator")->Find<Animator>()->m_speed = 0;
  }
  Picture Take() {
    m_client.RunFrames(6);
    Menu::Get()->PlayerCustomizer()->SyncAnimationPlayback();
    m_renderer.Capture();
    return m_renderer.Read(*Menu::Get()->SceneRenderTexture()).value();
  }
  Client& m_client;
  Renderer& m_renderer;
};

/// Returns the lowest and the highest row in which two pictures differ, in metres above the floor below the skater.
Vec2 HeightsThatDiffer(const Picture& a, const Picture& b, const Camera& camera) {
  const float floor = camera.GetView().ToViewport({}).y, metre = camera.GetView().ToViewport(Vec3::Up).y - floor;
  Vec2 range{9, -9};
  for (size_t i = 0; i < a.m_pixels.size(); ++i) {
    if (std::abs(a.m_pixels[i] - b.m_pixels[i]) < 24) continue;
    const float height = (1 - float(i / 4 / size_t(a.m_width)) / float(a.m_height) - floor) / metre;
    range = {Min(range.x, height), Max(range.y, height)};
  }
  return range;
}

TEST(WardrobeTest, PlayersDressByKeysAndTheirClothesSurviveARestartAndReachTheMatch) {
  std::string profile;
  {
    MenuSession session;
    const LogCapture log;
    EXPECT_EQ(session.Worn(), DefaultClothes);
    session.Play("+ click btnWardrobe\n+ wait PlayerCustomization\n+0.4 Right tap");
    EXPECT_THAT(session.Worn(), HasSubstr("VisorHelmet"));
    EXPECT_EQ(session.Equipped(Presets::Head), "PS_Head_Default");  // the part was only tried on
    EXPECT_TRUE(session.m_client.Shows("Wear"));
    session.Play("+ Enter tap");
    EXPECT_FALSE(session.m_client.Shows("Wear")) << "already worn";
    session.Play("+ PageDown tap\n+ Right tap\n+ click btnEquip\n+ click ChubbyMale\n+ PageDown tap\n+ Right tap");
    EXPECT_THAT(session.Worn(), HasSubstr("PaddedGlovesChubbyMale"));
    session.Play("+ Escape down\n+0.5 Escape up\n+ wait MainMenu");
    EXPECT_FALSE(ScreenManager::Get()->GetScreenOnLayer(ScreenLayer::Popup));
    EXPECT_EQ(Canvases::Of(session.m_client.GetWorld()).m_selection.Get()->Name(), "btnWardrobe");
    EXPECT_EQ(session.Worn(),
              "VisorHelmet HoodieChubbyMale ShortsChubbyMale KneePadsChubbyMale WristGuardsChubbyMale InlineSkates ");
    EXPECT_THAT(log.Errors(), IsEmpty());
    profile = session.m_client.GetFiles().Read("local/profile.json").m_bytes;
  }
  MenuSession session(false, profile);
  EXPECT_THAT(session.Worn(), testing::StartsWith("VisorHelmet HoodieChubbyMale"));

  // The server sends the same data to all players. Their clients use it to dress the skaters on the podium.
  ASSERT_TRUE(Main::Instance->ClientFlow().LaunchStandardMatchmaking());
  ASSERT_TRUE(session.m_match.RunUntil([] { return LocalMatch::LocalPawn(); }));
  const auto record = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos.front();
  EXPECT_EQ(record->m_custom.m_Presets.m_Head.m_BundleId, "PS_Head_Visor");
  const MatchPlayerModelData* model = Main::Instance->PlayerModelLoader().GetPlayerModel(*record);
  ASSERT_TRUE(model);
  EXPECT_EQ(model->m_playerModel->FindAll<SkinnedModel>().size(), 1u);
  EXPECT_EQ(model->m_midTone, Colour::Parse("#6E3522"));  // the colour of the hoodie

  // In the match, they wear the gear of their class, but their skin has the same colour.
  const Node& arms = *LocalMatch::LocalPawn()->ProtoBB().CurrentProtoVisual();
  EXPECT_EQ(arms.Child("Body")->Find<SkinnedModel>()->GetMaterial(1)->Path(), "Materials/Looks/skin-light");
}

TEST(WardrobeTest, ItOpensWithTheOutfitThatThePlayerWears) {
  MenuSession session;
  const std::string open = "+ click btnWardrobe\n+ wait PlayerCustomization\n+0.4 ";
  session.Play(open + "PageUp tap\n+ Right tap\n+ Enter tap\n+ Escape down\n+0.5 Escape up\n+ wait MainMenu");
  session.Play(open + "see Ranger");
  EXPECT_EQ(session.Equipped(Presets::Full), "PS_Full_Ranger");
  EXPECT_THAT(session.Worn(), testing::StartsWith("CapAndPonytail Vest"));
  EXPECT_FALSE(session.m_client.Shows("Wear"));
}

/// The file is checked without leaving the wardrobe, as if the game were killed there.
TEST(WardrobeTest, EachChoiceIsSavedAtOnceButNothingThatWasOnlyTriedOn) {
  MenuSession session;
  const auto saved = [&] { return session.m_client.GetFiles().Read("local/profile.json").m_bytes; };
  session.Play("+ click btnWardrobe\n+ wait PlayerCustomization\n+0.4 Right tap");
  EXPECT_THAT(saved(), testing::Not(HasSubstr("PS_Head_Visor")));
  session.Play("+ Enter tap");
  EXPECT_THAT(saved(), HasSubstr("PS_Head_Visor"));
  session.Play("+ click ChubbyMale");
  EXPECT_THAT(saved(), HasSubstr(R"("BodyType":4)"));
}

TEST(WardrobeTest, EachItemChangesThePictureInItsSlotAndFiftyQuickChangesLeaveNothingBehind) {
  MenuSession session(true);
  StagePictures pictures(session.m_client);
  UiPlayerCustomizerHelper& skater = *Menu::Get()->PlayerCustomizer();
  const Camera& camera = *CameraOf(Menu::MenuSetup::MainMenu).Find<Camera>();
  const Picture plain = pictures.Take();

  // Expected range for each slot.
  const Vec2 heights[] = {{1.25f, 2.2f}, {0, 1.8f}, {0.5f, 1.5f}, {-0.2f, 0.5f}, {-0.2f, 2.2f}};
  const auto& owned = session.m_client.GetContent().Load<LocalInventory>(LocalInventory::AssetPath)->m_items;
  for (const LocalInventory::Entry& item : owned) {
    if (item.m_bundleId.ends_with("Default")) continue;
    skater.UpdatePresetVisual({{item.m_slot, item.m_bundleId}});
    const Vec2 changed = HeightsThatDiffer(plain, pictures.Take(), camera), allowed = heights[size_t(item.m_slot)];
    EXPECT_TRUE(allowed.x <= changed.x && changed.x < changed.y && changed.y <= allowed.y)
        << item.m_bundleId << " changes " << changed.x << " to " << changed.y;
  }

  skater.UpdatePresetVisual({{Presets::Head, "PS_Head_Cap"}});
  const Picture last = pictures.Take();
  session.m_client.Mark();
  for (size_t i = 0; i < 50; ++i) {
    const LocalInventory::Entry& item = owned[i * 7 % owned.size()];
    skater.UpdatePresetVisual({{item.m_slot, item.m_bundleId}});
    session.m_client.RunFrames(int(i % 3));
    if (i % 10 == 5) pictures.m_renderer.Capture();
  }
  skater.UpdatePresetVisual({{Presets::Head, "PS_Head_Cap"}});
  EXPECT_EQ(pictures.Take().m_pixels, last.m_pixels);
  EXPECT_EQ(session.m_client.Growth(), "");
}

TEST(WardrobeTest, AnOutfitReplacesAllSlotsAndTheSkaterIsNeverHalfDressed) {
  MenuSession session;
  UiPlayerCustomizerHelper& skater = *Menu::Get()->PlayerCustomizer();
  const auto show = [&](Presets slot, const char* bundleId) {
    skater.UpdatePresetVisual({{slot, bundleId}});
    bool wasHidden = false;
    for (int frame = 0; frame < 6; ++frame, session.m_client.Frame()) {
      const bool isShown = Menu::Get()->Player()->Child("AverageFemale")->IsActive();
      wasHidden |= !isShown;
      EXPECT_TRUE(!isShown || session.Worn().find("KneePads") != std::string::npos) << bundleId;
    }
    return wasHidden;
  };
  EXPECT_FALSE(show(Presets::Head, "PS_Head_Crest"));
  EXPECT_TRUE(show(Presets::Full, "PS_Full_Ranger"));
  EXPECT_FALSE(show(Presets::Full, "PS_Full_Night"));
  EXPECT_THAT(session.Worn(), testing::StartsWith("VisorHelmet Armour"));
  show(Presets::Full, "NoSuchOutfit");
  EXPECT_EQ(session.Worn(), DefaultClothes);
  EXPECT_TRUE(show(Presets::Feet, "NoSuchSkates"));
  EXPECT_EQ(session.Worn(), DefaultClothes);

  session.m_client.RunFrames(30);
  const auto animators = Menu::Get()->Player()->FindAll<Animator>();
  for (const auto& animator : animators) EXPECT_FLOAT_EQ(animator->Now().m_time, animators.front()->Now().m_time);

  skater.ChangeBodyType(BodyType(77));
  session.m_client.RunFrames(6);
  EXPECT_EQ(session.Worn(), "");
}

TEST(WardrobeTest, TheSkaterIsVisibleInEachFrameUntilTheMainMenuIsOpen) {
  MenuSession session;
  session.GoTo(ScreenType::PlayerCustomization);
  UIManager::Get().MenuFlow().GoToScreen(ScreenType::MainMenu);
  for (int frame = 0; frame < 30; ++frame, session.m_match.Frame()) {
    EXPECT_TRUE(Menu::Get()->Player()->Child("AverageFemale")->IsActive()) << frame;
  }
  EXPECT_TRUE(ScreenManager::Get()->IsScreenOpen(ScreenType::MainMenu));
}

TEST(WardrobeTest, DragsTurnTheSkaterAndOnlyFreeLookZoomsAndPans) {
  MenuSession session;
  session.GoTo(ScreenType::PlayerCustomization);
  const std::string turn = "+ mouse 0.7 0.5\n+ MouseLeft down\n+ mouse 0.72 0.5\n+ MouseLeft up\n";
  const std::string panAndZoom =
      "+ mouse 0.7 0.5\n+ MouseRight down\n+ mouse 0.7 0.55\n+ MouseRight up\n+ MouseWheel 99";
  Node &skater = *Menu::Get()->Player(), &camera = CameraOf(Menu::MenuSetup::PlayerCustomization);
  const Quat before = skater.Rotation();
  const Vec3 atHead = camera.Position();
  EXPECT_EQ(atHead, camera.Parent()->Child("Head")->Position());
  session.Play(turn + panAndZoom);
  const float pixels = 0.02f * Renderer::Of(session.m_client.GetWorld()).ScreenSize().x;
  EXPECT_NEAR(Angle(skater.Rotation(), before * Quat::AngleAxis(-pixels * 30 / 60, Vec3::Up)), 0, 1);
  EXPECT_EQ(camera.Position(), atHead);

  session.Play("+ PadY tap\n+0.5 " + panAndZoom.substr(2));
  const Node& free = CameraOf(Menu::MenuSetup::FreeLook);
  EXPECT_EQ(free.Position().z, -1);  // the limit of the camera's movement
  EXPECT_LT(free.Position().y, free.Parent()->Child("Full")->Position().y - 0.05f);
  session.Play("+ PadB tap");
  EXPECT_TRUE(ScreenManager::Get()->IsScreenOpen(ScreenType::PlayerCustomization));
  EXPECT_TRUE(camera.IsActive() && !free.IsActive());
  EXPECT_EQ(camera.Position(), atHead);
}

TEST(WardrobeTest, TheSameDragTurnsTheSkaterAsFarAtAnyFrameRate) {
  std::vector<float> angles;
  for (const double rate : {30, 144}) {
    MenuSession session(false, {}, 1 / rate);
    session.GoTo(ScreenType::PlayerCustomization);
    const Quat before = Menu::Get()->Player()->Rotation();
    std::string drag = "+ mouse 0.7 0.5\n+ MouseLeft down\n";
    for (int i = 1; i <= 8; ++i) drag += Format("+ mouse {0} 0.5\n", 0.7f + float(i) / 200);
    session.Play(drag + "+ MouseLeft up");
    angles.push_back(Angle(Menu::Get()->Player()->Rotation(), before));
  }
  EXPECT_GT(angles.front(), 10);
  EXPECT_NEAR(angles.front(), angles.back(), 1);
}

TEST(WardrobeTest, APressThatEndsAPopupDoesNotLeaveTheWardrobeAsWell) {
  MenuSession session;
  session.Play("+ click btnWardrobe\n+ wait PlayerCustomization");
  Main::Instance->ClientFlow().MaintenanceMessage.Raise("Closed at noon");
  session.Play("+ see Closed at noon\n+0.4 Escape down\n+0.5 Escape up\n+0.5 Escape down");
  EXPECT_FALSE(ScreenManager::Get()->IsScreenOpen(ScreenType::Generic));
  EXPECT_TRUE(ScreenManager::Get()->IsScreenOpen(ScreenType::PlayerCustomization));
  session.Play("+ Escape up\n+ wait MainMenu");
}

TEST(WardrobeTest, MembersOfTheGroupStandBesideThePlayer) {
  MenuSession session;
  const Node& setup = Menu::Get()->GetSetup(Menu::MenuSetup::MainMenu)->GetNode();
  for (const size_t members : {4, 1, 2, 3}) {
    const GroupData group{std::vector<GroupMemberData>(members)};
    UIManager::Get().GetUiController<UIControllerGroup>()->onGroupUpdated.Raise(&group);
    session.m_client.RunFrames(6);
    EXPECT_EQ(session.Worn(*setup.Child("teamPlayer1Customizer")).starts_with("StreetHelmet Jersey"), members > 1);
    EXPECT_EQ(session.Worn(*setup.Child("teamPlayer2Customizer")).starts_with("StreetHelmet Jersey"), members > 2);
  }
}

}  // namespace
