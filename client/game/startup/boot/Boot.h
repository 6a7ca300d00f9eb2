#pragma once
#include "base/core/Singleton.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"

namespace Engine {
class Scene;
class SceneOperation;
struct InputEvent;
}  // namespace Engine

namespace Zanter {

class CommandLineOptionsUI;
class LoadingCover;
class MobileBoot;
class OnlineManager;
class OnlineModule;

/// The root of the first scene. It controls the client from the start of the process until the main scene runs, and its
/// shutdown. It owns the launch options, the version stamp and the online manager as long as the process lives.
///
/// During the start it waits for the platform's launch link, reads the launch options, opens the logs, and runs the
/// online modules that need no sign-in. One of these requests the main scene. The root of that scene, Main, creates
/// everything else.
class Boot : public Singleton<Boot> {
public:
  /// Whether the client runs without the online services. This client never does.
  static constexpr bool Local = false;

  Boot();
  ~Boot() override;

  const Zanter::LaunchCommandLineParams& LaunchCommandLineParams() const { return m_LaunchCommandLineParams; }
  const Zanter::VersionStampData& VersionStampData() const { return m_VersionStampData; }
  /// Manages the online modules. Null until the launch options have been read.
  Zanter::OnlineManager* OnlineManager() const { return m_OnlineManager.get(); }

  /// Starts loading with the next frame. Does nothing if the scene is loading or loaded already.
  void RequestMainScene() { m_MainSceneRequested = true; }
  /// Ends the program after Main has prepared its shutdown and all online modules have stopped.
  void RequestShutdown();

  /// The cover over the screen. Null while it isn't shown.
  Ref<Zanter::LoadingCover> LoadingCover() const { return m_LoadingCoverInstance; }
  void ShowLoadingCoverScreen();
  void HideLoadingCoverScreen();

  /// Pauses the start until a developer has edited the launch options. Call it before they are read.
  void ShowCommandLineOptionWindow();

  bool LaunchedFromDeepLink() const { return m_LaunchedFromDeepLink; }

  static void Describe(Schema<Boot>& schema);

private:
  void OnAwake() override;
  void WhenStarted() override;
  void EachFrame() override;
  void WhenDestroyed() override;

  void OnInput(const InputEvent& event);
  void BeginBoot();
  void OnMobileBootDone();
  void ApplyEditedCommandLine();
  void DestroyCommandLineWindow();
  void OnStart();
  void StartLogs();
  void LogBuild();
  void LogServices();
  void OnStagingUpdated(OnlineModule& module, bool isRunning);
  void RequestLoadMainScene();
  void OnMainSceneLoaded(Ref<Scene> scene);
  void GiveUpWithoutMain();
  void CarryOutShutdown();

  Zanter::LaunchCommandLineParams m_LaunchCommandLineParams;
  Zanter::VersionStampData m_VersionStampData{m_LaunchCommandLineParams};
  std::unique_ptr<Zanter::OnlineManager> m_OnlineManager;
  std::shared_ptr<SceneOperation> m_MainSceneLoad;

  bool m_EditsLaunchOptions = false;  // a developer sets it in the boot scene
  bool m_Initialised = false;
  bool m_LaunchedFromDeepLink = false;
  bool m_MainSceneRequested = false;
  bool m_ShutdownRequested = false;

  Ref<Node> m_VersionStampTemplate;
  Ref<CommandLineOptionsUI> m_CommandLineOptionsTemplate, m_CommandLineUIInstance;
  Ref<MobileBoot> m_MobileBootTemplate;
  Ref<MobileBoot> m_MobileBootInstance;
  Ref<Zanter::LoadingCover> m_LoadingCoverTemplate;
  Ref<Zanter::LoadingCover> m_LoadingCoverInstance;
};

}  // namespace Zanter
