// Assets that the code loads by path or name. The content check can't find mistakes in these names.
#include "base/results/ResultErrorUIMap.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/pawn/data/ProtoAttributesAsset.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ServerContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(LookedUpAssetsTest, ReturnsTheAttributesOfTheGlobalConfiguration) {
  ServerContent content;
  const auto configs = content.Load<GlobalConfigsAsset>("Global/GlobalConfigs");
  ASSERT_TRUE(configs->m_protoAttributesAsset && configs->m_droneAttributesAsset);
  EXPECT_EQ(ProtoAttributesAsset::GetProtoAttributesAsset(content), configs->m_protoAttributesAsset);
  EXPECT_EQ(DroneAttributesAsset::GetDroneAttributesAsset(content), configs->m_droneAttributesAsset);
}

TEST(LookedUpAssetsTest, AnErrorsDescriptionIsFoundByItsCode) {
  ContentCopy copy;
  copy.Write("EnumMapper/Generated/ResultErrorUIMap.json", R"({ "type": "ResultErrorUIMap", "data": {
      "NetworkFlow_ConnectionTimeout": { "DescriptionTevraID": 12, "DebugDescription": "no answer" } } })");
  ServerContent content(copy.Folder());
  const ResultErrorUIData* found =
      ResultErrorUIMap::GetValue(content, ZanterResult::Code::NetworkFlow_ConnectionTimeout);
  ASSERT_TRUE(found);
  EXPECT_EQ(std::tie(found->m_DescriptionTevraID, found->m_DebugDescription), std::tuple(12, "no answer"));
  EXPECT_FALSE(ResultErrorUIMap::GetValue(content, ZanterResult::Code::Module_Matchmaking_CodeFailed));
}

}  // namespace
