#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "engine/render/Material.h"
#include "engine/render/Model.h"
#include "shared/customization/BundleManager.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "tests/scenarios/wardrobe/WardrobeFixture.h"

namespace {

struct DressingTest : testing::Test {
  Ref<Preset> Loaded(const std::string& bundleId) {
    const Ref<Preset> preset = BundleManager::Load<Preset>(m_client.GetContent(), bundleId);
    preset->RequestLoadParts(m_client.GetWorld());
    m_client.RunFrames(3);
    return preset;
  }
  std::string NamesOf(const std::vector<Ref<Preset>>& presets, BodyType body = BodyType::SkinnyMale) const {
    std::string names;
    for (const auto& part : m_manager.GetSkaterTemplates(presets, body))
      names += part.m_part->Path().substr(part.m_part->Path().rfind('/') + 1) + " ";
    return names;
  }
  MatchPlayerModelData& Dress(const std::string& profileId, BodyType body) {
    const auto player = std::make_shared<SpawnInfoMessageData>();
    player->m_profileID = profileId;
    player->m_custom.m_PhysicalAspect.m_BodyType = body;
    return m_models.CreateMatchPlayerModel(m_client.GetContent().Load<Node>(m_models.ModelTemplate), {}, {}, player);
  }

  Client m_client;
  const CustomizationManager& m_manager = *Main::Instance->CustomizationManager();
  PlayerModelLoader& m_models = Main::Instance->PlayerModelLoader();
};

TEST_F(DressingTest, APresetIsWornCompletelyOrNotAtAll) {
  const Ref<Preset> cap = Loaded("PS_Head_Cap"), hoodie = Loaded("PS_Body_Hoodie");
  EXPECT_EQ(NamesOf({nullptr, hoodie, cap, Loaded("PS_Head_Crest")}),
            "CapAndPonytail Hoodie Shorts KneePads WristGuards InlineSkates ");
  EXPECT_THAT(NamesOf({cap, Loaded("PS_Full_Night")}), testing::StartsWith("VisorHelmet Armour Leggings"));

  hoodie->GetParts()[1]->m_SkinnyMaleTemplate = {};
  EXPECT_EQ(NamesOf({hoodie}), "StreetHelmet Jersey Trousers KneePads WristGuards InlineSkates ");
  EXPECT_THAT(NamesOf({hoodie}, BodyType::ChubbyMale), HasSubstr("Hoodie Shorts"));
  const auto withoutParts = BundleManager::Load<Preset>(m_client.GetContent(), "PS_Full_Ranger");
  EXPECT_THAT(NamesOf({withoutParts, cap}), testing::StartsWith("CapAndPonytail Jersey"));
}

TEST_F(DressingTest, TonesAreThoseOfTheTopAndOverridesReachOnlyTheirPart) {
  using enum CustomizationManager::FanShirtTone;
  const std::vector presets{Loaded("PS_Body_Hoodie")};
  const Ref<Part> top = presets[0]->GetParts()[0];
  Material material;
  ToneCombination tones;
  tones.m_DarkToneColor = {0, 0, 0.25f};
  top->m_PartOverrides = {.m_sourceMaterial = &material, .m_mainTone = &tones};
  for (const auto& [number, tone] : {std::pair{2.5f, Medium}, {1.5f, Medium}, {3.4f, Dark}, {0.4f, None}}) {
    material.Set("_ToneUsedForFanShirt", number);
    EXPECT_EQ(m_manager.GetTopTones(presets, BodyType::SkinnyMale).m_shirtTone, tone) << number;
  }
  EXPECT_EQ(m_manager.GetTopTones(presets, BodyType::SkinnyMale).m_darkTone, tones.m_DarkToneColor);

  const auto parts = m_manager.GetPresetTemplates(*presets[0], BodyType::SkinnyMale);
  const auto worn = parts[0].Instantiate(*m_client.GetWorld().Create("Stand"))->Find<SkinnedModel>(In::Children);
  EXPECT_EQ(std::get<Colour>(*worn->GetMaterial()->Values().Find("_DarkToneColor")), tones.m_DarkToneColor);
  EXPECT_FALSE(material.Values().Find("_DarkToneColor"));
}

TEST_F(DressingTest, ModelsAreFoundByProfileAndAnUnknownBodyStaysUndressed) {
  const MatchPlayerModelData &ann = Dress("ann", BodyType::ChubbyFemale), &bob = Dress("bob", BodyType(-5));
  m_client.RunFrames(2);
  EXPECT_EQ(ann.m_playerModel->FindAll<SkinnedModel>().size(), 1u);
  EXPECT_THAT(bob.m_playerModel->FindAll<SkinnedModel>(), IsEmpty());
  EXPECT_EQ(m_models.GetPlayerModel("bob"), &bob);
  EXPECT_EQ(m_models.GetPlayerModel("Bob"), nullptr);

  const Ref<Node> annsModel = ann.m_playerModel;
  DestroyNow(bob.m_playerModel);
  m_models.DestroyModel(bob);
  EXPECT_EQ(m_models.PlayerModels().size(), 2u);
  m_models.DestroyAllModels();
  m_client.Frame();
  EXPECT_TRUE(m_models.PlayerModels().empty() && !annsModel);
}

}  // namespace
