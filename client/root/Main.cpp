#include "client/game/startup/boot/Main.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/debug/DebugPanel.h"
#include "base/debug/ZanterConsole.h"
#include "base/logging/Logs.h"
#include "base/logging/UnObfuscator.h"
#include "base/utils/Utils.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/client/ClientFlow.h"
#include "client/game/flow/client/ClientFlowCommands.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/match/ending/PlayerStatsTracker.h"
#include "client/game/match/ending/PostMatchManager.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/match/show/CutscenePlayer.h"
#include "client/game/netcode/connection/NotificationManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineCommands.h"
#include "client/game/online/profile/PlayerAuthentication.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/config/LocalPersistentDataManager.h"
#include "client/game/startup/scenes/ArenaPreloadManager.h"
#include "client/game/streaming/chat/TwitchManager.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "client/game/telemetry/metrics/PerformanceMetrics.h"
#include "client/game/vfx/options/GraphicsOptionsManager.h"
#include "client/root/GameOptionsTarget.h"
#include "client/root/MainCommands.h"
#include "client/root/devtools/console/ToolCommands.h"
#include "client/root/devtools/profiling/AndroidPerformanceTunerManager.h"
#include "client/root/devtools/profiling/ProfilingCaptureHelper.h"
#include "client/ui/diagnostics/LogConsoleUI.h"
#include "client/ui/flow/manager/UIManager.h"
#include "client/ui/flow/postmatch/PostMatchFlow.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/sound/SoundManager.h"
#include "engine/app/App.h"
#include "engine/input/Input.h"
#include "engine/type/Schema.h"
#include "shared/assets/AvailableScenesData.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/customization/CharacterPhysicalAspectData.h"
#include "shared/match/arena/GameModeItemManager.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

/// Runs one step of a series and catches its exceptions, so that the other steps still run.
template <class F> void Guard(F step) {
  try {
    step();
  } catch (...) { LogCurrentException(); }
}

}  // namespace

Main::Main() = default;
Main::~Main() = default;

void Main::Describe(Schema<Main>& schema) {
  schema.Fields<&Main::m_globalConfigs, &Main::m_gameManagerTemplate, &Main::m_graphicsOptionsManager,
                &Main::m_customizationManager, &Main::m_screenManager, &Main::m_soundController, &Main::m_soundManager,
                &Main::m_twitchManager, &Main::m_zanterInputManager>();
  schema.Fields<&Main::m_LocalizationDBData, &Main::m_postMatchSequences, &Main::m_LogConsoleUI>();
  schema.Optional<&Main::m_characterPhysicalAspectData>();
}

bool Main::Local() { return Boot::Local; }
OnlineManager* Main::OnlineManager() { return Boot::Instance ? Boot::Instance->OnlineManager() : nullptr; }
ZanterPacketReader& Main::SharedZanterPacketReader() const { return m_networkManager->Reader(); }
ZanterPacketWriter& Main::SharedZanterPacketWriter() const { return m_networkManager->Writer(); }
std::string Main::ServerBuildVersion() const { return m_networkManager ? m_networkManager->m_ServerBuildVersion : ""; }

const CompressorFloat& Main::SharedVectorCompressor() {
  static constexpr CompressorFloat compressor{-2048, 2047, 0.01f};
  return compressor;
}

Ref<CutscenePlayer> Main::CutscenePlayer() { return Zanter::CutscenePlayer::Instance; }
Ref<SplitscreenManager> Main::SplitscreenManager() { return Zanter::SplitscreenManager::Instance; }
void Main::ShowScreens(bool show) const {
  if (m_screenManager) m_screenManager->GetNode().SetActive(show);
}

Ref<CameraDirector> Main::CameraDirector() { return Zanter::CameraDirector::Instance; }
Ref<Camera> Main::CurrentCamera() { return CameraDirector() ? CameraDirector()->CurrentCamera() : nullptr; }
void Main::RegisterCameraDirector(const Ref<Zanter::CameraDirector>& director) {
  Zanter::CameraDirector::Instance = director;
}

// Start-up

void Main::OnAwake() {
  GetNode().KeepAcrossScenes();
  Provide(*this);
  s_MainThread = std::this_thread::get_id();
  s_ApplicationQuitting = false;
  m_ZanterBehaviourManager = std::make_unique<ZanterBehaviourManager>();
  // Must exist before the scene's other objects wake, because they register with it.
  m_ZanterBehaviourManager->Initialize();
}

