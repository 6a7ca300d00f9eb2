// Plays a player's first evening with the game, starting with an empty data folder, and a part of the next one.
#include "client/game/audio/core/SoundController.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/pawns/ProtoNetworkComponent.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/ui/flow/locker/LockerControllers.h"
#include "client/ui/flow/locker/Menu.h"
#include "engine/sound/Sounds.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/onboarding/Newcomer.h"

#include <nlohmann/json.hpp>

#include <unistd.h>
#include <set>
#include <sstream>

namespace {

using enum ScreenType;

/// Collects the errors and warnings in the log, except for those that every run has.
class UnexpectedLogLines {
public:
  UnexpectedLogLines() { Logs::OnLogMessage.Add(m_listener); }
  ~UnexpectedLogLines() { Logs::OnLogMessage.Remove(m_listener); }

  std::set<std::string> m_lines;

private:
  static constexpr std::string_view Expected[] = {
      "This platform doesn't support AdvertisingId.",
      // At the end of each match:
      "- Destroying GameManager",
      "OnDestroying GameManager - Destroying Pools",
      "Destroying Brain on [",
      "Destroying Pawn [",
  };

  void OnLogMessage(Logs::Cat, Logs::Level level, const std::string& line, bool) {
    const bool isExpected =
        std::ranges::any_of(Expected, [&](std::string_view text) { return line.find(text) != line.npos; });
    if (level == Logs::Level::ERROR || (level == Logs::Level::WARNING && !isExpected)) m_lines.insert(line);
  }

  decltype(Logs::OnLogMessage)::Listener m_listener = Bind<&UnexpectedLogLines::OnLogMessage>(this);
};

class PlaythroughTest : public testing::Test, public HubSubscriber {
protected:
  PlaythroughTest() { std::filesystem::remove_all(m_folder); }
  ~PlaythroughTest() override {
    m_player.reset();
    std::filesystem::remove_all(m_folder);
  }

  void StartsTheGame() {
    m_player.reset();
    m_player.emplace(Player::Hand::Mouse, LocalMatch::Setup{.m_mixes = true, .m_draws = true, .m_data = m_folder});
    Game().GetDevice().SetScreen({480, 270}, false);
  }

  void PlaysTheTutorialAndChoosesAName() {
    TutorialPlayer learner = m_player->Learner();
    ASSERT_TRUE(m_player->AcceptsTheTerms());
    ASSERT_TRUE(learner.PlayThrough()) << learner.m_story;
    ASSERT_TRUE(m_player->Presses(FTUE_NameInput, "body/name"));
    m_player->Does("+ text Zoë\n+ Enter tap\n+ Enter tap");
    ASSERT_TRUE(m_player->Presses(HeroOverview, "btnContinue"));
  }

  void EntersAMatch(const std::string& card, WeaponClass as) {
    ASSERT_TRUE(m_player->Presses(CharacterSelection, card));
    ASSERT_TRUE(m_player->Presses("btnReady"));
    ASSERT_TRUE(m_player->m_match.RunUntil(LocalMatch::LocalPawn));
    EXPECT_EQ(LocalMatch::LocalPawn()->Descriptor().m_PawnWeaponClass, as);
  }

  /// Attacks the nearest rival until the player has hit a rival and has been hit.
  void Fights() {
    HubSubscriptions hub;
    hub.Add<&PlaythroughTest::OnHit>(EventsContainer::Gameplay::HitPlayer, this);
    TutorialPlayer fighter = m_player->Learner();
    const Controls controls = m_player->GetControls();
    bool wasHurt = false;
    while (LocalMatch::LocalPawn() && !(m_hitsDealt > 0 && wasHurt)) {
      wasHurt |= LocalMatch::LocalPawn()->GetHealthRatio() < 1;
      fighter.Approach(NearestFoe(), 2.5f, &controls.m_attack);
    }
    hub.Clear();
    ASSERT_TRUE(LocalMatch::LocalPawn()) << "the match ended after " << m_hitsDealt << " hits";
    SeesAndHears("the fight");
  }

