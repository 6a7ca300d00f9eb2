#include "base/debug/DebugState.h"
#include "base/json/Json.h"
#include "client/root/devtools/console/ConsoleWindow.h"
#include "client/root/devtools/panel/DebugPanelViewport.h"
#include "client/ui/diagnostics/ExceptionHandler.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "tests/scenarios/devtools/Desk.h"

#include <thread>

using namespace Zanter;
using testing::ElementsAre, testing::EndsWith, testing::HasSubstr, testing::StartsWith;
using ZanterDevConsole::ZanterConsole;

namespace {

void SilenceTheGame() {
  for (int i = 0; i <= int(Logs::Cat::CAMERA); ++i) Logs::SetLogCatActive(Logs::Cat(i), false);
}

void ThrowOnAnotherThread(const char* text) {
  std::jthread([text] {
    try {
      throw std::runtime_error(text);
    } catch (...) { LogCurrentException(); }
  });
}

TEST(DeveloperKeysTest, OpenTheToolsInEveryBuildButThePlayers) {
  Client client;
  ThrowOnAnotherThread("seen by developers");
  Play(client, {"Tab tap", "F10 tap", "Backquote tap"});
  EXPECT_NE(DebugPanel::Enabled(), Utils::IsInRetail);
  EXPECT_NE(Main::Instance->LogConsole()->IsActive(), Utils::IsInRetail);
  EXPECT_NE(client.GetWorld().Find<ConsoleWindow>()->IsOpen(), Utils::IsInRetail);
  EXPECT_NE(client.Shows("Ignore and continue"), Utils::IsInRetail);
}

TEST(ConsoleWindowTest, CompletesRunsAndRecallsWhatIsTyped) {
  NOT_IN_RETAIL();
  Client client;
  Play(client, {"Backquote tap", "text forcep", "Tab tap", "text 4", "Enter tap", "see activated for 4"});
  EXPECT_FALSE(DebugPanel::Enabled());  // the Tab key was used by the console
  Play(client, {"text <b>Nonsense", "Enter tap", "see There is no command <b>Nonsense."});
  Play(client, {"Up tap", "Up tap", "Backspace tap", "text 2", "Enter tap", "see activated for 2"});
  Play(client, {"text Clear", "Enter tap"});
  EXPECT_FALSE(client.Shows("activated for"));
  Play(client, {"Up tap", "Escape tap", "Backquote tap", "Up tap", "Enter tap"});
  EXPECT_FALSE(client.Shows("activated for")) << "after reopening, Up recalls the last command";
  Play(client, {"text Login ann hunter2", "Escape tap", "Backquote tap"});
  EXPECT_FALSE(client.Shows("hunter2"));
}

// The log console

struct LogConsoleTest : testing::Test {
  LogConsoleTest() {
    SilenceTheGame();
    Logs::SetLogCatActive(Logs::Cat::GS, true);
    m_console->Toggle();
    m_client.RunFrames(2);
    m_console->ClearLog();
  }
  void Write(int count) {
    for (int i = 0; i < count; ++i) Logs::LogWarning(Logs::Cat::GS, "<b>line</b> {0}", m_written++);
  }
  /// Returns the numbers of the visible lines, from top to bottom.
  std::string Shown() const {
    std::string numbers;
    for (const auto& slot : m_console->GetNode().FindAll<LogConsoleUILine>()) {
      const std::string text = slot->GetText();
      if (!text.empty()) numbers += text.substr(text.rfind(' '));
    }
    return numbers;
  }
  static std::string Numbers(int first, int last) {
    return first > last ? "" : Format(" {0}", first) + Numbers(first + 1, last);
  }

