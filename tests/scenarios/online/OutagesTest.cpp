// Simulates faults of the online services: each call, each kind of fault, and at each moment of an evening. A player
// who presses the buttons on the screen must reach a match soon after the services work again.
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Newcomer.h"

namespace {

using enum ScreenType;
using QorServices::Fault;

enum class Moment { SigningIn, Menu, Search, Match, Podium };

struct Outage {
  Moment m_moment;
  std::string m_call;
  Fault m_fault;

  friend void PrintTo(const Outage& outage, std::ostream* out) {
    const Fault& fault = outage.m_fault;
    *out << Format("{0}: {1} {2}", outage.m_moment, outage.m_call,
                   fault.m_kind == Fault::Kind::None ? "slow" : std::string(NameOf(fault.m_kind)))
         << (fault.m_calls ? " once" : " for good");
  }
};

class OutagesTest : public testing::Test {
protected:
  static constexpr double LongestOutage = 45;  // seconds

  OutagesTest() { m_player.m_fightSeconds = 4; }

  static bool IsPlaying() {
    return Player::IsOpen(Hud) && !Player::IsOpen(ScreenType::Loading) && LocalMatch::LocalPawn();
  }
  double Now() { return m_player.m_match.m_client.GetClock().Now(); }

  /// Presses the button of the current screen that leads further.
  void PressOn() {
    static constexpr const char* Buttons[] = {"ZanterResultError/btnDismiss",
                                              "Generic/btnConfirm",
                                              "PopupModalConfirmation/btnDecline",
                                              "CharacterSelection/btnReady",
                                              "MainMenu/btnPlay",
                                              "PostMatchPodium/btnContinue",
                                              "PostMatchScoreboard/btnContinue",
                                              "PostMatchResults/btnContinue",
                                              "PostMatchLobby/btnContinue",
                                              "GenericUnlockReward/btnContinue",
                                              "HeroOverview/btnContinue",
                                              "WeaponTutorial/btnContinue",
                                              "Survey/btnLater"};
    CanvasSearch search(Canvases::Of(m_player.m_match.m_client.GetWorld()));
    std::string problem;
    for (const char* button : Buttons) {
      if (!search.PixelOf(button, problem)) continue;
      return m_player.Does(Format("+ click {0}", button));
    }
    m_player.m_match.Run(0.1);
  }
  template <class F> bool PressOnUntil(F condition, double seconds) {
    for (const double end = Now() + seconds; !condition();) {
      if (Now() >= end) return false;
      PressOn();
    }
    return true;
  }

  bool GetTo(Moment moment) {
    const auto isAt = [&] {
      switch (moment) {
        case Moment::SigningIn: return Player::Flow().IsIdle();
        case Moment::Menu: return Player::IsOpen(MainMenu);
        case Moment::Search: return Player::IsOpen(CharacterSelection);
        case Moment::Match: return IsPlaying();
        case Moment::Podium: return Player::IsOpen(PostMatchPodium);
      }
      return false;
    };
    return PressOnUntil(isAt, 90) && (moment != Moment::SigningIn || Player::Flow().RequestLogout());
  }

  /// Returns the seconds from the end of the fault until the player is in a match.
  std::optional<double> Survive(const Outage& outage) {
    if (!GetTo(outage.m_moment)) return std::nullopt;
    auto& faults = m_player.Services().m_faults;
    faults[outage.m_call] = outage.m_fault;
    (void)PressOnUntil([&] { return faults.empty(); }, LongestOutage);
    faults.clear();
    const double back = Now();
    return PressOnUntil(IsPlaying, 120) ? std::optional(Now() - back) : std::nullopt;
  }

  void ExpectAMatchSoonAfter(const Outage& outage) {
    const std::optional<double> seconds = Survive(outage);
    EXPECT_LT(seconds.value_or(1000), 20) << testing::PrintToString(outage) << " leaves the player on "
                                          << NameOf(ScreenManager::Get()->GetTopMostScreenType());
    if (std::getenv("OUTAGES"))
      std::cout << testing::PrintToString(outage) << ": " << seconds.value_or(-1) << std::endl;
  }

