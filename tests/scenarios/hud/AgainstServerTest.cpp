// Compares the values that the HUD's elements show with those on the server.
#include "client/game/customization/dressing/CustomizationUtilities.h"
#include "client/ui/hud/map/MinimapMarkers.h"
#include "client/ui/hud/map/UIOffScreenIndicator.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/hud/player/UiHudAbilityButton.h"
#include "shared/match/arena/ControlZone.h"
#include "tests/scenarios/hud/BotMatch.h"
#include "tests/server/TestClient.h"

using namespace Zanter;

namespace {

class AgainstServerTest : public testing::Test {
protected:
  static std::string TextOf(const Node& root, std::string_view path) {
    return root.Child(path)->Find<Label>()->PlainText();
  }
  static Image& ImageOf(const Node& root, std::string_view path) { return *root.Child(path)->Find<Image>(); }
  static const Node& Panel() { return *BotMatch::Hud()->Child("content/gameMode")->Children().front(); }
  const GameModeScoreboard& Scores() { return m_match.m_server->Scores().m_token.m_Scoreboard; }
  Server::Match& Match() { return m_match.m_server->GetMatch(); }

  void Run(double seconds) {
    m_match.RunUntil([&] { return ServeOther(), false; }, seconds);
  }
  void ServeOther() {
    if (m_other) m_other->m_transport->Deliver();
  }
  void Enter() {
    ASSERT_TRUE(m_match.Enter("Tester", [this] { ServeOther(); }));
    Match().m_killed.Add(Bind<&AgainstServerTest::OnKilled>(this));
  }
  void OnKilled(const KillNotification& kill) {
    const auto nameOf = [&](uint32_t id) { return Match().Pawns().Pawns()[id - 1]->m_name; };
    m_lastKill = {nameOf(kill.m_KillerId), nameOf(kill.m_TargetId)};
    m_hasNewKill = true;
  }

  /// Waits until the client has caught up with the server, which is paused, and compares all values.
  void Compare() {
    Run(0.05);
    ASSERT_TRUE(m_match.RunUntil([&] { return ServeOther(), HasJustSentSnapshot(); }, 1));
    m_match.m_client.RunFrames(6);
    CompareRanking();
    CompareZones();
    CompareScoreboard();
    const PawnProto& pawn = *Match().GetSimulation()->FindPawn(LocalMatch::LocalPawn()->NetworkID());
    EXPECT_NEAR(ImageOf(*BotMatch::Hud(), "content/health/fill").m_fill,
                pawn.GetAttributeValue(GameplayAttributeType::Health) /
                    pawn.GetAttributeValue(GameplayAttributeType::MaxHealth),
                0.011f);
    int minutes = 0, seconds = 0;
    ASSERT_EQ(std::sscanf(TextOf(Panel(), "timer/text").c_str(), "%d:%d", &minutes, &seconds), 2);
    EXPECT_NEAR(minutes * 60 + seconds, Duration - m_match.m_server->Scores().m_token.m_Timer, 1.1);
  }
  bool HasJustSentSnapshot() { return Match().GetSimulation()->Tick() % Server::GameServer::TicksPerSnapshot == 0; }

  void CompareRanking() {
    std::map<std::string, int> shown, known;
    int above = INT_MAX;
    for (const auto& row : Panel().Child("ranking")->Children()) {
      const int score = shown[TextOf(*row, "name")] = std::stoi(TextOf(*row, "score"));
      EXPECT_LE(score, std::exchange(above, score));
    }
    for (uint8_t team = 0; team < Scores().GetTeamCount(); ++team) {
      known[CustomizationUtilities::RetrieveTeamName(team)] = Scores().GetTeamScore(team);
    }
    EXPECT_EQ(known.size(), Scores().GetTeamCount()) << "each team has a name of its own";
    EXPECT_EQ(shown, known);
  }