void Main::WhenStarted() {
  if (m_LogConsoleUI) m_LogConsoleUI->GetNode().SetActive(false);  // stays subscribed to the log while it is inactive
  App& app = *GetWorld().Get<App>();
  if (!m_globalConfigs) return app.GiveUp("the global settings are missing or damaged");
  if (!m_gameManagerTemplate) return app.GiveUp("the template of a match is missing or damaged");
  try {
    StartManagers();
  } catch (const std::exception& error) {
    // The fault isn't in the content but in the code, so log where it occurred.
    if (app.GetContent().Problems().empty()) LogCurrentException();
    app.GiveUp(error.what());
  }
}

/// Makes the managers available to components, as in `GetWorld().Get<DataManager>()`. Managers that are scene objects
/// are available until they are destroyed, all others until Main is destroyed.
template <class... T> void Main::Provide(T&... managers) {
  const auto provide = [this]<class U>(U& manager) {
    if constexpr (std::derived_from<U, Object>) {
      GetWorld().Provide(manager, &manager);
    } else {
      GetWorld().Provide(manager, this);
    }
  };
  (provide(managers), ...);
}

void Main::StartManagers() {
  App& app = *GetWorld().Get<App>();
  m_pawnUtils = std::make_unique<Zanter::PawnUtils>(app.GetContent(), m_globalConfigs);
  m_loader = GetNode().Find<Zanter::Loader>();
  m_arenaPreloadManager = std::make_unique<Zanter::ArenaPreloadManager>(m_loader);
  AddMainCommands();
  AddToolCommands();
  AddClientFlowCommands();
  AddOnlineCommands();
  AnalyticsReporter::AddConsoleCommands();
  m_gameOptionsTarget = std::make_unique<GameOptionsTarget>();
  m_dataManager = std::make_unique<Zanter::DataManager>(
      GameOptionsConfig::Platform{app.GetPreferences(), app.GetDevice(), app.GetInput(), *m_gameOptionsTarget,
                                  Boot::Instance->LaunchCommandLineParams()});
  Provide(*m_globalConfigs, *m_pawnUtils, *m_loader, *m_arenaPreloadManager, *m_dataManager);
  LocalizationDB::SetDBData(m_LocalizationDBData);
  LocalizationDB::RefreshCache(GetWorld());
  TranslateLogNames();
  Initialize();
}

void Main::TranslateLogNames() {
  const std::filesystem::path file = GetWorld().Get<App>()->Options().m_content / "obfuscator.txt";
  Guard([&] { UnObfuscator::Init(file); });  // the client also works without this file
}

