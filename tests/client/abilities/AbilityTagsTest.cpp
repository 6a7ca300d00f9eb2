#include "client/ClientTypes.h"
#include "client/pawn/PawnSettings.h"
#include "engine/app/EngineTypes.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "tests/client/ContentCopy.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The highest bit is a tag like any other, in files as well.
TEST(AbilityTagsTest, FilesMayNameEachOfThem) {
  AddEngineTypes(g_types);
  AddClientTypes(g_types);
  ContentCopy files;
  files.Write("PawnSettings/ghost.json", R"({ "type": "PawnSettings", "SprintBlockingTags": ["Power3", "Dodge"] })");
  Content content(files.Folder());
  const Ref<PawnSettings> settings = content.Load<PawnSettings>("PawnSettings/ghost");
  EXPECT_EQ(uint32_t(settings->m_SprintBlockingTags), 0x80000008u);
}

}  // namespace