  Newcomer m_player{Player::Hand::Mouse, {.m_frameTime = 1.0 / 30, .m_arguments = {"-skiponboarding"}}};
};

TEST_F(OutagesTest, ThePlayerIsInAMatchAgainSoon) {
  using enum Moment;
  using enum Fault::Kind;
  const Outage outages[] = {
      {SigningIn, "CreateSession", {.m_kind = Silent, .m_calls = 1}},
      {SigningIn, "RequestInfo", {.m_kind = Refused}},
      {SigningIn, "Playlist", {.m_kind = Silent, .m_calls = 1}},
      {SigningIn, "Playlist", {.m_kind = Refused}},
      {SigningIn, "DeleteSession", {.m_kind = Silent, .m_calls = 1}},
      {Search, "StartMatchmaking", {.m_kind = Silent}},
      {Search, "matchmaking", {.m_kind = Silent, .m_calls = 1}},
      {Match, "Playlist", {.m_kind = Silent}},
      {Podium, "StartMatchmaking", {.m_kind = Refused}},
  };
  for (const Outage& outage : outages) ExpectAMatchSoonAfter(outage);
}

/// Responses with a successful status may be wrong, too: garbled, or incomplete. What the client has read from them
/// stays until the next sign-in.
TEST_F(OutagesTest, OneInvalidResponseDuringTheSignInIsHarmless) {
  const std::pair<const char*, const char*> wrongResponses[] = {
      {"SpaceGroups/tamsk-urls", "{\""},
      {"SpaceGroups/tamsk-clientDefaultPlaylists", "{}"},
      {"SpaceGroups/tamsk-clientModuleSwitches", R"({ "VersionModule": true, "PlayerSlotModule": true })"},
      {"Get/Playlist", R"({ "playlists": [{ "identifier": "tutorial" }] })"},
  };
  for (const auto& [file, wrong] : wrongResponses) {
    ASSERT_TRUE(GetTo(Moment::SigningIn));
    std::string& response = m_player.Services().m_texts.at(file);
    const std::string right = std::exchange(response, wrong);
    EXPECT_TRUE(PressOnUntil([] { return !Player::Flow().IsLoggedIn(); }, 10));
    EXPECT_TRUE(PressOnUntil([] { return Player::Flow().IsIdle(); }, 10));
    response = right;
    EXPECT_TRUE(PressOnUntil(IsPlaying, 20)) << file;
  }
}

/// The menus are bound to data that usually arrives with the player's save slots.
TEST_F(OutagesTest, WithoutSaveSlotsTheFirstSignInAlsoLeadsToAMatch) {
  m_player.Services().m_texts.at("SpaceGroups/tamsk-clientModuleSwitches") =
      R"({ "VersionModule": true, "PlaylistModule": true, "MatchmakingModule": true })";
  EXPECT_TRUE(PressOnUntil(IsPlaying, 30));
}

TEST_F(OutagesTest, APlayerWhoseSessionHasEndedSignsInAgain) {
  ASSERT_TRUE(GetTo(Moment::Search));
  m_player.Services().m_faults["StartMatchmaking"] = {.m_kind = Fault::Kind::Refused, .m_status = 401};
  EXPECT_TRUE(PressOnUntil([] { return !Player::Flow().IsLoggedIn(); }, 20));
  m_player.Services().m_faults.clear();
  EXPECT_TRUE(PressOnUntil(IsPlaying, 20));
}

/// Takes some minutes. Run it by hand after changing how the client waits for its services:
/// `test-scenarios-online --gtest_also_run_disabled_tests --gtest_filter=OutagesTest.*`
TEST_F(OutagesTest, DISABLED_AfterEachFaultOfEachCallAtEachMoment) {
  static constexpr const char* Calls[] = {"Configure",     "CreateSession",    "RequestInfo", "RequestPopulations",
                                          "VersionStatus", "Playlist",         "iplocation",  "stats",
                                          "SpaceNews",     "StartMatchmaking", "matchmaking", "ServerReady",
                                          "CreateEntity",  "DeleteSession",    "Uninitialize"};
  for (const EnumNames::Entry& moment : EnumNamesOf<Moment>()) {
    for (const char* call : Calls) {
      for (const int calls : {1, 0}) {
        for (const Fault& fault : {Fault{Fault::Kind::Silent}, Fault{Fault::Kind::Refused}, Fault{.m_delay = 3}}) {
          Outage outage{Moment(moment.m_value), call, fault};
          outage.m_fault.m_calls = calls;
          ExpectAMatchSoonAfter(outage);
        }
      }
    }
  }
}

}  // namespace
