#include "base/events/TwitchEvents.h"
#include "client/game/streaming/chat/TwitchManager.h"
#include "client/game/streaming/crowd/CrowdOperations.h"
#include "engine/text/Utf8.h"
#include "shared/streaming/TwitchCommandParser.h"
#include "tests/scenarios/audio/Listening.h"

using namespace Zanter;

namespace {

struct CrowdTest : Deaf, HubSubscriber {
  using Hub = EventsContainer::Twitch;

  CrowdTest() {
    Hush();
    Hub::TwitchChantCapoProcessed.Subscribe<&CrowdTest::OnChant>(this);
    Hub::TwitchChantCrowdProcessed.Subscribe<&CrowdTest::OnChant>(this);
  }
  ~CrowdTest() override {
    Hub::TwitchChantCapoProcessed.Unsubscribe<&CrowdTest::OnChant>(this);
    Hub::TwitchChantCrowdProcessed.Unsubscribe<&CrowdTest::OnChant>(this);
  }
  void OnChant(const std::string& text, ChantOperationStep step, const TwitchCrowdChantOperationConfiguration&) {
    EXPECT_TRUE(IsUtf8(text) && CountUnits(text) <= 13) << text;
    m_text = text;
    m_steps.push_back(int(step));
    m_times.push_back(m_world.GetTime().Total() - m_begin);
  }
  static void Send(const std::string& line, int32_t variation = 0) {
    TwitchCommand command = TwitchCommandParser::Parse(line).value();
    command.m_Variation = variation;
    Hub::FireTwitchCommandEvent(command);
  }
  int Runs() {
    const auto all = m_match.m_client.GetContent().Load<TwitchOperationConfigurations>("Crowd/Commands");
    int runs = 0;
    for (const auto& configuration : all->GetAllConfigurations()) {
      runs += m_world.Find<TwitchManager>()->OperationFactory().AquireTwitchOperation(configuration)->UnfinishedRuns();
    }
    return runs;
  }

  double m_begin = 0;
  std::string m_text;
  std::vector<int> m_steps;
  std::vector<double> m_times;
};

TEST_F(CrowdTest, AChantGoesThroughItsStepsAndEnds) {
  m_begin = m_world.GetTime().Total();
  Send("!chant twelve units😀 and more");
  m_match.Run(18);
  EXPECT_EQ(m_text, "twelve units");  // the text was shortened before a character that needs several bytes
  EXPECT_THAT(m_steps, testing::ElementsAre(1, 2, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11));
  constexpr double T = 12 * 0.13, R = 4.8 + 2 * T + 1.5;
  EXPECT_THAT(m_times,
              testing::Pointwise(testing::DoubleNear(0.2), {0.0, 0.5, 0.5 + T, 1 + T, 3 + T, 4.5 + T, 4.8 + 2 * T, R,
                                                            R + 0.5, R + 2, R + 2.3 + T, R + 3.8 + T}));
  EXPECT_EQ(Runs(), 0);
}

TEST_F(CrowdTest, AFloodOfCommandsLeavesNothingBehind) {
  const char* commands[] = {"!clap", "!chant", "!capo", "!confetti", "!react", "!wave", "!jumbotron", "!../x", "!"};
  const std::string messages[] = {"", " {0}{1:x}<b>%n", " " + std::string(1000, 'x'), " 😀😀😀😀😀😀😀😀"};
  Random random;
  m_match.Run(3);
  const size_t routines = m_world.CountRoutines();
  for (int frame = 0; frame < 600; ++frame, m_match.Frame()) {
    for (int i = 0; i < 30; ++i) Send(commands[random.Int(0, 9)] + messages[random.Int(0, 4)], int32_t(random.Bits()));
    ASSERT_LT(CookiesOut(), 20);
  }
  m_match.Run(25);
  EXPECT_EQ(Runs(), 0);
  EXPECT_EQ(CookiesOut(), 0);
  EXPECT_LE(m_world.CountRoutines(), routines);
}

TEST_F(CrowdTest, TheClientCanExitDuringAChant) {
  Send("!chant go");
  Send("!clap");
  m_match.Run(1);
  EXPECT_EQ(Runs(), 2);
}

}  // namespace
