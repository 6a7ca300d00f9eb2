#include "client/game/vfx/feedback/DamageAwarenessHandler.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/hud/feed/NewBallCountdown.h"
#include "client/ui/hud/feed/ScreenSubtitles.h"
#include "client/ui/hud/feed/UiHudQuickChat.h"
#include "client/ui/hud/feed/UiPlayerEntrance.h"
#include "client/ui/hud/map/Minimap.h"
#include "client/ui/hud/map/PlayerRadar.h"
#include "client/ui/hud/models/GameModeDataManager.h"
#include "client/ui/hud/models/HudDataManager.h"
#include "client/ui/hud/modes/Scoreboard.h"
#include "client/ui/hud/modes/UiHudGameModeClassic.h"
#include "client/ui/hud/modes/UiHudGameModeDrone.h"
#include "client/ui/hud/modes/UiHudGameModeEmpty.h"
#include "client/ui/hud/modes/UiHudGameModeTimeAttack.h"
#include "client/ui/hud/modes/UiScoreboard.h"
#include "client/ui/hud/player/UiHudAbilityButton.h"
#include "client/ui/hud/root/ScreenHud.h"
#include "client/ui/input/touch/SwipePad.h"
#include "client/ui/input/touch/TouchAreas.h"
#include "engine/canvas/core/Canvases.h"
#include "engine/canvas/core/Group.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "shared/match/arena/ControlZone.h"
#include "shared/match/effects/ScreenEffects.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/duel/Duel.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

/// The player stands in the south of the yard and looks north. The rival does nothing.
class HudTest : public testing::Test {
protected:
  using Sprint = ILeftTouchControl::UISprintState;

  HudTest() {
    m_duel.TameFoe();
    m_duel.Place({-8, 0, -14}, 0, {8, 0, -14});
  }
  static Node& Screen() { return ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->GetNode(); }
  template <class T> static T& The() { return *Screen().Find<T>(In::Children); }
  void Play(const std::string& script, double seconds = 0.3) {
    m_duel.Play(script);
    m_duel.Wait(seconds);
  }
  /// Shows a template that no game mode uses, instead of the panel of the game mode.
  template <class T> Ref<T> Show(const std::string& name) {
    const Ref<Node> made =
        m_duel.m_client.GetWorld().Instantiate(m_duel.m_client.GetContent().Load<Node>("Templates/Hud/" + name),
                                               {.m_parent = Screen().Child("content/gameMode")});
    if (const auto panel = made->Find<UiHudGameModeBase>()) panel->Initialize(The<ScreenHud>());
    return made->Find<T>();
  }
  bool Shows(std::string_view text) {
    m_duel.m_client.RunFrames(2);
    return m_duel.m_client.Shows(text);
  }

  Duel m_duel{LocalMatch::Setup{}};
};

TEST_F(HudTest, HealthAndCooldownFollowTheServer) {
  m_duel.Place({-8, 0, -14}, 0, {-8, 0, -12.5f});
  const float full = Duel::Health(m_duel.Player());
  m_duel.m_foeHolds = ButtonType::Attack;
  ASSERT_TRUE(m_duel.WaitFor([&] { return Duel::Health(m_duel.Player()) < full; }, 3));
  m_duel.m_foeHolds.reset();
  m_duel.Wait(1.5);
  EXPECT_NEAR(HudDataManager::Get().HealthValue(), Duel::Health(m_duel.Player()) / full, 0.01f);

  const auto button = Screen().Child("content/touch/powers/power1")->Find<UiHudAbilityButton>();
  m_duel.Tap(Controls::Touch().m_powers[0], 2);
  EXPECT_EQ(button->State(), UiHudAbilityButton::VisualState::Cooldown);
  ASSERT_TRUE(m_duel.WaitFor([&] { return button->State() == UiHudAbilityButton::VisualState::Useable; }, 15));
  m_duel.TakeAbilities();
  m_duel.Tap(Controls::Touch().m_powers[0], 1.5);
  EXPECT_THAT(m_duel.TakeAbilities(), testing::Contains("swordthrow"));

  Play("0 Digit3 down\n0.2 X tap\n0.3 Digit3 up", 1);  // is cancelled after it was used
  const auto bash = Screen().Child("content/touch/powers/power3")->Find<UiHudAbilityButton>();
  EXPECT_EQ(bash->State(), UiHudAbilityButton::VisualState::Cooldown);
  m_duel.Player().Abilities().Attributes().m_Stamina.m_Value = 1;
  Play("0 Space tap", 0.5);
  EXPECT_EQ(HudDataManager::Get().StaminaValue(), 0);
  EXPECT_EQ(bash->State(), UiHudAbilityButton::VisualState::Cooldown);
}

