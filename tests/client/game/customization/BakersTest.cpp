#include "client/game/customization/baking/AtlasBuilder.h"
#include "client/game/customization/baking/BC7Compressor.h"
#include "client/game/customization/baking/CustomizationTextureBaker.h"
#include "client/game/customization/baking/SkaterBaker.h"
#include "client/game/customization/baking/SkinBaker.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Constraints.h"
#include "engine/animation/FindBelow.h"
#include "tests/common/EffectStage.h"

#include <gtest/gtest.h>

#include <bit>
#include <list>
#include <set>

using namespace Zanter;

namespace {

Picture PlainPicture(int side, std::array<uint8_t, 4> colour) {
  Picture picture{side, side, {}};
  for (int i = 0; i < side * side; ++i) picture.m_pixels.insert(picture.m_pixels.end(), colour.begin(), colour.end());
  return picture;
}

struct BakedSkaterTest : testing::Test, EffectStage {
  BakedSkaterTest() {
    m_camera->GetNode().SetPosition({0, 1, -2.2f});
    m_empty = Draw();
    m_player = GetWorld().Create("Player");
    m_baker = m_player->AddChild("Baker")->Add<SkaterBaker>();
    m_baker->m_SkaterBody =
        GetWorld().Instantiate(Load<Node>("Templates/Skaters/Body"), {.m_parent = &m_baker->GetNode()});
    DestroyNow(*m_baker->m_SkaterBody->Find<Animator>());
    m_player->Add<Animator>();
  }
  /// Returns a picture of the skater in each of three poses.
  std::vector<Picture> DrawPoses(Node& skater) {
    std::vector<Picture> pictures;
    for (const float degrees : {0.0f, 40.0f, -70.0f}) {
      for (const char* bone : {"B_Left_Arm", "B_Right_ForeArm", "B_Spine1"}) {
        FindBelow(skater, bone)->SetLocalRotation(Quat::FromEuler(degrees, degrees / 2, 0));
      }
      pictures.push_back(Draw());
    }
    return pictures;
  }
  /// Compares only the pixels that show the skater.
  void ExpectAlike(const std::vector<Picture>& before, const std::vector<Picture>& after, double decibels) const {
    for (size_t i = 0; i < before.size(); ++i) {
      const auto isSkater = [&](size_t pixel) { return before[i].m_pixels[4 * pixel] != m_empty.m_pixels[4 * pixel]; };
      EXPECT_GT(Psnr(before[i], after[i], isSkater), decibels) << i;
    }
  }