  /// Lets the player's team win, so that the rest of the test doesn't depend on the balance of the game.
  void Wins() {
    const auto& players = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos;
    const auto foe = std::ranges::find_if(players, [&](const auto& p) { return p->m_team != players[0]->m_team; });
    for (int i = 0; i < 40; ++i) m_player->m_match.m_server->GetMatch().Scores().CountKill(*players[0], **foe);
  }

  void LooksAtTheResults() {
    ASSERT_TRUE(m_player->Sees(PostMatchPodium, 60));
    SeesAndHears("the podium");
    ASSERT_TRUE(m_player->Presses("btnContinue"));
    ASSERT_TRUE(m_player->Sees(PostMatchScoreboard));
    EXPECT_TRUE(m_player->Reads("Zoë"));
    for (const ScreenType screen : {PostMatchScoreboard, PostMatchResults, PostMatchLobby}) {
      ASSERT_TRUE(m_player->Presses(screen, "btnContinue"));
    }
  }

  void UnlocksTheArcher() {
    ASSERT_TRUE(m_player->Sees(GenericUnlockReward));
    EXPECT_TRUE(m_player->Reads("Archer unlocked"));
    ASSERT_TRUE(m_player->Presses("btnContinue"));
    ASSERT_TRUE(m_player->Presses(HeroOverview, "btnContinue"));
  }

  void PutsOnAnotherHelmet() {
    ASSERT_TRUE(m_player->Presses(MainMenu, "btnWardrobe"));
    ASSERT_TRUE(m_player->Sees(PlayerCustomization));
    m_player->Does("+0.4 Right tap\n+ Enter tap");
    SeesAndHears("the wardrobe");
    m_player->Does("+ Escape down\n+0.5 Escape up");
  }

  void TurnsTheMusicDown() {
    ASSERT_TRUE(m_player->Presses(MainMenu, "btnOptions"));
    ASSERT_TRUE(m_player->Presses(Options, "music/control"));  // clicks the middle of the slider
    ASSERT_TRUE(m_player->Presses("btnDone"));
    EXPECT_NEAR(MusicVolume(), 50, 5);
  }

  void Quits() {
    ASSERT_TRUE(m_player->Presses(MainMenu, "btnQuit"));
    ASSERT_TRUE(m_player->Presses(PopupModalConfirmation, "btnAccept"));
    ASSERT_TRUE(m_player->m_match.RunUntil([&] { return Game().IsQuitting(); }, 10));
  }

  /// Checks that the picture has many colours and that the last second wasn't silent.
  void SeesAndHears(std::string_view what) {
    const Picture picture = Renderer::Of(Game().GetWorld()).Capture().value();
    std::set<int> colours;
    for (size_t i = 0; i < picture.m_pixels.size(); i += 4) {
      colours.insert(picture.m_pixels[i] / 16 << 8 | picture.m_pixels[i + 1] / 16 << 4 | picture.m_pixels[i + 2] / 16);
    }
    EXPECT_GT(colours.size(), 150u) << what;
    const Recording& mix = Sounds::Of(Game().GetWorld()).Mix();
    EXPECT_GT(std::ranges::max(std::span(mix.m_samples).last(2 * size_t(mix.m_rate))), 500) << what;
  }

  /// Returns how often each analytics event was sent.
  std::map<std::string, int> Events() {
    std::map<std::string, int> counts;
    std::istringstream lines(Game().GetFiles().Read(QorServices::StandIn::EventsFile).m_bytes);
    for (std::string line; std::getline(lines, line);) ++counts[nlohmann::json::parse(line).at("name")];
    return counts;
  }
  static float MusicVolume() { return SoundController::EngineSounds()->m_VolumeMusicRTPC.GetGlobalValue(-1); }
  static int64_t TrophyPoints() { return Player::Slots().Progression().m_CurrentTrophyPoints; }
  Client& Game() { return m_player->m_match.m_client; }