TEST_F(HudTest, ATapOpensTheScoreboardAndALongPressShowsItForAsLongAsItLasts) {
  const std::pair<const char*, bool> steps[] = {
      {"0 Tab tap", true},        {"0 Tab tap", false},      {"0 Tab down", true}, {"0 Tab up", false},
      {"0 PadSelect tap", true},  {"0 Escape tap", false},   {"0 Tab tap", true},  {"0 PadStart tap", false},
      {"0 PadSelect down", true}, {"0 PadSelect up", false}, {"0 Tab tap", true},
  };
  for (const auto& [input, isShown] : steps) {
    Play(input, 0.5);
    EXPECT_EQ(ScreenScoreboard::InMatch()->IsShown(), isShown) << input;
    EXPECT_FALSE(ScreenManager::Get()->IsScreenOpen(ScreenType::Options)) << input;
  }
  PopupGameModeEffect lesson;
  lesson.m_Type = GameplayPopupType::Modal;
  lesson.LaunchEffect(m_duel.m_client.GetWorld());
  for (const char* input : {"", "0 Tab tap"}) {
    Play(input, 0.5);
    EXPECT_FALSE(ScreenScoreboard::InMatch()->IsShown()) << "it would hide the text";
  }
}

TEST_F(HudTest, NoInputReachesTheSkaterWhileThePlayerIsAskedWhetherToLeave) {
  const struct {
    const char *m_menu, *m_back, *m_others;
  } devices[] = {{"0 Escape tap", "0 Escape tap", "0 E tap\n0.1 Space tap\n0.2 Digit1 tap\n0.3 W down\n0.8 W up"},
                 {"0 PadStart tap", "0 PadB tap",
                  "0 PadX tap\n0.1 PadRightTrigger 1\n0.2 PadRightTrigger 0\n0.3 PadLeftY 1\n0.8 PadLeftY 0"}};
  const ScreenManager& screens = *ScreenManager::Get();
  const Vec3 position = m_duel.Player().Position();
  (void)m_duel.TakeAbilities();
  for (const auto& [menu, back, others] : devices) {
    Play(menu, 0.5);
    ASSERT_TRUE(m_duel.m_client.Click("btnLeaveMatch")) << menu;
    m_duel.Wait(0.5);
    Play(others, 1.5);
    ASSERT_TRUE(screens.IsScreenOpen(ScreenType::PopupModalConfirmation)) << menu;
    for (const ScreenType closed : {ScreenType::PopupModalConfirmation, ScreenType::Options}) {
      Play(back, 0.6);
      EXPECT_FALSE(screens.IsScreenOpen(closed)) << menu;
      const Ref<Node> selected = Canvases::Of(m_duel.m_client.GetWorld()).m_selection.Get();
      EXPECT_EQ(selected && selected->Name() == "btnLeaveMatch", screens.IsScreenOpen(ScreenType::Options)) << menu;
    }
  }
  EXPECT_THAT(m_duel.TakeAbilities(), testing::IsEmpty());
  EXPECT_LT(Distance(m_duel.Player().Position(), position), 0.1);
}

TEST_F(HudTest, TheConnectionIconTurnsRedWithinASecondAfterTheServersLastMessage) {
  const Node& icon = *Screen().Child("content/connection");
  const auto isRed = [&] { return icon.IsActive() && icon.Find<Image>()->m_tint.g == 0; };
  m_duel.Wait(1.5);
  EXPECT_FALSE(isRed());
  EXPECT_TRUE(m_duel.m_client.RunUntil(isRed, 1)) << "only the client runs";
  m_duel.Wait(1.5);
  EXPECT_FALSE(isRed());
}

TEST_F(HudTest, TheMinimapAndADamageArrowTurnWithTheView) {
  DamageAwarenessHandler::Of(*Duel::LocalPawn())->AddHit(m_duel.Foe().Id());  // the rival is 16 m to the east
  const Node& arrow = *Duel::View().Child("HitDirection/arrow");
  const Node& marker = Screen().Find<MinimapOtherPlayer>(In::Children)->GetNode();
  const Node& centre = The<MinimapLocalPlayer>().GetNode();
  const Node& north = *The<Minimap>().GetNode().Child("compass/north");
  for (const auto& [yaw, direction] :
       {std::pair{0.f, Vec2{1, 0}}, {90.f, {0, 1}}, {180.f, {-1, 0}}, {270.f, {0, -1}}}) {
    m_duel.Place({-8, 0, -14}, yaw, {8, 0, -14});
    const Vec3 pointing = arrow.LocalPose().m_rotation * Vec3::Right;
    const Vec2 onMap =
        RectTransform::Of(marker)->ScreenRect().Centre() - RectTransform::Of(centre)->ScreenRect().Centre();
    EXPECT_NEAR(SignedAngle(direction, Vec2{pointing.x, pointing.y}), 0, 3) << yaw;
    EXPECT_NEAR(SignedAngle(direction, onMap), 0, 20) << yaw;
    EXPECT_GT(north.Up().y, 0.99f) << "an N on its side looks like a Z";
  }
  EXPECT_TRUE(arrow.IsActive());
  m_duel.Wait(1);
  EXPECT_FALSE(arrow.IsActive());
}

