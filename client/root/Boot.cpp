#include "client/game/startup/boot/Boot.h"

#include "base/binding/LoomarkController.h"
#include "base/logging/Logs.h"
#include "base/pools/IndexedObjectPool.h"
#include "base/utils/Utils.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/MainModule.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/core/OnlineUtils.h"
#include "client/game/online/services/QorservicesModule.h"
#include "client/game/startup/boot/LoadingCover.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/boot/MobileBoot.h"
#include "client/root/devtools/screens/CommandLineOptionsUI.h"
#include "client/ui/telemetry/QuenridgeEngineUI.h"
#include "engine/app/App.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/text/Strings.h"
#include "engine/type/Schema.h"

namespace Zanter {
namespace {

constexpr std::string_view MainScene = "Main";

/// Ends the app's hurried mode a short time after the loading cover has been removed. Signing in begins when the cover
/// is removed, and is finished within this time if the services respond immediately.
Routine StopHurrying(std::reference_wrapper<App> app) {
  for (int i = 0; i < 20; ++i) co_await NextFrame();
  co_await RealSeconds(0.2);
  app.get().SetHurried(false);
}

}  // namespace

Boot::Boot() = default;
Boot::~Boot() = default;

void Boot::Describe(Schema<Boot>& schema) {
  schema.Fields<&Boot::m_VersionStampTemplate, &Boot::m_MobileBootTemplate, &Boot::m_LoadingCoverTemplate,
                &Boot::m_CommandLineOptionsTemplate, &Boot::m_EditsLaunchOptions>();
}

// Start-up

void Boot::OnAwake() {
  GetNode().KeepAcrossScenes();
  Velk::Corvale::Loomark::Initalisation::CreateLoomarkController(GetWorld());
  if (const auto reporter = Quenridge::QuenridgeEngineClient::Init(GetWorld()))
    reporter->GetNode().Add<Quenridge::QuenridgeEngineUI>();
  App& app = *GetWorld().Get<App>();
  m_LaunchCommandLineParams.InitCommandLineArgsPC(app.GetDevice().Arguments());
  app.m_closing.Add(Bind<&Boot::RequestShutdown>(this));
  GetWorld().SceneAdded().Add(Bind<&Boot::OnMainSceneLoaded>(this));
}

void Boot::WhenStarted() {
  // Waits for an input so that a debugger can be attached before anything happens, including the reading of the launch
  // options.
  const bool waits = std::ranges::any_of(GetWorld().Get<Device>()->Arguments(), [](const std::string& argument) {
    return argument.find("-breakonstart") != argument.npos;
  });
  waits ? GetWorld().Get<Input>()->m_raw.Add(Bind<&Boot::OnInput>(this)) : BeginBoot();
}

void Boot::OnInput(const InputEvent& event) {
  if (event.m_element != Element::Space || event.m_value == 0) return;
  GetWorld().Get<Input>()->m_raw.RemoveAllOf(this);
  BeginBoot();
}

void Boot::BeginBoot() {
  if (!m_MobileBootTemplate)
    return GetWorld().Get<App>()->GiveUp("the template of the mobile boot step is missing or damaged");
  ShowLoadingCoverScreen();
  m_MobileBootInstance = GetWorld().Instantiate(m_MobileBootTemplate);
  m_MobileBootInstance->Init(m_LaunchCommandLineParams, Bind<&Boot::OnMobileBootDone>(this));
}

void Boot::OnMobileBootDone() {
  m_LaunchedFromDeepLink = !Engine::IsBlank(m_MobileBootInstance->LaunchLink());
  m_LaunchCommandLineParams.InitCommandLineArgs();
  if (m_EditsLaunchOptions) ShowCommandLineOptionWindow();
  if (!m_CommandLineUIInstance) OnStart();
}

void Boot::ShowCommandLineOptionWindow() {
  if (m_CommandLineUIInstance) return;
  m_CommandLineUIInstance = GetWorld().Instantiate(m_CommandLineOptionsTemplate);
  m_CommandLineUIInstance->SetCommandLine(m_LaunchCommandLineParams.m_Args);
}

void Boot::ApplyEditedCommandLine() {
  if (m_CommandLineUIInstance->DialogResult() != CommandLineOptionsUI::DialogResultType::StartApplication) return;
  m_LaunchCommandLineParams.SetArgs(m_CommandLineUIInstance->CommandLine());
  DestroyCommandLineWindow();
  OnStart();
}

void Boot::DestroyCommandLineWindow() { Destroy(std::exchange(m_CommandLineUIInstance, {})->GetNode()); }

void Boot::OnStart() {
  m_LaunchCommandLineParams.ParseCommandLineArgs();
  IndexedPoolBase::s_StrictPoolValidation = m_LaunchCommandLineParams.m_EnableStrictPoolValidation;
  StartLogs();
  LogBuild();
  m_VersionStampData.Initialize(m_VersionStampTemplate);
  m_OnlineManager = std::make_unique<Zanter::OnlineManager>(
      OnlineContext{GetWorld(), m_LaunchCommandLineParams, m_VersionStampData, Bind<&Boot::RequestMainScene>(this)});
  GetWorld().Provide(*m_OnlineManager, this);
  LogServices();
  m_OnlineManager->ConnectToModule<QorservicesModule>(Bind<&Boot::OnStagingUpdated>(this), false, false);
  m_OnlineManager->RunDeauthenticated();
  m_Initialised = true;
}

void Boot::StartLogs() {
  App& app = *GetWorld().Get<App>();
  const Zanter::LaunchCommandLineParams& options = m_LaunchCommandLineParams;
  Logs::Init({.m_enableLog = options.m_EnableGameLog,
              .m_enableJXLogger = options.m_EnableJXLogger,
              .m_enableJournal = options.m_EnableJournal,
              .m_id = ZanterNetworkManager::PortId(),
              .m_folder = app.Options().m_data,
              .m_clock = &app.GetClock(),
              .m_time = &GetWorld().GetTime()});
  Logs::ApplyOverrides(options.m_LogLevelOverrides);
  if (options.m_EnableEngineLogExclusion) {
    Logs::InitializeEngineLogExclusions(app.GetContent().LoadText("Logs/EngineLogsExclusions.txt").value_or(""));
  }
}

void Boot::LogBuild() {
  Logs::LogAlways(Logs::Cat::SYSTEM, "Command Line: {0}", m_LaunchCommandLineParams.MaskedArgs());
  Logs::LogAlways(Logs::Cat::SYSTEM, "Defines: {0}", Utils::GetDefineString());
}

void Boot::LogServices() {
  Logs::LogAlways(Logs::Cat::SYSTEM, "Namespace: {0}", OnlineUtils::Namespace());
  Logs::LogAlways(Logs::Cat::SYSTEM, "Sku: {0}", OnlineUtils::Sku());
  Logs::LogAlways(Logs::Cat::SYSTEM, "Staging Init: {0}", OnlineUtils::Staging());
  Logs::LogAlways(Logs::Cat::SYSTEM, "Redirection: {0}", OnlineUtils::Redirection());
}

void Boot::OnStagingUpdated(OnlineModule&, bool isRunning) {
  if (isRunning) Logs::LogAlways(Logs::Cat::SYSTEM, "Staging Update: {0}", OnlineUtils::Staging());
}

void Boot::EachFrame() {
  if (m_CommandLineUIInstance) ApplyEditedCommandLine();
  if (!m_Initialised) return;
  m_OnlineManager->Update();
  if (std::exchange(m_MainSceneRequested, false)) RequestLoadMainScene();
  if (m_ShutdownRequested) return CarryOutShutdown();

  if (!Main::Instance) GiveUpWithoutMain();
}

/// Ends the program if the main scene can't be loaded, because only that scene could show an error to the player.
void Boot::GiveUpWithoutMain() {
  App& app = *GetWorld().Get<App>();
  const auto result = m_OnlineManager->GetModuleInitResult<MainModule>(false);
  if (result && *result != ZanterResult::Code::Success) {
    app.GiveUp(Format("the main module has failed with {0}", *result));
  } else if (m_MainSceneLoad && m_MainSceneLoad->IsDone()) {
    app.GiveUp("the scene Main is damaged");
  }
}

void Boot::RequestLoadMainScene() {
  const bool isLoading = m_MainSceneLoad && !m_MainSceneLoad->IsDone();
  if (isLoading || m_ShutdownRequested || GetWorld().FindScene(MainScene)) return;
  m_MainSceneLoad = GetWorld().Get<Scenes>()->Load(MainScene);
  if (m_MainSceneLoad) return;
  Logs::LogError(Logs::Cat::SYSTEM, "Boot.Instance -> Unable to load scene Main.engine!");
  GetWorld().Get<App>()->GiveUp("there is no scene Main");
}

void Boot::OnMainSceneLoaded(Ref<Scene> scene) {
  if (scene->Name() != MainScene) return;
  GetWorld().SetActiveScene(scene);
  if (m_MobileBootInstance) Destroy(m_MobileBootInstance->GetNode());
}

void Boot::ShowLoadingCoverScreen() {
  if (m_LoadingCoverTemplate) m_LoadingCoverInstance = GetWorld().Instantiate(m_LoadingCoverTemplate);
  GetWorld().Get<App>()->SetHurried(bool(m_LoadingCoverInstance));  // signing in takes one frame for each of its steps
}

void Boot::HideLoadingCoverScreen() {
  if (m_LoadingCoverInstance) Destroy(m_LoadingCoverInstance->GetNode());
  m_LoadingCoverInstance = {};
  App& app = *GetWorld().Get<App>();
  GetWorld().Run(StopHurrying(app));
  // Developers may go on with a mistake in a file, but players would only see a game that doesn't work.
  if (Utils::IsInRetail && !app.GetContent().Problems().empty()) app.GiveUp("its files are damaged");
}

// Shutdown

void Boot::RequestShutdown() {
  if (m_CommandLineUIInstance) return GetWorld().Get<App>()->Quit(0);
  m_ShutdownRequested = true;
  if (!m_Initialised) GetWorld().Get<App>()->Quit();  // nothing has started yet that would need time to shut down
}

/// Each step of the shutdown takes a frame. None of them is drawn, so that it is over sooner, and the player who has
/// just left the menus doesn't see them again.
void Boot::CarryOutShutdown() {
  GetWorld().Get<App>()->SetHurried(true);
  Renderer::Of(GetWorld()).m_drawsOnDemand = true;
  if (Main::Instance) {
    Main::Instance->PrepareShutdown();
    if (!Main::Instance->IsShutdownPrepared()) return;
  }
  if (m_OnlineManager->IsStopped(true)) {
    GetWorld().Get<App>()->Quit();
  } else {
    m_OnlineManager->StopSlowly();
  }
}

void Boot::WhenDestroyed() {
  if (Instance != this) return;
  if (m_OnlineManager) m_OnlineManager->StopImmediately();
  Logs::Teardown();
}

}  // namespace Zanter