  const std::filesystem::path m_folder = std::filesystem::temp_directory_path() / Format("playthrough-{0}", ::getpid());
  UnexpectedLogLines m_unexpected;
  std::optional<Newcomer> m_player;
  int m_hitsDealt = 0;

private:
  void OnHit(uint32_t attacker, bool) { m_hitsDealt += attacker == LocalMatch::LocalPawn()->NetworkID(); }

  static Vec3 NearestFoe() {
    const Vec3 here = LocalMatch::LocalPawn()->GetNode().Position();
    std::optional<Vec3> nearest;
    for (const auto& player : Main::Instance->GameManager()->PlayerList()) {
      const PawnProto& pawn = *player->PawnProto();
      if (pawn.IsDead() || pawn.GetTeamId() == LocalMatch::LocalPawn()->GetTeamId()) continue;
      const Vec3 there = pawn.GetNode().Position();
      if (!nearest || (there - here).Length() < (*nearest - here).Length()) nearest = there;
    }
    return nearest.value_or(here);
  }
};

TEST_F(PlaythroughTest, AFirstEveningIsSavedAndLogsNoWarning) {
  StartsTheGame();
  ASSERT_NO_FATAL_FAILURE(PlaysTheTutorialAndChoosesAName());
  ASSERT_NO_FATAL_FAILURE(EntersAMatch("cardSword", WeaponClass::SwordAndShield));
  Main::Instance->PlayerStatsTracker().AddTrophyPoints(280);  // the archer is unlocked after one more victory
  ASSERT_NO_FATAL_FAILURE(Fights());
  Wins();
  ASSERT_TRUE(m_player->Sees(PostMatchPodium, 60));
  EXPECT_TRUE(m_player->Reads("Victory"));
  ASSERT_NO_FATAL_FAILURE(LooksAtTheResults());
  ASSERT_NO_FATAL_FAILURE(UnlocksTheArcher());
  ASSERT_NO_FATAL_FAILURE(PutsOnAnotherHelmet());
  ASSERT_NO_FATAL_FAILURE(TurnsTheMusicDown());

  ASSERT_TRUE(m_player->Presses(MainMenu, "btnPlay"));
  m_player->m_fightSeconds = 5;
  ASSERT_NO_FATAL_FAILURE(EntersAMatch("cardArcher", WeaponClass::Archer));
  const auto record = Main::Instance->DataManager().m_lastServerArenaStartConfig.m_playerSpawnInfos.front();
  EXPECT_EQ(record->m_custom.m_Presets.m_Head.m_BundleId, "PS_Head_Visor");
  ASSERT_NO_FATAL_FAILURE(LooksAtTheResults());
  const int64_t points = TrophyPoints();
  const float music = MusicVolume();
  ASSERT_NO_FATAL_FAILURE(Quits());
  // The tutorial is one of the three matches.
  EXPECT_THAT(Events(),
              testing::IsSupersetOf({testing::Pair("game.start", 1), testing::Pair("context.stop.playermatch", 3)}));

  StartsTheGame();
  ASSERT_TRUE(m_player->Sees(MainMenu));  // without the terms and the tutorial
  m_player->m_match.Run(1);
  SeesAndHears("the main menu");
  EXPECT_EQ(Player::Slots().Preferences().m_Name, "Zoë");
  EXPECT_EQ(TrophyPoints(), points);
  EXPECT_EQ(Player::Slots().Stats().MatchesPlayed(), 2);
  EXPECT_EQ(Player::Slots().Preferences().m_SelectedWeaponClass, WeaponClass::Archer);
  EXPECT_EQ(Menu::InventoryController()->GetEquipedBundleId(Presets::Head), "PS_Head_Visor");
  EXPECT_EQ(MusicVolume(), music);
  ASSERT_NO_FATAL_FAILURE(Quits());
  m_player.reset();
  EXPECT_THAT(m_unexpected.m_lines, testing::IsEmpty());
}

}  // namespace
