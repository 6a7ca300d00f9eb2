#include "shared/customization/PlayerCustom.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(PlayerCustomTest, AnOutfitReplacesThePieces) {
  PlayerPresets presets;
  EXPECT_FALSE(presets.IsBundleEquiped("")) << "an empty slot isn't an item";
  presets.Equip(Presets::Head, {"item-1", "helmet"});
  presets.Equip(Presets::Full, {"item-2", "knight"});
  EXPECT_TRUE(presets.IsItemEquiped("item-2") && presets.IsBundleEquiped("knight"));
  EXPECT_FALSE(presets.IsItemEquiped("item-1"));
  EXPECT_EQ(presets.m_Head.m_BundleId, "helmet") << "it is still there underneath";

  presets.Equip(Presets::Feet, {"item-3", "boots"});
  EXPECT_FALSE(presets.IsFull());
  EXPECT_TRUE(presets.IsItemEquiped("item-1") && presets.IsBundleEquiped("boots"));
  presets.Equip(Presets(7), {"item-4", "wings"});
  EXPECT_EQ(presets.GetPreset(Presets(7)), nullptr);
}

TEST(PlayerCustomTest, EmptySlotsGetTheirDefaults) {
  PlayerPresets presets;
  presets.m_Full = {"item-2", "knight"};
  presets.m_Head.m_BundleId = "helmet";
  presets.Validate();
  EXPECT_EQ(presets.m_Body.m_BundleId, "PS_Body_Default");
  EXPECT_EQ(presets.m_Body.m_ItemId.size(), 36u);
  EXPECT_TRUE(presets.m_Head.m_ItemId.empty()) << "a slot with a bundle is left alone";
  EXPECT_EQ(presets.m_Full.m_BundleId, "knight");
}

}  // namespace
