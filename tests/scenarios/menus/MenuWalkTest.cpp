#include "client/flow/client/ClientFlow.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/pawn/data/PawnDescriptor.h"
#include "tests/scenarios/LocalMatch.h"

namespace Zanter {
namespace {

struct MenuWalkTest : testing::Test {
  MenuWalkTest() {
    EXPECT_TRUE(m_match.RunUntil([] { return Main::Instance->ClientFlow().IsIdle(); }));
    Main::Instance->UIManager().m_isUnattended = false;
    ScreenManager::Get()->OpenScreen(ScreenType::MainMenu);
    m_match.Run(3);  // the loading cover
  }
  bool Reach(ScreenType screen) {
    const auto isReady = [&] {
      return ScreenManager::Get()->IsScreenOpen(screen) && ScreenManager::Get()->IsInteractionEnabled();
    };
    return m_match.RunUntil(isReady);
  }
  void Walk(ScreenType screen, std::initializer_list<std::string_view> buttons) {
    ASSERT_TRUE(Reach(screen)) << NameOf(screen);
    m_match.Run(0.5);
    for (const std::string_view button : buttons) ASSERT_TRUE(m_match.m_client.Click(button)) << button;
  }
  LocalMatch m_match;
};

TEST_F(MenuWalkTest, APlayerPlaysTwoMatchesAsTheSkaterThatHeChose) {
  for (const WeaponClass played : {WeaponClass::SwordAndShield, WeaponClass::Archer}) {
    Walk(ScreenType::MainMenu, {"btnPlay"});
    Walk(ScreenType::CharacterSelection, {played == WeaponClass::Archer ? "cardArcher" : "cardSword", "btnReady"});
    ASSERT_TRUE(Reach(ScreenType::Hud));
    ASSERT_TRUE(m_match.RunUntil([] { return LocalMatch::Own() != nullptr; }));
    EXPECT_EQ(LocalMatch::Own()->Descriptor().m_PawnWeaponClass, played);
    Walk(ScreenType::PostMatchPodium, {"btnContinue"});
    Walk(ScreenType::PostMatchScoreboard, {"btnContinue"});
    Walk(ScreenType::PostMatchResults, {"btnContinue"});
    Walk(ScreenType::PostMatchLobby, {"btnContinue"});
    m_match.Run(1);
    if (ScreenManager::Get()->IsScreenOpen(ScreenType::GenericUnlockReward))
      Walk(ScreenType::GenericUnlockReward, {"btnContinue"});
    ASSERT_TRUE(Reach(ScreenType::MainMenu));
    Main::Instance->PlayerStatsTracker().AddTrophyPoints(300);
    m_match.Serve();
  }
}

TEST_F(MenuWalkTest, ASearchThatFailsLeadsBackToTheMenu) {
  m_match.m_client.m_services->Data().m_faults["StartMatchmaking"] = {.m_kind = QorServices::Fault::Kind::Refused};
  Walk(ScreenType::MainMenu, {"btnPlay"});
  Walk(ScreenType::CharacterSelection, {"btnReady"});
  ASSERT_TRUE(Reach(ScreenType::ZanterResultError));
  EXPECT_FALSE(ScreenManager::Get()->IsScreenOpen(ScreenType::Loading));
  Main::Instance->ClientFlow().ResetErrorState();
  EXPECT_TRUE(Reach(ScreenType::MainMenu));
}

}  // namespace
}  // namespace Zanter