  void CompareZones() {
    for (const Server::Zone& zone : m_match.m_server->Scores().Zones()) {
      const Node& card = *Panel().Child("recap/RecapWidget_Zone" + zone.Rules().DisplayName());
      const ControlZoneMessageData& state = zone.State();
      SCOPED_TRACE(Format("zone {0} in {1}", zone.Rules().DisplayName(), state.m_CurrentState));
      if (state.m_CurrentState == ZoneStates::Capturing || state.m_CurrentState == ZoneStates::Stealing) {
        EXPECT_NEAR(ImageOf(card, "progress").m_fill, state.m_ZoneCaptureProgress, 0.03f);
        EXPECT_EQ(ImageOf(card, "progress").m_tint, CustomizationUtilities::RetrieveTeamColor(state.m_CapturingTeam));
        ++m_capturesSeen;
      }
      if (!state.m_ZoneIsCaptured || state.m_CurrentState == ZoneStates::Contested) continue;
      EXPECT_EQ(ImageOf(card, "owner").m_tint, CustomizationUtilities::RetrieveTeamColor(zone.Owner()));
      ++m_ownersSeen;
    }
  }

  void CompareScoreboard() {
    const Ref<ScreenScoreboard> board = ScreenScoreboard::InMatch();
    board->ShowScoreboard();
    int teamAbove = INT_MAX;
    for (const Ref<TeamScoreDisplay>& block : board->GetNode().FindAll<TeamScoreDisplay>()) {
      const uint8_t team = block->TeamId();
      EXPECT_EQ(std::stoi(TextOf(block->GetNode(), "score")), Scores().GetTeamScore(team));
      EXPECT_LE(Scores().GetTeamScore(team), std::exchange(teamAbove, Scores().GetTeamScore(team)));
      for (const uint32_t player : Scores().GetTeamPlayers(team)) {
        const Node& row = block->GetPlayerScoreDisplay(player)->GetNode();
        EXPECT_EQ(TextOf(row, "name"), Match().Pawns().Pawns()[player - 1]->m_name);
        EXPECT_EQ(row.Child("localPlayer")->IsActive(), player == LocalPawn()->NetworkID()) << player;
        for (size_t column = 0; const ManagedScoreType& type : Scores().ManagedScoreTypes()) {
          if (type.m_isInternal) continue;
          EXPECT_EQ(std::stoi(TextOf(*row.Child("cells")->Children()[column++], "score")),
                    std::max(Scores().GetPlayerScore(team, player, type.m_type), 0));
        }
        EXPECT_LE(Scores().GetPlayerScore(team, player, ScoreTypes::TotalScore),
                  Scores().GetPlayerScore(team, block->BestPlayer(), ScoreTypes::TotalScore));
      }
    }
    board->HideScoreboard();
  }

  void CompareNextKill() {
    m_hasNewKill = false;
    ASSERT_TRUE(m_match.RunUntil([&] { return ServeOther(), m_hasNewKill; }, 30));
    m_match.m_client.RunFrames(1);
    Run(0.1);
    const auto tells = [&](const Ref<Label>& line) {
      const std::string text = line->PlainText();
      return text.starts_with(m_lastKill.first) && text.ends_with(m_lastKill.second);
    };
    EXPECT_TRUE(std::ranges::any_of(
        BotMatch::Hud()->Child("content/feed")->FindAll<Label>(In::Children, With::ActiveOnly), tells));
  }

  void Watch() {
    for (int moment = 0; moment < 8; ++moment, Run(2.3)) Compare();
    CompareNextKill();
    Compare();
    EXPECT_GT(std::exchange(m_capturesSeen, 0), 0);
    EXPECT_GT(std::exchange(m_ownersSeen, 0), 0);
  }