void Main::Initialize() {
  App& app = *GetWorld().Get<App>();
  m_notificationManager = std::make_unique<Zanter::NotificationManager>();
  m_networkManager = std::make_unique<ZanterNetworkManager>(
      ConnectionContext{.m_world = GetWorld(),
                        .m_match = m_dataManager->m_lastServerArenaStartConfig,
                        .m_player = m_dataManager->m_lastGameStartConfig,
                        .m_notifications = *m_notificationManager,
                        .m_launchOptions = Boot::Instance->LaunchCommandLineParams(),
                        .m_versionStamp = Boot::Instance->VersionStampData(),
                        .m_fillAuthentication = FillAuthentication});
  Provide(*m_notificationManager, *m_networkManager);
  FollowConnection();
  m_networkManager->Initialize();
  GetWorld().At(FramePhase::Messages).Add(Bind(this, [this] { m_networkManager->DeliverMessages(); }));
  m_twitchManager->Initialize();
  Provide(*m_twitchManager);

  m_LocalPersistentDataManager = std::make_unique<Zanter::LocalPersistentDataManager>(app.GetFiles());
  m_LocalPersistentDataManager->ReadFromDisk();
  m_PlayerStatsTracker = std::make_unique<Zanter::PlayerStatsTracker>(*OnlineManager());
  Provide(*m_LocalPersistentDataManager, *m_PlayerStatsTracker);
  m_PlayerStatsTracker->Initialize();
  m_playerModelLoader = std::make_unique<Zanter::PlayerModelLoader>(GetWorld());
  m_performanceMetrics = std::make_unique<Zanter::PerformanceMetrics>(GetWorld(), *m_networkManager);
  m_clientFlow =
      std::make_unique<Zanter::ClientFlow>(ClientFlowContext{.m_online = *OnlineManager(),
                                                             .m_network = *m_networkManager,
                                                             .m_data = *m_dataManager,
                                                             .m_metrics = *m_performanceMetrics,
                                                             .m_playerModels = *m_playerModelLoader,
                                                             .m_unlocks = m_PlayerStatsTracker->UnlockTracker(),
                                                             .m_pawns = *m_pawnUtils,
                                                             .m_input = m_zanterInputManager,
                                                             .m_loader = m_loader,
                                                             .m_createMatch = Bind<&Main::CreateGameManager>(this),
                                                             .m_destroyMatch = Bind<&Main::DestroyGameManager>(this)});
  m_uiManager = std::make_unique<Zanter::UIManager>();
  m_AndroidPerformanceTunerManager =
      std::make_unique<AndroidPerformanceTunerManager>(GetWorld(), *m_clientFlow, m_loader);
  m_GameModeItemManager = std::make_unique<Zanter::GameModeItemManager>();
  Provide(*m_playerModelLoader, *m_clientFlow, *m_uiManager, *m_performanceMetrics, *m_GameModeItemManager);
  Provide(*m_screenManager, *m_soundController, *m_graphicsOptionsManager, *m_customizationManager,
          *m_zanterInputManager);
  if (m_characterPhysicalAspectData) Provide(*m_characterPhysicalAspectData);

  m_clientFlow->AppliedStateTransition.Add(
      Bind(this, [this](ClientFlow::ClientFlowState, ClientFlow::ClientFlowState current) {
        m_graphicsOptionsManager->SetIsInGame(current == ClientFlow::ClientFlowState::Match);
      }));
  m_clientFlow->Initialize();
  m_soundController->Initialize();
  m_soundManager->Initialize();
  m_uiManager->Initialize();
  m_performanceMetrics->Initialize();
  m_screenManager->Initialize();
  if (AvailableScenesData::GetOrLoadAsset(app.GetContent())) {
    ZanterDevConsole::ZanterConsole::s_hasOpenKey = !Utils::IsInRetail;
  } else {
    Logs::LogError(Logs::Cat::SYSTEM, "Main:InitializeContextual (client), cannot find any arena scenes data.");
  }
  if (!Utils::IsInRetail) app.GetInput().m_raw.Add(Bind<&Main::ReadDebugKey>(this));
  if (const auto& profiling = ProfilingCaptureHelper::Instance) {
    profiling->OnBuildingProfilingInfo.Add(Bind<&Main::OnBuildingProfilingInfo>(this));
  }
  Run(m_AndroidPerformanceTunerManager->Initialize());
  m_isInitialized = true;
}

// Developers' tools

void Main::ReadDebugKey(const InputEvent& event) {
  if (event.m_kind != InputKind::Change || event.m_repeated) return;
  const bool isPressed = event.m_value != 0;
  if (event.m_element == Element::Tab && isPressed) {
    const Input& input = *GetWorld().Get<Input>();
    // In a match, Tab alone opens the scoreboard. The player may still hold it when the match has ended, so what counts
    // is where it was pressed.
    const bool opensPanel = !m_gameManager || input.Value(Element::LeftControl) != 0;
    if (opensPanel && !input.AreKeysAndMouseCaptured()) DebugPanel::ToggleLogging();
  }
  if (event.m_element == Element::F10 && !isPressed) m_LogConsoleUI->Toggle();
}

void Main::OnBuildingProfilingInfo(std::string& report) {
  const VersionStampData& stamp = Boot::Instance->VersionStampData();
  report += Format("Command Line: {0}\nDefines: {1}\nBuildId:  {2}\nBuildVersion: {3}\nBranchName: {4}\n",
                   Boot::Instance->LaunchCommandLineParams().MaskedArgs(), Utils::GetDefineString(), stamp.BuildId(),
                   stamp.BuildVersion(), stamp.BranchName());
}

// Updates in each frame

void Main::EachStep() {
  if (!m_isInitialized) return;  // the start was aborted
  Guard([this] { m_ZanterBehaviourManager->OnFixedUpdate(GetWorld().GetTime().Step()); });
}

