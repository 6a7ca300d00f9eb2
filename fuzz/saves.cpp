// Uses arbitrary bytes as every save file and as the profile. The player must be able to sign in and to finish a match
// nevertheless, and the files that are written then must be readable.
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/MatchmakingUtils.h"
#include "client/game/online/profile/PlayerModule.h"
#include "client/game/online/profile/PlayerSlotModule.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/root/ClientTypes.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"
#include "services/standin/StandIn.h"

using namespace Zanter;

namespace {

constexpr std::string_view SaveFiles[] = {PlayerSlotModule::ProgressionFile, PlayerSlotModule::StatsFile,
                                          PlayerSlotModule::PrefsFile, PlayerSlotModule::ResumeGameFile,
                                          PlayerModule::ProfileFile};

/// The online modules, and a component that needs their saves.
struct Player {
  Player() {
    AddClientTypes(g_types);
    m_app.GetWorld().Provide<QorServices::ISdk>(m_services);
    m_app.GetWorld().AddScene("Main", std::make_unique<Node>("Main"));
    m_app.GetWorld().At(FramePhase::Messages).Add(Bind<&OnlineManager::Update>(&m_manager));
    m_tracker.Initialize();
  }
  ~Player() { m_tracker.Shutdown(); }

  void PlayASession() {
    m_manager.RunAuthenticated();
    m_app.RunUntil([this] { return m_manager.IsStable(); }, 1);
    if (!m_manager.PlayerSlotModule() || !m_manager.PlayerModule()) __builtin_trap();
    MatchmakingUtils::ShouldLaunchLearningMatch();
    m_tracker.RecordMatchResults({.m_outcome = PlayerStatsTracker::MatchOutcome::Win, .m_kills = 3});
    m_manager.PlayerSlotModule()->Save(SlotName::Preferences);
    (void)m_manager.PlayerModule()->UpdatePhysicalAspect({});
    (void)m_manager.PlayerModule()->ApplyCustomisation();
    m_manager.StopImmediately();
  }
  /// Removes files that were set aside because they were unreadable. Returns true if there were any.
  bool RemoveFilesSetAside() {
    const std::vector<std::string> files = m_app.GetFiles().List("local", ".bad");
    for (const std::string& file : files) m_app.GetFiles().Remove(file);
    return !files.empty();
  }

  TestApp m_app;
  LaunchCommandLineParams m_options;
  VersionStampData m_stamp{m_options};
  QorServices::StandIn m_services{m_app.GetClock(), m_app.GetFiles(), nullptr};
  OnlineManager m_manager{{m_app.GetWorld(), m_options, m_stamp}};
  PlayerStatsTracker m_tracker{m_manager};
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static Player player;
  for (const std::string_view file : SaveFiles) {
    player.m_app.GetFiles().WriteAtomically(file, {reinterpret_cast<const char*>(data), size});
  }
  player.PlayASession();
  player.RemoveFilesSetAside();
  player.PlayASession();
  if (player.RemoveFilesSetAside()) __builtin_trap();
  return 0;
}
