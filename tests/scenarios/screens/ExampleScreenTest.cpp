// The examples of docs/screens.md: a screen's class with a test of it, whose template is in the document, and a walk
// through the menus.
#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/canvas/text/Label.h"
#include "engine/type/Schema.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/ContentCopy.h"
#include "tests/common/Documents.h"
#include "tests/scenarios/screens/ScreensFixture.h"

namespace {

/// A screen with a button, and a text that changes when the button is clicked.
class ScreenExample : public BaseScreen {
public:
  void Greet() { m_greeting->SetText("Hello"); }

  static void Describe(Schema<ScreenExample>& schema) {
    schema.Fields<&ScreenExample::m_greeting>().Calls<&ScreenExample::Greet>();
  }

private:
  /// Called for Esc and the gamepad's B button. The state of the menu flow decides which screen follows.
  bool BackInternal() override {
    GetMenuFlow().Back();
    return true;
  }

  Ref<Label> m_greeting;
};

/// The game's content, in which the template of the document replaces a screen that the menu flow uses.
struct ContentWithExample : ContentCopy {
  ContentWithExample() {
    Write("Templates/Screens/Leaderboard.json", CodeBlocks("docs/screens.md", "json").at(0));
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
  Play("+ click btnGreet\n+ see Hello\n+ Escape tap");
  EXPECT_FALSE(m_screens.IsScreenOpen(ScreenType::Leaderboard));
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::Career));
}

TEST_F(ExampleScreenTest, TheWalkThroughTheMenusGetsToItsEnd) {
  GetMenuFlow().Initialize();
  Play(CodeBlocks("docs/screens.md", "input").at(0));
  EXPECT_TRUE(m_screens.IsScreenOpen(ScreenType::Loading)) << "the player is ready";
}

}  // namespace