  Client m_client;
  Ref<LogConsoleUI> m_console = Main::Instance->LogConsole();
  int m_written = 0;
};

TEST_F(LogConsoleTest, ItsButtonsMoveAWindowThatDoesNotFollowNewLines) {
  Write(40);
  EXPECT_EQ(Shown(), Numbers(0, 14));
  const std::tuple<const char*, int, int> steps[] = {
      {"btnLogUp", 0, 14},        {"btnLogDown", 1, 15},   {"btnLogPageDown", 16, 30}, {"btnLogPageDown", 31, 39},
      {"btnLogPageDown", 31, 39}, {"btnLogDown", 31, 39},  {"btnLogUp", 30, 39},       {"btnLogBottom", 25, 39},
      {"btnLogPageUp", 10, 24},   {"btnLogPageUp", 0, 14}, {"logBar", 12, 26},         {"btnLogTop", 0, 14}};
  for (const auto& [button, first, last] : steps) {
    ASSERT_TRUE(m_client.Click(button));
    EXPECT_EQ(Shown(), Numbers(first, last)) << button;
  }
  m_console->Toggle();
  Write(2);
  m_console->Toggle();
  EXPECT_EQ(Shown(), Numbers(27, 41));
  EXPECT_TRUE(m_client.Shows("LogCount:42"));
}

TEST_F(LogConsoleTest, LinesAreCopiedAndDumpedAndThoseOfOtherThreadsAppearInTheNextFrame) {
  Write(1);
  std::jthread([this] { Write(1); }).join();
  const uint64_t frame = m_client.GetWorld().GetTime().Frame();
  EXPECT_EQ(m_console->GetLogs(64).size(), 1u);
  Play(m_client, {"click LogLine_1", "click btnLogCopy", "click btnLogDump"});
  EXPECT_EQ(m_client.GetDevice().Clipboard(), Format("[{0}]GS     - line 1", frame + 1));
  EXPECT_EQ(m_client.GetFiles().Read(LogConsoleUI::DumpFile).m_bytes,
            Format("[{0}]GS     - <b>line</b> 0\n[{1}]GS     - <b>line</b> 1\n", frame, frame + 1));
  EXPECT_THAT(m_client.GetDevice().OpenedAddress(), StartsWith("file:///"));

  Write(70);
  const Quillon::JsonValue state = DebugState::GetJson(m_client.GetWorld());
  ASSERT_EQ(state["Logs"].Items().size(), 64u);
  EXPECT_THAT(state["Logs"].Items().back().AsString(), EndsWith(" 71"));
  EXPECT_THAT(Quillon::Json::SerializeJsonObject(state["Scenes"]), HasSubstr("\"Main\""));
}

// The debug panel

std::vector<std::string> NamesIn(std::string_view path) {
  std::vector<std::string> names;
  const Node& panel = *DebugPanelViewport::main->GetNode().Child("ViewportDebugPanel/Panel");
  for (const auto& child : panel.Child(path)->Children()) names.push_back(child->Name());
  return names;
}

TEST(DebugPanelTest, ShowsValuesAndEngineErrorsByCategoryAndObeysItsButtons) {
  Client client;
  SilenceTheGame();
  ZanterConsole::Execute("ToggleDebugPanel");
  DebugPanel::Log("second", "Apples", 2);
  DebugPanel::Log("first", "Apples", 1);
  DebugPanel::Log("first", "Pears", "<b>ripe");
  DebugPanel::Log("never shown", 3);
  std::jthread([] { Log(LogKind::Warning, "from afar"); }).join();
  Log(LogKind::Error, "from here");
  Log(LogKind::Message, "not of interest");
  Play(client, {"see ]:60", "see from afar", "see from here", "see ]:<b>ripe"});
  EXPECT_THAT(NamesIn("Categories"), ElementsAre("Warning", "Error", "System", "Pears", "Apples"));

  Play(client, {"click IgnoreDefLog", "click Categories/System", "click Categories/Pears"});
  EXPECT_THAT(NamesIn("Categories"), ElementsAre("System", "Pears", "Apples"));
  EXPECT_THAT(NamesIn("Fields"), ElementsAre("first", "second"));
  DebugPanel::Log("first", "Apples", 5);  // the count starts again, because the panel has shown the last message
  EXPECT_THAT(DebugPanel::GetField("Apples", "first")->GetValue(), StartsWith("[1]["));

  Play(client, {"click HideAll"});
  EXPECT_THAT(NamesIn("Fields"), ElementsAre());
  Play(client, {"click ShowAll", "click Controls/Options", "see ]:<b>ripe"});
  EXPECT_FALSE(client.Shows("CLEAR"));
  Play(client, {"click Controls/Options", "click Controls/Clear", "see FPS"});
  EXPECT_THAT(NamesIn("Fields"), ElementsAre("FPS"));
}

// Exceptions

TEST(ExceptionDialogTest, ShowsOneExceptionAtATimeUntilItIsIgnoredOrEndsTheProgram) {
  NOT_IN_RETAIL();
  Client client;
  Log(LogKind::Error, "no exception");
  ThrowOnAnotherThread("the first");
  ThrowOnAnotherThread("the second");
  Play(client, {"click btnExceptionCopy"});
  EXPECT_THAT(client.GetDevice().Clipboard(), testing::ContainsRegex("^Exception: [^\n]*the first\n.*WindowsTest"));
  Play(client, {"click btnExceptionIgnore"});
  EXPECT_FALSE(client.GetWorld().Find<ExceptionDialogUI>());

  ZanterConsole::Execute("DebugCrash");
  Play(client, {"see Main::EachFrame"});
  EXPECT_FALSE(client.IsQuitting());
  Play(client, {"click btnExceptionExit"});
  EXPECT_TRUE(client.IsQuitting());
}

TEST(ExceptionDialogTest, TheImmediateModeOneStopsTheGameAtTheFirst) {
  struct Handler : Tessaryn::Exception::Handler::ExceptionHandler {
    explicit Handler(World& world) : ExceptionHandler(world) {}
  };
  TestApp app;
  app.GetWorld().AddScene("Stage", std::make_unique<Node>("Stage"));
  Handler handler(app.GetWorld());
  handler.OnEnable();
  app.GetWorld().At(FramePhase::Animation).Add(Bind<&Handler::OnGUI>(&handler));
  ThrowOnAnotherThread("the first");
  ThrowOnAnotherThread("the second");
  Play(app, {"see Exception !!!", "mouse 0.4 0.11", "MouseLeft tap"});
  EXPECT_THAT(app.GetDevice().Clipboard(), HasSubstr("the first"));
  EXPECT_EQ(app.GetWorld().GetTime().Scale(), 0);
  EXPECT_FALSE(app.IsQuitting());
}

}  // namespace
