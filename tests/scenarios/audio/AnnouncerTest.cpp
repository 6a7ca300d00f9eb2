#include "base/events/GameplayEvents.h"
#include "base/events/UIEvents.h"
#include "client/game/match/modes/GameModeUtils.h"
#include "client/game/match/show/AnnouncerManager.h"
#include "engine/sound/SoundBank.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/data/GameModeDominationNewCaptureInfo.h"
#include "tests/scenarios/audio/Listening.h"
#include "tests/shared/match/ZoneSnapshot.h"

using namespace Zanter;
using testing::ElementsAre;

namespace {

struct AnnouncerTest : Deaf, HubSubscriber {
  using Hub = EventsContainer::Gameplay;

  AnnouncerTest() {
    EventsContainer::UI::SubtitleEvent.Subscribe<&AnnouncerTest::OnSubtitle>(this);
    EventsContainer::UI::GameModeStoryTextEventRequested.Subscribe<&AnnouncerTest::OnBanner>(this);
    EventsContainer::UI::GameModeStoryTextEventVisibilityChanged.Subscribe<&AnnouncerTest::OnBannerHidden>(this);
  }
  ~AnnouncerTest() override {
    EventsContainer::UI::SubtitleEvent.Unsubscribe<&AnnouncerTest::OnSubtitle>(this);
    EventsContainer::UI::GameModeStoryTextEventRequested.Unsubscribe<&AnnouncerTest::OnBanner>(this);
    EventsContainer::UI::GameModeStoryTextEventVisibilityChanged.Unsubscribe<&AnnouncerTest::OnBannerHidden>(this);
  }
  void OnSubtitle(const std::string& text) { m_said.push_back(text); }
  void OnBanner(const GameModeStoryTextEvent&, int32_t) {
    ++m_banners;
    m_showsBanner = true;
  }
  void OnBannerHidden(bool) { m_showsBanner = false; }

  /// Joins a match in which nothing happens that the announcer would report.
  void JoinQuietMatch() {
    Server::MatchOrder order = LocalMatch::Order();
    order.m_GameDuration = 1000;
    order.m_Bots = BotSpawnMode::Disabled;
    m_match.Serve(order);
    ASSERT_TRUE(m_match.Join());
    m_match.Run(8);
    m_said.clear();
    m_announcer = Main::Instance->GameManager()->AnnouncerManager();
  }
  static AnnouncerEvent Line(const char* name, int priority, float timeToLive = 5) {
    const SoundEvent voice{{std::string("Announcer_") + name}, Tessaryn::Sound::SoundEventFlags::IsVoice};
    return {.m_MustInteruptCurrentEvent = priority < 0,
            .m_Priority = priority,
            .m_TimeToLiveInQueue = timeToLive,
            .m_GlobalSoundEvent = voice};
  }

  Ref<AnnouncerManager> m_announcer;
  std::vector<std::string> m_said;
  size_t m_banners = 0;
  bool m_showsBanner = false;
};

TEST_F(AnnouncerTest, AnnouncementsOfACompleteMatchNeverOverlap) {
  const std::vector<SoundDefinition>& lines = m_match.m_client.GetContent().Load<SoundBank>("Sounds/Speech")->m_sounds;
  m_match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_GameDuration = 65});
  ASSERT_TRUE(m_match.Join());
  ASSERT_TRUE(m_match.RunUntil([] { return Main::Instance->GameManager()->MatchState() == MatchState::Playing; }, 20));
  m_match.Run(0.1);
  EXPECT_FALSE(m_showsBanner) << "it tells the player to get ready, although the match has begun";
  const auto isSpoken = [](const SoundDefinition& line) {
    return SoundController::DefaultEmitter()->IsEventPlaying(SoundId(line.m_name).Value());
  };
  ptrdiff_t mostAtOnce = 0;
  ASSERT_TRUE(m_match.RunUntil(
      [&] {
        mostAtOnce = std::max(mostAtOnce, std::ranges::count_if(lines, isSpoken));
        return !Main::Instance->GameManager();
      },
      120));
  EXPECT_EQ(mostAtOnce, 1);
  EXPECT_THAT(m_said, testing::IsSupersetOf(
                          {"Skaters, take the zones!", "Get ready!", "One minute left!", "And that is the match!"}));
  EXPECT_GE(m_banners, m_said.size());
}

TEST_F(AnnouncerTest, LinesPlayByPriorityUnlessTheyHaveWaitedTooLong) {
  JoinQuietMatch();
  const AnnouncerEvent late = Line("Ahead", 50), stale = Line("LostAll", 20, 1), first = Line("Countdown", 10);
  for (const AnnouncerEvent* event : {&late, &stale, &first}) m_announcer->Queue(*event);
  m_match.Run(6);
  EXPECT_THAT(m_said, ElementsAre("Get ready!", "Your team pulls ahead!"));
}

/// The interruption can come while another line is spoken, or in the pause after it.
TEST_F(AnnouncerTest, AnInterruptingAnnouncementIsPlayedToItsEnd) {
  JoinQuietMatch();
  const AnnouncerEvent brief = Line("Countdown", 10), next = Line("Ahead", 50), urgent = Line("EnemyDomination", -1);
  for (const double wait : {0.2, m_sounds.LengthOf("Announcer_Countdown") + 0.3}) {
    m_said.clear();
    m_announcer->Queue(brief);
    m_announcer->Queue(next);
    m_match.Run(wait);
    m_announcer->Queue(urgent);
    m_match.Run(m_sounds.LengthOf("Announcer_EnemyDomination"));
    EXPECT_THAT(m_said, ElementsAre("Get ready!", "The enemy holds every zone!"));
    m_match.Run(4);
    EXPECT_EQ(m_said.size(), 3u);
  }
}