TEST_F(HudTest, ACardStaysAboveItsZoneOrPointsToItFromTheBorder) {
  const Node& zone = AllControlZones().front()->GetNode();
  const Node& card = The<UIOffScreenIndicator>().TryGetTargetIndicator(zone)->GetNode();
  const Vec2 screen = Canvases::Of(m_duel.m_client.GetWorld()).ScreenSize();
  const Vec3 position{-8, 0, -14}, towards = ProjectOnPlane(zone.Position() - position, Vec3::Up);
  EXPECT_LT(The<UIOffScreenIndicator>().OffScreenCanvas()->m_order, Screen().Find<Canvas>()->m_order)
      << "name tags pass below panels";
  const Node& rival = Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id())->GetNode();
  EXPECT_LT(The<UIOffScreenIndicator>().TryGetTargetIndicator(rival)->GetNode().SiblingIndex(), card.SiblingIndex())
      << "name tags pass below the letters of zones";
  for (int turned = 0; turned < 360; turned += 30) {  // degrees to the right, away from the zone
    m_duel.Place(position, SignedAngle(Vec3::Forward, towards, Vec3::Up) + float(turned), {8, 0, -14});
    m_duel.Wait(0.3);
    const Rect area = RectTransform::Of(card)->ScreenRect();
    const bool isVisible = turned < 45 || turned > 315;
    EXPECT_EQ(card.Child("arrow")->IsActive(), !isVisible) << turned;
    if (isVisible) {
      const float column = Duel::View().Find<Camera>()->GetView().ToViewport(zone.Position()).x * screen.x;
      EXPECT_NEAR(area.Centre().x, column, 2) << turned;
    } else {
      const Vec3 pointing = card.Child("arrow")->LocalPose().m_rotation * Vec3::Up;
      EXPECT_LT(Abs(DeltaAngle(SignedAngle(Vec2::Up, {pointing.x, pointing.y}), float(turned))), 35) << turned;
      EXPECT_FALSE((Rect{screen / 4, screen * 0.75f}).Contains(area.Centre())) << turned;
    }
    for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
      EXPECT_TRUE(Intersection(RectTransform::Of(obstacle->GetNode())->ScreenRect(), area).IsEmpty())
          << turned << ' ' << obstacle->GetNode().Path();
    }
  }
}

TEST_F(HudTest, NoPanelCoversTheCardOfTheZoneInWhichThePlayerIs) {
  const Node& zone = AllControlZones().front()->GetNode();
  const Node& card = The<UIOffScreenIndicator>().TryGetTargetIndicator(zone)->GetNode();
  m_duel.Place(zone.Position(), 0, {8, 0, -14});
  EXPECT_TRUE(Screen().Child("content/feedback")->IsActive()) << "the match has just begun";
  The<ScreenHud>().DisplayCelebration([] { return std::string("Victory"); });
  m_duel.Wait(0.3);
  for (const IndicatorObstacle* panel : IndicatorObstacle::s_shown) {
    for (const char* part : {"letter", "texts/action"}) {
      const Rect area = RectTransform::Of(*card.Child(part))->ScreenRect();
      EXPECT_TRUE(Intersection(RectTransform::Of(panel->GetNode())->ScreenRect(), area).IsEmpty())
          << panel->GetNode().Path() << " covers " << part;
    }
  }
}

TEST_F(HudTest, TheTextsOfACardDontCoverTheNameOfARivalInFrontOfTheZone) {
  const Node& zone = AllControlZones().front()->GetNode();
  const Node& rival = Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id())->GetNode();
  const Node& card = The<UIOffScreenIndicator>().TryGetTargetIndicator(zone)->GetNode();
  const Node& name = The<UIOffScreenIndicator>().TryGetTargetIndicator(rival)->GetNode();
  const Vec3 position{-8, 0, -14}, towards = ProjectOnPlane(zone.Position() - position, Vec3::Up);
  for (const float metres : {2.f, 4.f, 6.f}) {
    m_duel.Place(position, SignedAngle(Vec3::Forward, towards, Vec3::Up), position + towards.Normalized() * metres);
    m_duel.Wait(0.5);
    for (const char* text : {"texts/action", "texts/distance"}) {
      const Rect area = RectTransform::Of(*card.Child(text))->ScreenRect();
      EXPECT_TRUE(Intersection(RectTransform::Of(name)->ScreenRect(), area).IsEmpty()) << text << ' ' << metres;
    }
  }
}