void Main::EachFrame() {
  if (!m_isInitialized) return;
  const float deltatime = GetWorld().GetTime().Delta();
  Guard([&] { m_ZanterBehaviourManager->OnUpdate(deltatime); });
  Guard([&] { m_networkManager->Update(deltatime); });
  // The services end during the shutdown, which the flow would treat as an error.
  if (!m_PrepareShutdown) Guard([&] { m_clientFlow->Update(); });
  Guard([&] { m_uiManager->Update(); });
  Guard([&] { m_soundController->OnUpdate(); });
  Guard([&] { m_soundManager->OnUpdate(); });
  Guard([&] { m_LocalPersistentDataManager->Update(); });
  Guard([&] { m_performanceMetrics->Update(); });
  if (std::exchange(m_DebugCrash, false)) ThrowEmptyRef(__PRETTY_FUNCTION__);
}

void Main::EachLateFrame() {
  if (!m_isInitialized) return;
  Guard([this] { m_ZanterBehaviourManager->OnLateUpdate(GetWorld().GetTime().Delta()); });
}

// Match and connection

/// Creates the match and the post-match manager when the connection enters their states, and destroys them when it
/// leaves these states.
void Main::FollowConnection() {
  const auto createMatch = [this] { CreateGameManager(), m_gameManager->JoinMatch(); };
  const auto createPostMatch = [this] { CreatePostMatchManager(); };
  ConnectionStates::All& states = m_networkManager->States();
  states.m_arena.Entered.Add(Bind(this, createMatch));
  states.m_arena.Exited.Add(Bind<&Main::DestroyGameManager>(this));
  states.m_endOfMatch.Entered.Add(Bind(this, createPostMatch));
  states.m_endOfMatch.Exited.Add(Bind<&Main::DestroyPostMatchManager>(this));
}

void Main::CreateGameManager() {
  m_gameManager = GetWorld().Instantiate(m_gameManagerTemplate);
  Provide(*m_gameManager);
  GetWorld().Provide<ISimulationWorld>(*m_gameManager, m_gameManager);
  GetWorld().Provide(m_gameManager->GameFXPooler(), m_gameManager);
  m_gameManager->InitializeGameManager();
  m_dataManager->m_lastGameStartConfig.m_connectToTwitch = false;
}

void Main::DestroyGameManager() {
  if (!m_gameManager) return;
  Guard([&] { m_gameManager->DestroyGameManager(); });
  Destroy(m_gameManager->GetNode());
}

Ref<GameManager> Main::InstantiateReplayGameManager() { return GetWorld().Instantiate(m_gameManagerTemplate); }

Zanter::PostMatchManager& Main::CreatePostMatchManager() {
  m_postMatchManager = std::make_unique<Zanter::PostMatchManager>(*m_networkManager);
  Provide(*m_postMatchManager);
  m_postMatchManager->Initialize();
  return *m_postMatchManager;
}

void Main::DestroyPostMatchManager() {
  if (m_postMatchManager) m_postMatchManager->Shutdown();
  m_postMatchManager.reset();
}

// Shutdown

void Main::WhenDestroyed() {
  TearDown();
  if (Instance == this) LocalizationDB::Reset();
}

/// Ends what has been created: a start that was given up has only some of the managers.
void Main::TearDown() {
  m_isInitialized = false;
  const auto end = [](const auto& manager, auto function) {
    if (manager) Guard([&] { std::invoke(function, *manager); });
  };
  end(m_soundManager, &SoundManager::Shutdown);
  end(m_soundController, &Zanter::SoundController::Shutdown);
  end(m_clientFlow, &Zanter::ClientFlow::Shutdown);
  end(m_uiManager, &Zanter::UIManager::Shutdown);
  end(m_PlayerStatsTracker, &Zanter::PlayerStatsTracker::Shutdown);
  end(m_performanceMetrics, &Zanter::PerformanceMetrics::Shutdown);
  end(m_AndroidPerformanceTunerManager, &AndroidPerformanceTunerManager::Shutdown);
  // Saves what has changed since the last frame.
  end(m_LocalPersistentDataManager, &Zanter::LocalPersistentDataManager::Update);
  end(m_ZanterBehaviourManager, &ZanterBehaviourManager::Teardown);
  end(m_loader, &Zanter::Loader::Teardown);
  end(m_twitchManager, &Zanter::TwitchManager::TearDown);
  end(m_networkManager, &ZanterNetworkManager::TearDown);
  end(m_GameModeItemManager, &Zanter::GameModeItemManager::TearDown);
  if (const auto& profiling = ProfilingCaptureHelper::Instance) {
    profiling->OnBuildingProfilingInfo.Remove(Bind<&Main::OnBuildingProfilingInfo>(this));
  }
}

}  // namespace Zanter
