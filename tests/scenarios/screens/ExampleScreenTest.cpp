// The example in docs/screens.md: the class of a screen, and a test for it. The document contains the template.
#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/ContentCopy.h"
#include "tests/scenarios/screens/ScreensFixture.h"

#include <sstream>

namespace {

/// A screen with a button, and a text that changes when the button is clicked.
class ScreenExample : public BaseScreen {
public:
  void Greet() { m_answer->SetText("Welcome"); }

  static void Describe(Schema<ScreenExample>& schema) {
    schema.Fields<&ScreenExample::m_answer>().Calls<&ScreenExample::Greet>();
  }

private:
  /// Called for Esc and the gamepad's B button. The state of the menu flow decides which screen follows.
  bool BackInternal() override {
    GetMenuFlow().Back();
    return true;
  }

  Ref<Label> m_answer;
};

/// The game's content, in which the template of the document replaces a screen that the menu flow uses.
struct ContentWithExample : ContentCopy {
  ContentWithExample() {
    std::stringstream page;
    page << std::ifstream("docs/screens.md").rdbuf();
    const std::string text = page.str(), opening = "```json\n";
    const size_t begin = text.find(opening) + opening.size();
    Write("Templates/Screens/Leaderboard.json", text.substr(begin, text.find("```", begin) - begin));
    g_types.Add<ScreenExample>();
  }
};

class ExampleScreenTest : ContentWithExample, public ScreensFixture {
protected:
  ExampleScreenTest() : ScreensFixture({.m_content = Folder(), .m_arguments = {"-skiponboarding"}}) {}
};

TEST_F(ExampleScreenTest, AnswersItsButtonAndLeadsBack) {
  GetMenuFlow().Initialize();
  Settle();
  EXPECT_TRUE(TryGoToScreen(ScreenType::Leaderboard));
  Settle();
  EXPECT_THAT(m_client.GetContent().Problems(), IsEmpty());
  Play("+ click btnGreet\n+ see Welcome\n+ Escape tap");
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Leaderboard));
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::Career));
}

}  // namespace
