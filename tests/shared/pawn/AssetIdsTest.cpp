#include "shared/pawn/data/AssetIds.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(AssetIdsTest, IdentifyAssetsByTheirIndex) {
  struct Ability : Object {
  } alpha, beta, unlisted;
  const AssetIds<Ability> ids({&alpha, &beta});
  EXPECT_EQ(ids.ResolveID(&beta), 1);
  EXPECT_EQ(ids.Resolve(1), &beta);
  EXPECT_EQ(ids.ResolveID(&unlisted), -1);
  EXPECT_EQ(ids.ResolveID(nullptr), -1);
  EXPECT_EQ(ids.Resolve(-1), nullptr);
  EXPECT_EQ(ids.Resolve(2), nullptr);
}

}  // namespace