TEST_F(HudTest, TheCardOfAZoneThatThePlayerLeavesDoesNotCrossTheMiddle) {
  const Node& zone = AllControlZones().front()->GetNode();
  const Ref<UIIndicatorElement> card = The<UIOffScreenIndicator>().TryGetTargetIndicator(zone);
  const Vec2 middle = Canvases::Of(m_duel.m_client.GetWorld()).ScreenSize() / 2;
  m_duel.Place(zone.Position(), 180, {8, 0, -14});
  ASSERT_TRUE(card->IsSticking());
  m_duel.Begin(Controls::KeysAndMouse().m_forward);
  float nearest = 1000;  // pixels
  m_duel.WaitFor(
      [&] {
        nearest = Min(nearest, Distance(RectTransform::Of(card->GetNode())->ScreenRect().Centre(), middle));
        return false;
      },
      2);
  EXPECT_TRUE(card->IsAtBorder());
  EXPECT_GT(nearest, 150);
}

TEST(IndicatorTest, NameTagsThatPassEachOtherDontJump) {
  constexpr Rect Tag{{-68, 0}, {68, 44}};
  IndicatorSpacing spacing;
  float resting = 0, passing = 0, longestStep = 0;
  int covered = 0;  // number of frames in which one tag covers more than the other's edge
  for (float x = -300; x < 300; x += 4) {
    const float before = passing;
    spacing.Clear();
    spacing.Place(Tag, resting, 1 / 60.f);
    spacing.Place(Tag.Moved({x, 10}), passing, 1 / 60.f);
    longestStep = Max(longestStep, Abs(passing - before));
    covered += Abs(x) < 132 && Abs(passing + 10 - resting) < 40;
  }
  EXPECT_LT(longestStep, 12);
  EXPECT_LT(covered, 10);
}

TEST(IndicatorTest, AnIndicatorMovesToTheNearestFreePosition) {
  constexpr Rect Above{{-150, 100}, {150, 140}}, Below{{-150, -50}, {150, -10}}, Tag{{-68, 0}, {68, 44}};
  const std::tuple<const char*, Rect, float> cases[] = {
      {"free", Tag, 0},
      {"beside the others", Tag.Moved({220, 100}), 0},
      {"over the upper one's lower edge", Tag.Moved({0, 70}), -16},
      {"over the upper one's upper edge", Tag.Moved({0, 130}), 12},
      {"too high to fit between them", {{-58, 0}, {58, 132}}, 142},
  };
  for (const auto& [name, area, expected] : cases) {
    IndicatorSpacing spacing;
    float above = 0, below = 0, shift = 0;
    spacing.Place(Above, above, 10);
    spacing.Place(Below, below, 10);
    spacing.Place(area, shift, 10);
    EXPECT_NEAR(shift, expected, 0.1f) << name;
  }
}

TEST_F(HudTest, ANotchCoversNothingAndLeavesTheCrosshairInTheMiddle) {
  constexpr float Notch = 200;  // pixels
  m_duel.m_client.GetWorld().Get<Device>()->SetSafeAreaInsets({Notch, 0}, {});
  const Node& zone = AllControlZones().front()->GetNode();
  const Vec3 position{-8, 0, -14}, towards = ProjectOnPlane(zone.Position() - position, Vec3::Up);
  m_duel.Place(position, SignedAngle(Vec3::Forward, towards, Vec3::Up), {8, 0, -14});
  m_duel.Wait(0.5);
  for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
    EXPECT_GE(RectTransform::Of(obstacle->GetNode())->ScreenRect().m_min.x, Notch - 0.5f) << obstacle->GetNode().Path();
  }
  const auto centreOf = [](const Node& element) { return RectTransform::Of(element)->ScreenRect().Centre(); };
  const Vec2 middle = Canvases::Of(m_duel.m_client.GetWorld()).ScreenSize() / 2;
  EXPECT_LT(Distance(centreOf(*Screen().Child("content/crosshair")), middle), 1);
  const Ref<UIIndicatorElement> indicator = The<UIOffScreenIndicator>().TryGetTargetIndicator(zone);
  EXPECT_NEAR(centreOf(indicator->GetNode()).x, middle.x, 10) << "the zone is straight ahead";
}

