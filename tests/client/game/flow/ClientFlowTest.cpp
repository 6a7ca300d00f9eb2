// Tests the client flow from the start to the menus, without a whole client. tests/scenarios/startup and
// tests/scenarios/match test the later states.
#include "client/game/flow/client/ClientFlow.h"

#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/online/progression/UnlockTracker.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"
#include "client/root/ClientTypes.h"
#include "engine/text/Strings.h"
#include "engine/type/Types.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/pawn/data/PawnDescriptor.h"
#include "shared/pawn/data/PawnUtils.h"
#include "tests/client/game/online/StandInTest.h"

using namespace Zanter;

namespace {

class ClientFlowTest : public StandInTest {
protected:
  ClientFlowTest() {
    m_network.Initialize();
    m_flow.Initialize();
    m_app.GetWorld().At(FramePhase::Messages).Add(Bind<&ClientFlow::Update>(&m_flow));
  }
  ~ClientFlowTest() override { m_flow.Shutdown(); }

  bool Reach(ClientFlow::ClientFlowState state) {
    return m_app.RunUntil([&] { return m_flow.CurrentStateName() == NameOf(state); }, 10);
  }

  struct : IGameOptionsTarget {
    void SetVolume(Volume, float) override {}
    void SetQualityLevel(int) override {}
    void SetVSync(int) override {}
    void SetMotionBlur(bool) override {}
    bool IsInMatch() const override { return false; }
    void ShowSubtitles(bool) override {}
  } m_optionsTarget;
  DataManager m_data{{m_app.GetPreferences(), m_app.GetDevice(), m_app.GetInput(), m_optionsTarget, m_options}};
  NotificationManager m_notifications;
  ZanterNetworkManager m_network{{.m_world = m_app.GetWorld(),
                                  .m_match = m_data.m_lastServerArenaStartConfig,
                                  .m_player = m_data.m_lastGameStartConfig,
                                  .m_notifications = m_notifications,
                                  .m_launchOptions = m_options,
                                  .m_versionStamp = m_stamp,
                                  .m_fillAuthentication = {}}};
  PerformanceMetrics m_metrics{m_app.GetWorld(), m_network};
  PlayerModelLoader m_playerModels{m_app.GetWorld()};
  UnlockTracker m_unlocks{m_manager};
  PawnUtils m_pawns{m_app.GetContent(), LoadConfigs()};
  Ref<Node> m_node = m_app.GetWorld().Create("Main");
  ClientFlow m_flow{{.m_online = m_manager,
                     .m_network = m_network,
                     .m_data = m_data,
                     .m_metrics = m_metrics,
                     .m_playerModels = m_playerModels,
                     .m_unlocks = m_unlocks,
                     .m_pawns = m_pawns,
                     .m_input = m_node->Add<ZanterInputManager>(),
                     .m_loader = m_node->Add<Loader>(),
                     .m_createMatch = {},
                     .m_destroyMatch = {}}};

private:
  Ref<GlobalConfigsAsset> LoadConfigs() {
    AddClientTypes(g_types);
    return m_app.GetContent().Load<GlobalConfigsAsset>("Global/GlobalConfigs");
  }
};

TEST_F(ClientFlowTest, TheSearchLeadsToAMatchWithTheChosenCharacter) {
  using enum ClientFlow::ClientFlowState;
  ASSERT_TRUE(Reach(Booting) && m_flow.RequestLogin("", "") && Reach(Idle));
  PlayerSlot::PreferencesData& preferences = m_manager.PlayerSlotModule()->Preferences();
  preferences.m_Name = "Ann";
  preferences.m_SelectedWeaponClass = WeaponClass::Alchemist;
  preferences.m_SelectedWeaponSkin = "Night";
  ASSERT_TRUE(m_flow.LaunchMatchmaking("competitive") && Reach(StartingMatch));
  const GameStartConfig& player = m_data.m_lastGameStartConfig;
  EXPECT_EQ(player.m_playerName, "Ann");
  EXPECT_EQ(m_pawns.m_PawnDescriptors.Resolve(player.m_selectedPawnDescriptor)->m_PawnWeaponClass,
            WeaponClass::Alchemist);
  EXPECT_EQ(player.m_selectedPawnSkin, "Night");
}

/// The space bar enters a blank name, and no name can be changed later.
TEST_F(ClientFlowTest, APlayerWithABlankNameGetsAnother) {
  using enum ClientFlow::ClientFlowState;
  ASSERT_TRUE(Reach(Booting) && m_flow.RequestLogin("", "") && Reach(Idle));
  m_manager.PlayerSlotModule()->Preferences().m_Name = "  ";
  ASSERT_TRUE(m_flow.LaunchMatchmaking("competitive") && Reach(StartingMatch));
  EXPECT_FALSE(IsBlank(m_data.m_lastGameStartConfig.m_playerName));
}

}  // namespace