TEST_F(AnnouncerTest, CapturesAreAnnouncedFromThePlayersPointOfView) {
  JoinQuietMatch();
  ControlZone* zone = m_world.Find<ControlZone>().Get();
  const uint8_t us = GameModeUtils::GetLocalTeamID(), them = (us + 1) % 3, others = (us + 2) % 3;
  const struct {
    GameModeDominationNewCaptureInfo m_capture;
    std::string m_said;
  } table[] = {
      {{zone, us, 255, 1, false, false}, "Zone A captured!"},
      {{zone, them, us, 1, false, false}, "Zone A lost!"},
      {{zone, them, us, 1, true, false}, "You have no zones left!"},
      {{zone, them, others, 1, false, false}, ""},
      {{zone, us, them, 2, false, false}, "Your team is taking over!"},
      {{zone, them, us, 2, false, false}, "Zone A lost!"},
      {{zone, them, us, 2, true, false}, "The enemy is taking over!"},
      {{zone, them, others, 2, true, false}, ""},
      {{zone, us, them, 3, true, true}, "Total domination!"},
      {{zone, us, us, 3, true, true}, ""},
  };
  for (const auto& [capture, said] : table) {
    m_said.clear();
    Hub::FireDominationNewCaptureMessage(capture);
    m_match.Run(3.5);
    EXPECT_EQ(m_said.empty() ? "" : m_said.front(), said);
  }

  Hub::FireTeamListWinsGame({});
  EXPECT_FALSE(m_announcer->InterruptingEvent());
}

TEST_F(AnnouncerTest, ALeadAndTheLastPointsAreAnnouncedOnce) {
  JoinQuietMatch();
  // Players who join late receive the scores of one team after the other, before the match starts for them. Then the
  // timer jumps to the current time. Nobody is about to win while all teams have the same score.
  Main::Instance->GameManager()->SetMatchState(MatchState::Loading);
  Hub::FireTeamScoreChanged((GameModeUtils::GetLocalTeamID() + 1) % 3, ScoreTypes::TotalScore, 38);
  for (const char* sound : {"Score_Enemy", "Score_NearEnemy"}) {
    EXPECT_FALSE(SoundController::DefaultEmitter()->IsEventPlaying(SoundId(sound).Value())) << sound;
  }
  Main::Instance->GameManager()->SetMatchState(MatchState::Playing);
  Hub::FireGameTimerChanged(960, 0);
  Hub::FireGameTimerChanged(970, 969);
  m_match.Run(2);
  for (const int score : {5, 11, 20, 33, 35}) {
    Hub::FireTeamScoreChanged(GameModeUtils::GetLocalTeamID(), ScoreTypes::TotalScore, score);
    m_match.Run(2);
  }
  EXPECT_THAT(m_said, ElementsAre("Your team pulls ahead!", "Victory is close!"));
}

TEST_F(AnnouncerTest, TheAlarmOfAContestEndsByItselfOrWithTheNextCapture) {
  JoinQuietMatch();
  ControlZone* zone = m_world.Find<ControlZone>().Get();
  const Ref<SoundEmitter> emitter = zone->GetNode().Find<SoundEmitter>();
  const auto isPlaying = [&](const char* sound) { return emitter->IsEventPlaying(SoundId(sound).Value()); };
  Hub::FireZoneCaptureStarted(zone, 1, 1);
  Hub::FireZoneContested(zone, 1, 2);
  m_match.Run(1);
  EXPECT_TRUE(isPlaying("Zone_Contested"));
  EXPECT_FALSE(isPlaying("Zone_Capturing"));
  Hub::FireZoneCaptured(zone, 1, 1);
  m_match.Run(0.2);
  EXPECT_TRUE(isPlaying("Zone_Contested"));
  m_match.Run(m_sounds.LengthOf("Zone_Contested"));
  EXPECT_FALSE(emitter->IsPlaying());
  Hub::FireZoneContested(zone, 1, 2);
  Hub::FireZoneCaptureStarted(zone, 2, 1);
  m_match.Run(0.5);
  EXPECT_FALSE(isPlaying("Zone_Contested"));
  EXPECT_TRUE(isPlaying("Zone_Capturing"));
}

/// This parameter silences the capture, which the match reports again when the last player leaves the zone.
TEST_F(AnnouncerTest, TheSoundsOfAZoneKnowThatItIsEmpty) {
  JoinQuietMatch();
  ControlZone* zone = m_world.Find<ControlZone>().Get();
  ControlZoneMessageData state = zone->NetworkedProperties();
  state.m_CurrentState = ZoneStates::CapturePaused;
  TellZone(*zone, state);
  m_match.Frame();
  EXPECT_TRUE(zone->GetNode().Find<SoundEmitter>()->IsEventPlaying(SoundId("Zone_Capturing").Value()));
  EXPECT_EQ(m_sounds.GetParameter("Zone_Players", &zone->GetNode()), 0);
}

}  // namespace