TEST(HudOfAnAlchemistTest, NoPanelCoversAnotherOrTheRivalInFrontEvenIfThePlayerDiesAtOnce) {
  Duel duel(LocalMatch::Setup{}, 1, 200, WeaponClass::Alchemist);
  duel.TameFoe();
  duel.Place({-8, 0, -14}, 0, {-8, 0, -11.5f});
  const Vec3 chest = Duel::View().Find<Camera>()->GetView().ToViewport(duel.Foe().Position() + Vec3::Up * 1.2f);
  const Vec2 rival = Scale({chest.x, chest.y}, Canvases::Of(duel.m_client.GetWorld()).ScreenSize());
  const Node& content = *ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->GetNode().Child("content");
  const auto check = [&](const char* newest) {
    duel.Wait(0.5);
    for (const char* panel : {"stamina", "mana", newest}) EXPECT_TRUE(content.Child(panel)->IsActive()) << panel;
    std::map<std::string, Rect> panels;
    for (const IndicatorObstacle* obstacle : IndicatorObstacle::s_shown) {
      const std::string path = obstacle->GetNode().Path();
      const bool isRound = path.find("/powers/") != path.npos;
      if (!isRound) panels.emplace(path, RectTransform::Of(obstacle->GetNode())->ScreenRect());
    }
    for (const auto& [panel, area] : panels) {
      EXPECT_FALSE(area.Contains(rival)) << panel;
      for (const auto& [other, covered] : panels)
        EXPECT_TRUE(panel == other || Intersection(area, covered).IsEmpty()) << panel << " and " << other;
    }
  };
  duel.Wait(2);  // until the announcer's own text has vanished
  ScreenManager::Get()->OpenScreen(ScreenType::Subtitles);
  EventsContainer::UI::FireSubtitleEvent("Two words");
  check("feedback");
  EventsContainer::UI::FireGameModeStoryTextEventRequested({.m_TevraStringId = 1304, .m_NeedToInsertTeamId = true}, 0);
  EventsContainer::Gameplay::FireStatusTextChanged(Duel::LocalPawn()->NetworkID(), "Poisoned");
  check("status");
  EXPECT_TRUE(content.Child("feedback")->IsActive()) << "the objective stays for its whole time";
  duel.Player().Abilities().Attributes().m_Health.m_Value = 0;
  check("respawn");
  EventsContainer::Gameplay::FireStatusTextChanged(Duel::LocalPawn()->NetworkID(), "Out of breath");
  check("status");
  EXPECT_TRUE(duel.WaitFor([&] { return content.Child("status/panel")->IsActive(); }, 20)) << "the status lasts";
}

TEST(IndicatorTest, AnIndicatorAtTheBorderIsInTheDirectionOfItsTarget) {
  constexpr std::pair<Vec2, Vec2> Cases[] = {
      {{940, 0}, {885, 0}}, {{1540, 960}, {745.9f, 465}}, {{160, 240}, {310, 465}}, {{-1, -0.25f}, {-885, -221.25f}}};
  for (const auto& [target, expected] : Cases)
    EXPECT_LT(Distance(UIOffScreenIndicator::ClampToBorder(target, {885, 465}), expected), 0.1f) << target.x;
}

TEST_F(HudTest, TheBallModesPanelAndTheArenasBoardFollowTheClock) {
  using Gameplay = EventsContainer::Gameplay;
  const Node& panel = Show<UiHudGameModeClassic>("Classic")->GetNode();
  const Node& board = Show<UiScoreboard>("ArenaScoreboard")->GetNode();
  Show<NewBallCountdown>("NewBallCountdown");
  Gameplay::FireCountdownNewBallChanged(0);
  EXPECT_TRUE(panel.Child("countdown")->IsActive());
  EXPECT_EQ(panel.Child("ballOwner/text")->Find<Label>()->Text(), "NEW BALL");
  Gameplay::FireGameTimerChanged(65.9f, 65.8f);
  EXPECT_FALSE(panel.Child("countdown")->IsActive());
  EXPECT_EQ(panel.Child("bar/timer/text")->Find<Label>()->PlainText(), "01:05");
  EXPECT_EQ(board.Child("timer")->Find<Label>()->PlainText(), "01:05");
  EXPECT_TRUE(Shows("GO"));
  m_duel.Wait(1.5);
  EXPECT_EQ(panel.Child("bar")->Find<Group>()->m_opacity, 1);
  EXPECT_EQ(The<NewBallCountdown>().GetNode().Find<Group>()->m_opacity, 0);
}

TEST_F(HudTest, ASecondBestLapReplacesTheFirst) {
  const Node& panel = Show<UiHudGameModeTimeAttack>("TimeAttack")->GetNode();
  EventsContainer::Gameplay::FireTimeAttackPlayerNewBestLapTime(50);
  EventsContainer::Gameplay::FireTimeAttackPlayerNewBestLapTime(42.5f);
  EventsContainer::Gameplay::FireTimeAttackPlayerNewLap(42.5f);
  EXPECT_TRUE(Shows("42.500"));
  EXPECT_FALSE(Shows("50.000"));
  m_duel.Wait(1);
  EXPECT_NEAR(std::stof(panel.Child("lap/text")->Find<Label>()->Text()), 1.07f, 0.05f);
}

TEST_F(HudTest, TheSmallPanelsComeAndGo) {
  Show<UiHudGameModeDrone>("Replay");
  m_duel.Wait(0.1);
  for (const char* button : {"btnPause", "btnRewind", "btnResume"}) EXPECT_TRUE(m_duel.m_client.Click(button));
  const auto empty = Show<UiHudGameModeEmpty>("Empty");
  EXPECT_FALSE(empty->GetNode().Child("spawners")->IsActive());
  empty->DebugSpawnerUI();
  EXPECT_TRUE(empty->GetNode().Child("spawners")->IsActive());

  const auto banner = Show<UiPlayerEntrance>("PlayerEntrance");
  banner->SetTeam(1);
  m_duel.Wait(0.3);
  EXPECT_GT(banner->GetNode().Child("team")->Find<Image>()->m_tint.r, 0.9f);
  banner->GetNode().Find<Animator>()->Set(NameId(UiPlayerEntrance::ANIM_PARAM_PLAY), 1);
  m_duel.Wait(0.4);
  EXPECT_FALSE(banner);

  const Node& button = *Show<UITagConditionalButton>("Touch/ConditionalButton")->GetNode().Child("button");
  m_duel.Wait(0.1);
  EXPECT_FALSE(button.IsActive());
  m_duel.Begin(Controls::KeysAndMouse().m_block);
  m_duel.Wait(0.3);
  EXPECT_TRUE(button.IsActive());
}