  static constexpr double Duration = 200;
  BotMatch m_match;
  std::optional<TestClient> m_other;
  std::pair<std::string, std::string> m_lastKill;
  bool m_hasNewKill = false;
  int m_capturesSeen = 0, m_ownersSeen = 0;
};

TEST_F(AgainstServerTest, InAMatchAndInTheNext) {
  for (const uint64_t seed : {1u, 2u}) {
    m_match.Order(Duration, seed);
    Enter();
    ASSERT_TRUE(m_match.RunUntil(BotMatch::IsFight));
    Watch();
    ASSERT_TRUE(Main::Instance->ClientFlow().LeaveMatch(ClientFlow::MatchEndReason::MenuPopupQuit));
    Run(1);
  }
}

TEST_F(AgainstServerTest, ForPlayersWhoJoinLate) {
  m_match.Order(Duration);
  m_other.emplace(m_match.m_memory, m_match.m_transport->Local().m_port);
  m_other->m_reader.m_Context.m_Tables = m_match.Manager().Tables().Sizes();
  Run(0.1);
  m_other->SendVersion();
  Run(0.1);
  m_other->SendLoaded();
  Run(15);
  // The bot whose place the player takes has just used a power, and died.
  constexpr uint32_t Replaced = 2;
  Server::Skater& skater = *Match().GetSimulation()->FindSkater(Replaced);
  Match().Pawns().Pawns()[Replaced - 1]->m_isReplacementBot = false;
  ControlInputClass command;
  command.m_CameraForward = Vec3::Forward;
  command.m_CameraUp = Vec3::Up;
  command.SetButtonPressed(ButtonType::Power3, true);
  skater.Command(command);
  Run(0.5);
  Match().Pawns().Pawns()[Replaced - 1]->m_isReplacementBot = true;
  skater.Abilities().Attributes().m_Health.m_Value = 0;
  Enter();
  Run(0.3);
  EXPECT_EQ(BotMatch::Hud()->Child("content/touch/powers/power3")->Find<UiHudAbilityButton>()->State(),
            UiHudAbilityButton::VisualState::Cooldown);
  Watch();
}

TEST_F(AgainstServerTest, OnlyTheOwnerIsToldToDefendAZoneWhoseCaptureHasStopped) {
  m_match.Order(Duration);
  Enter();
  const uint8_t local = LocalMatch::LocalPawn()->GetTeamId(), other = local == 0;
  // The server doesn't change zones before the fight.
  ControlZoneMessageData& state = Match().Scores().Zones().front().State();
  for (const uint8_t owner : {local, other}) {
    state.m_ZoneIsCaptured = true;
    state.m_TeamOwner = owner;
    state.m_CapturingTeam = owner == local ? other : local;
    for (const ZoneStates step : {ZoneStates::Stealing, ZoneStates::StealingPaused, ZoneStates::Clearing}) {
      state.m_CurrentState = step;
      Run(0.25);
      EXPECT_EQ(m_match.m_client.Shows("Defend"), owner == local) << NameOf(step);
    }
  }
}

TEST_F(AgainstServerTest, TheMinimapShowsWhichZonesWereContestedBefore) {
  m_match.Order(Duration);
  Match().Scores().Zones().front().State().m_CurrentState = ZoneStates::CaptureConflict;
  Enter();
  const auto markers = BotMatch::Hud()->FindAll<MinimapControlZone>(In::Children);
  const auto shapeOf = [&](size_t zone) { return markers[zone]->GetNode().Find<Image>()->m_sprite; };
  EXPECT_NE(shapeOf(0), shapeOf(1));
  EXPECT_EQ(shapeOf(1), shapeOf(2));
}

TEST_F(AgainstServerTest, ComposedTextsFollowTheLanguage) {
  const std::pair<const char*, const char*> texts[] = {{"Capture", "Capturar"},
                                                       {"Allies, be the first to reach", "cheguem primeiro a"},
                                                       {"Tester took out Tester", "Tester abateu Tester"}};
  m_match.Order(Duration);
  Enter();
  ASSERT_TRUE(m_match.RunUntil(BotMatch::IsFight));
  EventsContainer::Gameplay::EventPlayerKilled.Fire(BotMatch::LocalPawn(), BotMatch::LocalPawn(), {});
  Run(0.2);
  for (const auto& [english, portuguese] : texts) EXPECT_TRUE(m_match.m_client.Shows(english)) << english;
  LocalizationDB::SetActiveLanguage(LanguageID::BrazilianPortuguese);
  Run(0.1);
  for (const auto& [english, portuguese] : texts) {
    EXPECT_TRUE(m_match.m_client.Shows(portuguese)) << portuguese;
    EXPECT_FALSE(m_match.m_client.Shows(english)) << english;
  }
  LocalizationDB::SetActiveLanguage(LanguageID::English);
}

TEST_F(AgainstServerTest, TheDeadHaveNoNamePlates) {
  m_match.Order(Duration);
  Enter();
  ASSERT_TRUE(m_match.RunUntil(BotMatch::IsFight));
  const auto find = [&](bool isTeammate) -> Server::Skater& {
    return *std::ranges::find_if(Match().GetSimulation()->Skaters(), [&](const Server::Skater& skater) {
      return (skater.Team() == LocalPawn()->GetTeamId()) == isTeammate && skater.Id() != LocalPawn()->NetworkID();
    });
  };
  Server::Skater* const others[] = {&find(true), &find(false)};
  PawnProto* pawns[2];
  Ref<Node> plates[2];
  const auto layer = BotMatch::Hud()->Find<UIOffScreenIndicator>(In::Children);
  for (int i = 0; i < 2; ++i) {
    pawns[i] = Main::Instance->GameManager()->GetPawnProtoFromNetworkID(others[i]->Id());
    plates[i] = layer->TryGetTargetIndicatorByType(pawns[i]->GetNode(), UIIndicatorType::PawnStatus)->Element();
  }
  const auto isShown = [](const Ref<Node>& plate) { return plate->IsSwitchedOn(); };
  const auto detectRival = [&] { EventsContainer::Gameplay::FireUpdateEnemyDetectedPawnsVisibility({pawns[1]}); };
  detectRival();
  EXPECT_TRUE(std::ranges::all_of(plates, isShown));
  for (Server::Skater* skater : others) skater->Abilities().Attributes().m_Health.m_Value = 0;
  EXPECT_TRUE(m_match.RunUntil([&] { return std::ranges::none_of(plates, isShown); }, 0.5));
  detectRival();
  EXPECT_FALSE(isShown(plates[1]));
  EXPECT_TRUE(m_match.RunUntil([&] { return isShown(plates[0]); }, 20)) << "the player is back";
}

TEST_F(AgainstServerTest, PlayersWhoAreDeadWhenTheMatchEndsOnlySeeTheWinner) {
  m_match.Order(4);
  Enter();
  ASSERT_TRUE(m_match.RunUntil(BotMatch::IsFight));
  Run(3);
  Match().GetSimulation()->FindSkater(LocalPawn()->NetworkID())->Abilities().Attributes().m_Health.m_Value = 0;
  EXPECT_TRUE(m_match.RunUntil([&] { return m_match.m_client.Shows("Back on the rink"); }, 1));
  ASSERT_TRUE(m_match.RunUntil([&] { return m_match.m_client.Shows("wins"); }, 5));
  Run(0.2);
  EXPECT_FALSE(m_match.m_client.Shows("Back on the rink"));
}

TEST_F(AgainstServerTest, TheAnnouncerNamesTheTeamThatHoldsTheZones) {
  m_match.Order(Duration);
  Enter();
  ASSERT_TRUE(m_match.RunUntil(BotMatch::IsFight));
  const uint8_t third = 2;
  for (Server::Zone& zone : Match().Scores().Zones()) {
    zone.State().m_ZoneIsCaptured = true;
    zone.State().m_TeamOwner = third;
    zone.State().m_CurrentState = ZoneStates::Captured;
  }
  EXPECT_TRUE(m_match.RunUntil([&] { return m_match.m_client.Shows("RAIDERS HOLD EVERY ZONE"); }, 10));
}

TEST(HostileNameTest, SpoilsNoLine) {
  const std::string names[] = {"</noparse><size=400%><color=red>X<br>\n", std::string(1000, 'W'),
                               "\u202Eשלום עולם مرحبا"};
  for (const std::string& name : names) {
    BotMatch match;
    match.Order(200);
    ASSERT_TRUE(match.Enter(name));
    match.Run(0.2);
    EventsContainer::Gameplay::EventPlayerKilled.Fire(BotMatch::LocalPawn(), BotMatch::LocalPawn(), {});
    ScreenScoreboard::InMatch()->ShowScoreboard();
    match.Run(0.1);
    const Ref<Label> line = BotMatch::Hud()->Child("content/feed")->Find<Label>(In::Children, With::ActiveOnly);
    EXPECT_NE(line->PlainText().find("took out"), std::string::npos);
    EXPECT_LT(line->PreferredWidth(), 1200) << name;
    EXPECT_LT(line->PreferredHeight(2000), 40) << name;
    for (const auto& row : ScreenScoreboard::InMatch()->GetNode().FindAll<PlayerScoreDisplay>()) {
      const Ref<Label> shown = row->GetNode().Child("name")->Find<Label>();
      EXPECT_TRUE(!shown->m_tags && shown->m_ellipsis && !shown->m_wrap);
    }
  }
}

}  // namespace
