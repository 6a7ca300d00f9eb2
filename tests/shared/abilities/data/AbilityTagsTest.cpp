#include "shared/pawn/data/PawnSettings.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ServerContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The highest bit is a tag like any other, in files as well.
TEST(AbilityTagsTest, FilesMayNameEachOfThem) {
  ContentCopy files;
  files.Write("PawnSettings/ghost.json", R"({ "type": "PawnSettings", "SprintBlockingTags": ["Power3", "Dodge"] })");
  ServerContent content(files.Folder());
  const Ref<PawnSettings> settings = content.Load<PawnSettings>("PawnSettings/ghost");
  EXPECT_EQ(uint32_t(settings->m_SprintBlockingTags), 0x80000008u);
}

}  // namespace