TEST_F(HudTest, TheRadarPointsAtTheOpponent) {
  const auto radar = Show<PlayerRadar>("PlayerRadar");
  radar->GetNode().SetParent(Duel::LocalPawn()->GetNode(), Keeping::LocalPose);
  radar->opponentPlayers = {&Main::Instance->GameManager()->GetPawnProtoFromNetworkID(m_duel.Foe().Id())->GetNode()};
  m_duel.Wait(0.1);
  EventsContainer::Gameplay::FireMatchStarted();
  m_duel.Wait(0.1);
  EXPECT_GT(radar->GetNode().Forward().x, 0.99f);
}

TEST_F(HudTest, ASubtitleClosesByItsAnimationAndComesBack) {
  if (!ScreenManager::Get()->IsScreenOpen(ScreenType::Subtitles))
    ScreenManager::Get()->OpenScreen(ScreenType::Subtitles);
  const auto card =
      ScreenManager::Get()->GetScreenByType(ScreenType::Subtitles)->GetNode().Find<UiSubtitle>(In::Children);
  for (int round = 0; round < 2; ++round) {
    EventsContainer::UI::FireSubtitleEvent("Two words");
    m_duel.m_client.RunFrames(235);
    EXPECT_TRUE(m_duel.m_client.Shows("Two words"));
    EXPECT_EQ(card->GetNode().Find<Group>()->m_opacity, 1);
    m_duel.m_client.RunFrames(25);
    EXPECT_FALSE(card->IsActive());
  }
}

TEST(SubtitlesTest, AccentsDontShortenALine) {
  std::string line;
  for (size_t i = 1; i < ScreenSubtitles::MAX_CHARACTERS_PER_LINE; ++i) line += "ã";
  EXPECT_THAT(ScreenSubtitles::SplitIntoCards(line), testing::ElementsAre(line));
}

TEST(MinimapTest, ShowsARivalOnceThePlayerHasSeenThem) {
  Duel duel{LocalMatch::Setup{}};  // begins with the whole yard between the skaters
  const Node& hud = ScreenManager::Get()->GetScreenByType(ScreenType::Hud)->GetNode();
  const Ref<Image> marker = hud.Find<MinimapOtherPlayer>(In::Children)->GetNode().Child("marker")->Find<Image>();
  EXPECT_FALSE(marker->IsEnabled());
  duel.TameFoe();
  duel.Place({-8, 0, -14}, 0, {-8, 0, -8});
  EXPECT_TRUE(duel.WaitFor([&] { return marker->IsEnabled(); }, 1));
}

TEST(MinimapTest, MarkersOfDistantZonesAreSpreadAlongTheEdge) {
  Minimap::ClampedMarker left[] = {{100, 0}, {12, 1}, {10, 2}}, right[] = {{-5, 0}};
  Minimap::SpreadClampedMarkers(left, 15);
  Minimap::SpreadClampedMarkers(right, -15);
  EXPECT_THAT((std::vector{left[0].m_angle, left[1].m_angle, left[2].m_angle, right[0].m_angle}),
              testing::ElementsAre(15, 30, 100, -15));
}

TEST_F(HudTest, LiftingOnTheSprintButtonLocksUntilThePlayerMovesOtherwise) {
  for (const char* end :
       {"0 finger 1 down 0.128 0.2\n0.1 finger 1 up", "0 S down\n0.1 S up", "0 PadLeftX 1\n0.1 PadLeftX 0"}) {
    Play("0 finger 1 down 0.128 0.2\n0.05 finger 1 at 0.128 0.35\n0.1 finger 1 at 0.128 0.43\n0.15 finger 1 up");
    for (int i = 0; i < 2; ++i) Play("0 Escape tap", 0.6);  // opens and closes the menu
    EXPECT_EQ(The<LeftTouchControl>().CurrentUISprintState(), Sprint::SprintingLock);
    Play(end);
    EXPECT_EQ(The<LeftTouchControl>().CurrentUISprintState(), Sprint::Standby) << end;
  }
}

