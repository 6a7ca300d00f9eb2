#include "engine/type/JsonDocument.h"
#include "tests/common/Documents.h"
#include "tests/common/GameContent.h"
#include "tests/common/WrittenContent.h"

#include <gmock/gmock.h>

#include <regex>

using namespace Engine;

namespace {

TEST(DocumentsTest, ExamplesOfContentFilesLoad) {
  GameContent content;
  WrittenContent written(content);
  for (const std::string& example : CodeBlocks("docs/content-files.md", "json")) {
    EXPECT_TRUE(written.Write<Object>(example)) << example;
  }
  EXPECT_THAT(content.Problems(), testing::IsEmpty());
}

/// Sentences and tables have records as well, such as `{ "type": "Caption", "line": 2300 }`. They may need a certain
/// node around them, so only their names are checked. Each component can be disabled.
TEST(DocumentsTest, RecordsInTextNameAClassAndItsFields) {
  const GameContent content;
  for (const std::string document : {"docs/content-files.md", "docs/screens.md"}) {
    const std::string text = TextOf(document);
    const std::regex record(R"(`(\{ "type": [^`]*)`)");
    int count = 0;
    for (std::sregex_iterator match(text.begin(), text.end(), record), end; match != end; ++match, ++count) {
      const JsonDocument json(match->str(1));
      const TypeInfo* type = g_types.Find(json.Root()["type"].AsString());
      ASSERT_TRUE(type) << match->str(1);
      for (const auto [key, value] : json.Root().Entries()) {
        const bool isKnown = key == "type" || key == "enabled" || type->FindField(key);
        EXPECT_TRUE(isKnown) << match->str(1);
      }
    }
    EXPECT_GT(count, 0) << document;
  }
}

}  // namespace
