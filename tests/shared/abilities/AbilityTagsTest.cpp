#include "shared/pawn/data/PawnSettings.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/ServerContent.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The tag in the highest bit must work like all others, also in files.
TEST(AbilityTagsTest, EachTagCanBeUsedInFiles) {
  ContentCopy files;
  files.Write("PawnSettings/ghost.json", R"({ "type": "PawnSettings", "SprintBlockingTags": ["Power3", "Dodge"] })");
  ServerContent content(files.Folder());
  const Ref<PawnSettings> settings = content.Load<PawnSettings>("PawnSettings/ghost");
  EXPECT_EQ(uint32_t(settings->m_SprintBlockingTags), 0x80000008u);
}

}  // namespace