TEST_F(HudTest, ASprintContinuesAfterAnAttackWhileTheFingerRestsAtTheTop) {
  Play("0 finger 1 down 0.128 0.2\n0.05 finger 1 at 0.128 0.35");
  m_duel.Tap(Controls::Touch().m_attack, 0.1);
  EXPECT_FALSE(Duel::LocalPawn()->HasAllTags(AbilityTags::Sprint));
  EXPECT_TRUE(m_duel.WaitFor([] { return Duel::LocalPawn()->HasAllTags(AbilityTags::Sprint); }, 1.5));
}

TEST_F(HudTest, ControlsThatVanishUnderFingersHoldNothingDown) {
  Play("0 finger 1 down 0.128 0.2\n0.05 finger 1 at 0.128 0.35\n0.1 finger 1 at 0.128 0.43");
  ASSERT_EQ(The<LeftTouchControl>().CurrentUISprintState(), Sprint::Sprinting);
  The<TouchControlBehaviour>().SetVisible(false);
  m_duel.Wait(0.2);
  EXPECT_EQ(The<LeftTouchControl>().CurrentUISprintState(), Sprint::Standby);

  The<TouchControlBehaviour>().SetVisible(true);
  Play("0.1 finger 2 down 0.84 0.113", 0.6);
  ASSERT_TRUE(Duel::LocalPawn()->m_ControlInput.IsButtonPressed(ButtonType::Block));
  EventsContainer::UI::FireUpdateUIWidgetVisibility(WidgetType::Block, false);
  m_duel.Wait(0.2);
  EXPECT_FALSE(Duel::LocalPawn()->m_ControlInput.IsButtonPressed(ButtonType::Block));
}

TEST_F(HudTest, ATapLocksOnWhileAnotherFingerTurnsTheView) {
  m_duel.Place({-8, 0, -14}, 0, {-8, 0, -9});
  m_duel.Wait(0.5);
  Play("0 finger 3 down 0.45 0.7\n0.05 finger 2 down 0.95 0.494\n0.1 finger 3 at 0.46 0.7\n0.15 finger 2 up");
  EXPECT_TRUE(m_duel.IsLockedOn());
}

TEST_F(HudTest, TheEdgesOfTheScreenDoNotStopTheMouseThatTurnsTheView) {
  const Device& device = m_duel.m_client.GetDevice();
  const float before = Duel::View().Rotation().ToEuler().y;
  Play("0 mouse 0.5 0.6\n0.05 MouseLeft down\n0.1 mouse 0.8 0.6\n0.2 mouse 1.2 0.6");
  EXPECT_TRUE(device.IsMouseEndless());
  EXPECT_NEAR(DeltaAngle(before, Duel::View().Rotation().ToEuler().y), 126, 5);
  Play("0 MouseLeft up");
  EXPECT_FALSE(device.IsMouseEndless());
  Play("0 mouse 0.5 0.6\n0.05 MouseLeft down\n0.1 focus lost");
  EXPECT_FALSE(device.IsMouseEndless());
}

TEST_F(HudTest, TheSensitivityOptionsChangeHowFarADragTurnsTheView) {
  GameOptionsConfig::Gameplay& options = Main::Instance->DataManager().m_gameOptionsConfig.m_Gameplay;
  options.m_XSensitivity = 2;
  options.m_YSensitivity = 0.5f;
  const Vec3 before = Duel::View().Rotation().ToEuler();
  Play("0 finger 1 down 0.5 0.6\n0.1 finger 1 at 0.6 0.8\n0.2 finger 1 up");
  const Vec3 after = Duel::View().Rotation().ToEuler();
  EXPECT_NEAR(DeltaAngle(before.y, after.y), 36, 1);
  EXPECT_NEAR(DeltaAngle(before.x, after.x), -12, 1);
}

TEST_F(HudTest, TheMouseTurnsTheViewAlsoWhereTheHiddenStickIs) {
  const float before = Duel::View().Rotation().ToEuler().y;
  Play("0 mouse 0.13 0.2\n0.05 MouseLeft down\n0.1 mouse 0.23 0.2\n0.2 mouse 0.33 0.2\n0.3 MouseLeft up");
  EXPECT_NEAR(DeltaAngle(before, Duel::View().Rotation().ToEuler().y), 36, 3);
}

TEST_F(HudTest, AFingerThatHoldsAButtonAlsoTurnsTheView) {
  const float before = Duel::View().Rotation().ToEuler().y;
  Play("0 finger 2 down 0.84 0.113\n0.1 finger 2 at 0.74 0.113");
  EXPECT_NEAR(DeltaAngle(before, Duel::View().Rotation().ToEuler().y), -18, 2);
  EXPECT_TRUE(Duel::LocalPawn()->m_ControlInput.IsButtonPressed(ButtonType::Block));
}