  Picture m_empty;
  Ref<Node> m_player;
  SkaterBaker* m_baker;
};

TEST_F(BakedSkaterTest, LooksTheSameAsOneModelAndKeepsItsConstraints) {
  m_player->SetRotation(Quat::FromEuler(0, 150, 0));
  FindBelow(*m_player, "LA_Eyes")->Add<PositionConstraint>()->m_sources = {{FindBelow(*m_player, "B_Hips"), 0.3f}};
  const std::vector<Picture> before = DrawPoses(*m_player);
  m_baker->BakeSkater();
  m_app.Frame();

  ASSERT_EQ(m_baker->GetNode().Children().size(), 1u);
  EXPECT_EQ(m_player->FindAll<Drawable>().size(), 1u);
  EXPECT_TRUE(m_player->Find<Animator>()->IsEnabled());
  ExpectAlike(before, DrawPoses(*m_player), 35);
  EXPECT_LT(Distance(FindBelow(*m_player, "LA_Eyes")->Position(), FindBelow(*m_player, "B_Hips")->Position()), 1e-4f);
}

TEST_F(BakedSkaterTest, LooksTheSameWithOneAtlas) {
  std::list<Texture> maps;
  std::list<Material> materials;
  const auto models = m_player->FindAll<SkinnedModel>(In::Children, With::ActiveOnly);
  Random random(3);
  for (const Ref<SkinnedModel>& model : models) {
    MeshData data = model->GetMesh()->Data();  // the textures of an atlas can't be repeated
    for (Vec2& uv : data.m_uvs) uv = {Clamp(uv.x, 0.2f, 0.8f), Clamp(uv.y, 0.2f, 0.8f)};
    model->GetMesh()->Set(data);
    Material& material = materials.emplace_back("Zanter/UberCustomization");
    material.Set("_MainTex", Ref<Texture>(&maps.emplace_back(PlainPicture(64, {230, 230, 230, 255}))));
    material.Set("_Color", Colour{random.Float(), random.Float(), random.Float()});
    model->SetMaterials({&material});
  }
  const std::vector<Picture> before = DrawPoses(*m_player);
  const Ref<Node> baked = SkinBaker::BakeSkinRenderers(*m_player->Find<Animator>(), models);
  m_player->SetActive(false);

  EXPECT_EQ(baked->Find<SkinnedModel>(In::Children)->GetMesh()->SubmeshCount(), 1);
  ExpectAlike(before, DrawPoses(*baked), 30);
}

TEST(AtlasBuilderTest, CellsAreSplitIntoQuartersAndAFullAtlasReturnsNull) {
  EffectStage stage;
  using enum AtlasBuilder::CellType;
  AtlasBuilder atlas(16, 32);
  EXPECT_EQ(atlas.BuildAtlas(stage.GetRenderer(), AtlasBuilder::Compression::None), nullptr);
  Texture first(PlainPicture(8, {255, 255, 255, 255})), second(PlainPicture(8, {0, 0, 255, 255}));
  Texture large(PlainPicture(64, {0, 255, 0, 255})), odd(PlainPicture(12, {}));
  const AtlasBuilder::CellInfo* cell = atlas.AllocateTexture(Albedo, first, {1, 0, 0});
  EXPECT_EQ(atlas.AllocateTexture(Normal, first, {}), cell);
  atlas.AllocateTexture(Albedo, second, {});
  atlas.AllocateTexture(Albedo, large, {});
  EXPECT_EQ(atlas.AllocateTexture(Albedo, odd, {}), nullptr);

  const auto built = atlas.BuildAtlas(stage.GetRenderer(), AtlasBuilder::Compression::None);
  const Picture picture{built->Width(), built->Height(), built->Pixels()};
  EXPECT_EQ(MeanOf(picture, {0, 0, 0.5f, 1}), (Colour{0, 1, 0}));
  EXPECT_EQ(MeanOf(picture, {0.75f, 0.5f, 1, 1}), (Colour{1, 0, 0}));
  EXPECT_EQ(MeanOf(picture, {0.5f, 0.5f, 0.75f, 1}), (Colour{0, 0, 1}));
  EXPECT_EQ(MeanOf(picture, {0.5f, 0, 1, 0.5f}), Colour::White);
  Vec2 scale, offset;
  atlas.GetTextureUVScaleOffset(first, scale, offset);
  EXPECT_EQ(scale, (Vec2{0.25f, 0.5f}));
  EXPECT_EQ(offset, (Vec2{0.75f, 0.5f}));

  EXPECT_TRUE(atlas.GetCell(16) && atlas.GetCell(16));
  EXPECT_EQ(atlas.GetCell(16), nullptr);
}

struct BC7Test : testing::Test, EffectStage {
  /// Compresses a texture. Tests read it back through the graphics driver, which decodes it.
  std::unique_ptr<Texture> Compress(const Texture& texture) {
    BC7Compressor compressor(GetRenderer());
    compressor.Initialize(GetRenderer().FindShader("SHD_CompressBC7"));
    return compressor.CompressBC7(texture);
  }
};

TEST_F(BC7Test, TheErrorIsSmallOnEveryMipmapLevel) {
  for (const char* name : {"Textures/plywood", "Textures/concrete"}) {
    const Picture complete = *GetRenderer().Read(*Load<Texture>(name));
    Picture part{128, 16, {}};  // its smallest mip levels are 16 x 2 to 1 x 1
    for (int y = 0; y < part.m_height; ++y) {
      std::copy_n(&complete.m_pixels[4 * size_t(y * complete.m_width)], 4 * part.m_width,
                  std::back_inserter(part.m_pixels));
    }
    const Texture original(part);
    const auto compressed = Compress(original);
    for (int level = 0; level < 8; ++level) {
      EXPECT_GT(Psnr(*GetRenderer().Read(original, level), *GetRenderer().Read(*compressed, level)), 42)
          << name << level;
    }
  }
}

/// The picture consists of blocks with up to three random gradients, some with separate alpha values, so that every
/// mode is used. A wrong bit in any mode results in a block with very different colours.
TEST_F(BC7Test, EveryModeIsTheBestForSomeBlockAndIsDecodedCorrectly) {
  Picture picture{128, 64, Buffer(4 * 128 * 64)};
  for (int i = 0; i < 128 * 64; ++i) {
    const int x = i % 128, y = i / 128, block = y / 4 * 32 + x / 4, regions = 1 + block % 3;
    Random shape(uint64_t(block) * 4 + uint64_t(regions == 3 ? std::min(y % 4, 2) : y % 4 / 2 % regions));
    const float along = Random(uint64_t(i)).Float(), apart = Random(uint64_t(i) + 99999).Float();
    for (int channel = 0; channel < 4; ++channel) {
      const float from = shape.Float(40, 215), span = shape.Float(-40, 40) * float(block % 5) / 4;
      const bool isOpaque = channel == 3 && (regions == 3 || block % 2);
      picture.m_pixels[4 * size_t(i) + size_t(channel)] =
          isOpaque ? 255 : uint8_t(from + span * (channel == 3 && block % 4 ? apart : along));
    }
  }
  const auto compressed = Compress(Texture(picture));
  const Picture decoded = *GetRenderer().Read(*compressed);
  int worst = 0;
  for (size_t i = 0; i < picture.m_pixels.size(); ++i)
    worst = std::max(worst, std::abs(picture.m_pixels[i] - decoded.m_pixels[i]));
  EXPECT_LT(worst, 24);
  std::set<int> modes;
  const Buffer blocks = compressed->Pixels();
  for (size_t at = 0; at < 16 * 32 * 16; at += 16) modes.insert(std::countr_zero(blocks[at]));
  EXPECT_EQ(modes, (std::set{0, 1, 2, 3, 4, 5, 6, 7}));
}

TEST(TextureBakersTest, TonesColourTheBaseAndADecalIsWhereItsProjectorPoints) {
  EffectStage stage;
  Mesh floor(Shapes::Plane());
  Texture base(PlainPicture(4, {255, 255, 255, 255})), logo(PlainPicture(4, {0, 255, 0, 255})), albedo(32, 32),
      decal(32, 32);
  CustomizableItem item;
  item.m_baseTexture = &base;
  item.m_projectors = {{.m_near = 0.5f,
                        .m_far = 2,
                        .m_aspectRatio = 1,
                        .m_projectionType = CustomizableItem::ProjectionType::Orthographic,
                        .m_orthographicSize = 0.2f,
                        .m_decalTexture = &logo,
                        .m_backgroundAdjustMode = CustomizableItem::BackgroundAdjustMode::InvertForDark,
                        .m_position = {0, 1, 0},
                        .m_rotation = Quat::FromEuler(90, 0, 0)}};
  const Colour dark{0, 0, 1}, mid{0, 1, 0}, light{1, 0, 0};
  CustomizationTextureBaker::Generate(
      stage.GetRenderer(), {&item, &albedo, &decal, dark, mid, light, CustomizableItem::ColorTone::Mid, &floor, {}});
  EXPECT_EQ(MeanOf({32, 32, albedo.Pixels()}, {0, 0, 1, 1}), mid);
  EXPECT_EQ(MeanOf({32, 32, decal.Pixels()}, {0.35f, 0.35f, 0.65f, 0.65f}), dark);
  EXPECT_EQ(MeanOf({32, 32, decal.Pixels()}, {0, 0, 0.25f, 1}), mid.WithAlpha(0));

  Material material("Zanter/UberCustomization");
  material.Set("_Color", light);
  const SkaterBaker& baker = *stage.Add<SkaterBaker>({});
  const auto map = baker.GenerateTexture(material, floor, SkaterBaker::MapType::Albedo);
  EXPECT_EQ(MeanOf(*stage.GetRenderer().Read(*map), {0, 0, 1, 1}), light);
  EXPECT_EQ(baker.GenerateTexture(material, floor, SkaterBaker::MapType(9)), nullptr);
}

}  // namespace