TEST_F(HudTest, AFingerThatLiftsOverTheCrossCancelsTheAbility) {
  using State = UiHudAbilityButton::VisualState;
  const auto button = Screen().Child("content/touch/powers/power2")->Find<UiHudAbilityButton>();
  m_duel.Tap(Controls::Touch().m_attack, 0.5);  // the ability interrupts it
  Play("0 finger 2 down 0.885 0.346\n0.4 finger 2 at 0.883 0.498\n0.5 finger 2 up", 1);
  EXPECT_THAT(m_duel.TakeAbilities(), testing::Contains("rockwall"));
  EXPECT_NE(button->State(), State::Cooldown);
  EXPECT_THAT(m_duel.TakeActions(), testing::Not(testing::Contains(NameId("Power2"))));
  EXPECT_FALSE(Duel::LocalPawn()->m_ControlInput.IsButtonPressed(ButtonType::Power2));
  EXPECT_FALSE(Duel::LocalPawn()->m_ControlInput.IsButtonPressed(ButtonType::CancelPrimaryAbility));
}

TEST_F(HudTest, AMenuAnotherWindowOrAnUnpluggedGamepadCancelsWhatThePlayerAims) {
  const auto button = Screen().Child("content/touch/powers/power2")->Find<UiHudAbilityButton>();
  // When a window loses the focus, it releases the keys first.
  for (const auto& [begin, end] :
       {std::pair{"0 Digit2 down", "0 Escape tap\n0.5 Escape tap\n0.6 Digit2 up"},
        std::pair{"0 Digit2 down", "0 Digit2 up\n0 focus lost\n0.5 focus gained"},
        std::pair{"0 mouse 0.885 0.346\n0.1 MouseLeft down", "0 focus lost\n0.5 focus gained"},
        std::pair{"0 PadY down", "0 pad unplugged"}}) {
    Play(begin, 0.5);
    EXPECT_TRUE(Duel::LocalPawn()->HasAllTags(AbilityTags::Aiming)) << begin;
    m_duel.Play(end);
    const auto isCooling = [&] { return button->State() == UiHudAbilityButton::VisualState::Cooldown; };
    EXPECT_FALSE(m_duel.WaitFor(isCooling, 1)) << begin << end;
  }
  EXPECT_THAT(m_duel.TakeActions(), testing::Not(testing::Contains(NameId("Power2"))));
}

TEST_F(HudTest, TheOnScreenStickIsOnlyVisibleToPlayersWhoTouchTheScreen) {
  const Ref<Image> base = Screen().Child("content/touch/stick/base")->Find<Image>();
  m_duel.Hold(Controls::KeysAndMouse().m_forward, 0.5);
  EXPECT_FALSE(base->IsEnabled());
  m_duel.Hold(Controls::Touch().m_forward, 0.5);
  EXPECT_TRUE(base->IsEnabled());
}

TEST_F(HudTest, TheSwipePadRecognisesSwipesWhateverOtherFingersDo) {
  m_duel.m_client.GetContent().Load<PawnSettings>("PawnSettings/swordandshield")->m_ControlsSettings =
      ControlSettings::UseSwipePad;
  const Quat view = Duel::View().Rotation();
  const std::pair<const char*, SwipePadCommand> cases[] = {
      {"0.05 finger 2 at 0.73 0.44\n0.1 finger 2 at 0.73 0.48\n0.2 finger 2 up", SwipePadCommand::Up},
      {"0.05 finger 2 at 0.71 0.41\n0.1 finger 2 at 0.69 0.41\n0.2 finger 2 up", SwipePadCommand::Left},
      {"0.05 finger 3 down 0.5 0.7\n0.1 finger 3 up\n0.2 finger 2 up", SwipePadCommand::Tap},
      {"0.7 finger 2 up", SwipePadCommand::Hold}};
  for (const auto& [script, command] : cases) {
    Play(std::string("0 finger 2 down 0.73 0.41\n") + script, 1.2);
    EXPECT_EQ(The<SwipePad>().SwipeUnitList().front().ComputedSwipeCommand(), command) << script;
  }
  EXPECT_LT(Angle(Duel::View().Rotation(), view), 1) << "a stroke turns nothing";
}

TEST_F(HudTest, PlayersWhoChatTooMuchAreLockedOutButCanStillEmote) {
  UiHudQuickChat& chat = The<UiHudQuickChat>();
  ASSERT_FALSE(chat.IsActive());
  chat.SetVisible(true);
  for (int i = 0; i < 8; ++i) chat.DetermineLayerOfQuickChat(InputDirection::Up);
  m_duel.Wait(0.1);
  EXPECT_TRUE(m_duel.m_client.Shows("Ok."));
  chat.DetermineLayerOfQuickChat(InputDirection::Up);
  m_duel.Wait(0.1);
  EXPECT_FALSE(chat.IsControllerImageDisplayed());
  EXPECT_TRUE(m_duel.m_client.Shows("Chat Disabled for 10 seconds"));
  chat.DetermineLayerOfQuickChat(InputDirection::Down);
  EXPECT_TRUE(chat.IsControllerImageDisplayed());
  m_duel.Wait(3.1);
  EXPECT_FALSE(chat.IsControllerImageDisplayed());
}

}  // namespace
