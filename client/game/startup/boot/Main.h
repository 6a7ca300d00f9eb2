#pragma once
#include "base/core/Singleton.h"

#include <atomic>
#include <string>
#include <thread>

namespace Engine {
class Camera;
struct InputEvent;
}  // namespace Engine
namespace YrvoBandwidthOptimizer::Compression {
class CompressorFloat;
}

namespace Tessaryn::Localization {
class LocalizationDBData;
}

namespace Zanter {

class AndroidPerformanceTunerManager;
class ArenaPreloadManager;
class CameraDirector;
class CharacterPhysicalAspectData;
class ClientFlow;
class CustomizationManager;
class CutscenePlayer;
class DataManager;
class GameManager;
class GameModeItemManager;
class GameOptionsTarget;
class GlobalConfigsAsset;
class GraphicsOptionsManager;
class Loader;
class LocalPersistentDataManager;
class LogConsoleUI;
class NotificationManager;
class OnlineManager;
class PerformanceMetrics;
class PlayerModelLoader;
class PlayerStatsTracker;
class PostMatchFlowStateSequencesData;
class PostMatchManager;
class ScreenManager;
class SoundController;
class SoundManager;
class SplitscreenManager;
class TwitchManager;
class UIManager;
class ZanterBehaviourManager;
class ZanterInputManager;
class ZanterNetworkManager;
class ZanterPacketReader;
class ZanterPacketWriter;
struct PawnUtils;

/// The root of the running client. It creates the managers of all subsystems, updates them in a fixed order, and shuts
/// them down at the end. Each match has a root of its own, the GameManager.
///
/// Components get a manager from their world: `GetWorld().Get<DataManager>()`. Managers receive what they need when
/// they are created. So both can be tested without a whole client. `Main::Instance` is only for code that is neither a
/// component nor a manager.
class Main : public Singleton<Main> {
public:
  using CompressorFloat = YrvoBandwidthOptimizer::Compression::CompressorFloat;
  static constexpr int ServerTargetFrameRate = 60;

  Main();
  ~Main() override;

  /// Returns whether this is the main thread. May be called from any thread. Always false before Main has woken up.
  static bool IsInMainThread() { return s_MainThread == std::this_thread::get_id(); }
  static bool ApplicationIsQuitting() { return s_ApplicationQuitting; }
  static bool Local();
  /// True from the creation of all managers until they are destroyed.
  bool IsInitialized() const { return m_isInitialized; }

  Zanter::ArenaPreloadManager& ArenaPreloadManager() const { return *m_arenaPreloadManager; }
  ZanterBehaviourManager& BHVManager() const { return *m_ZanterBehaviourManager; }
  Ref<Zanter::CharacterPhysicalAspectData> CharacterPhysicalAspectData() const { return m_characterPhysicalAspectData; }
  Zanter::ClientFlow& ClientFlow() const { return *m_clientFlow; }
  Ref<Zanter::CustomizationManager> CustomizationManager() const { return m_customizationManager; }
  Zanter::PlayerModelLoader& PlayerModelLoader() const { return *m_playerModelLoader; }
  Zanter::DataManager& DataManager() const { return *m_dataManager; }
  Zanter::GameModeItemManager& GameModeItemManager() const { return *m_GameModeItemManager; }
  Ref<Zanter::GlobalConfigsAsset> GlobalConfigsAsset() const { return m_globalConfigs; }
  Ref<Zanter::GraphicsOptionsManager> GraphicsOptionsManager() const { return m_graphicsOptionsManager; }
  Ref<Zanter::PostMatchFlowStateSequencesData> PostMatchFlowStateSequencesData() const { return m_postMatchSequences; }
  Ref<Zanter::Loader> Loader() const { return m_loader; }
  Zanter::LocalPersistentDataManager& LocalPersistentDataManager() const { return *m_LocalPersistentDataManager; }
  Ref<LogConsoleUI> LogConsole() const { return m_LogConsoleUI; }
  Zanter::ZanterNetworkManager& NetworkManager() const { return *m_networkManager; }
  Zanter::NotificationManager& NotificationManager() const { return *m_notificationManager; }
  /// The online manager of Boot. Null without a Boot.
  static Zanter::OnlineManager* OnlineManager();
  const Zanter::PawnUtils& PawnUtils() const { return *m_pawnUtils; }
  Zanter::PerformanceMetrics& PerformanceMetrics() const { return *m_performanceMetrics; }
  Zanter::PlayerStatsTracker& PlayerStatsTracker() const { return *m_PlayerStatsTracker; }
  Ref<Zanter::ScreenManager> ScreenManager() const { return m_screenManager; }
  Ref<Zanter::SoundController> SoundController() const { return m_soundController; }
  Ref<Zanter::TwitchManager> TwitchManager() const { return m_twitchManager; }
  Zanter::UIManager& UIManager() const { return *m_uiManager; }
  Ref<Zanter::ZanterInputManager> ZanterInputManager() const { return m_zanterInputManager; }

  // The connection's buffers. It reads and writes every message with them, so their contents are only valid until the
  // next message.
  ZanterPacketReader& SharedZanterPacketReader() const;
  ZanterPacketWriter& SharedZanterPacketWriter() const;
  // Compressors for numbers in messages, with a range from -2048 to 2047 and steps of 0.01.
  static const CompressorFloat& SharedVectorCompressor();
  static const CompressorFloat& SharedQuaternionCompressor() { return SharedVectorCompressor(); }

  static Ref<Zanter::CutscenePlayer> CutscenePlayer();
  static Ref<Zanter::SplitscreenManager> SplitscreenManager();
  /// Hides or shows all screens. Cameras that capture footage hide them.
  void ShowScreens(bool show) const;

  // These return null outside an arena.
  static Ref<Zanter::CameraDirector> CameraDirector();
  static Ref<Camera> CurrentCamera();
  static void RegisterCameraDirector(const Ref<Zanter::CameraDirector>& director);

  // The match

  /// The root of the current match. Null outside a match.
  Ref<Zanter::GameManager> GameManager() const { return m_gameManager; }
  void CreateGameManager();
  /// Destroys the GameManager at the end of the frame. GameManager() returns it until then.
  void DestroyGameManager();
  /// Creates a separate, uninitialized GameManager for a replay. Main doesn't own it.
  Ref<Zanter::GameManager> InstantiateReplayGameManager();
  /// Controls what happens after a match. Null except between the end of a match and leaving it.
  Zanter::PostMatchManager* PostMatchManager() const { return m_postMatchManager.get(); }
  Zanter::PostMatchManager& CreatePostMatchManager();
  void DestroyPostMatchManager();

  /// The build version that the game server sent, or empty before the first connection.
  std::string ServerBuildVersion() const;
  /// Index from 0 to 5 of a model that all skaters get; -1: each skater's own model
  int m_debugForcePlayerModel = -1;

  // The shutdown

  /// Boot calls this before it ends the program, and waits until Main is prepared.
  void PrepareShutdown() { m_PrepareShutdown = true; }
  bool IsShutdownPrepared() const { return m_PrepareShutdown; }
  /// Causes an error that isn't caught, to test what happens then.
  void CrashOnNextUpdate() { m_DebugCrash = true; }

  static void Describe(Schema<Main>& schema);

private:
  void OnAwake() override;
  void WhenStarted() override;
  void EachStep() override;
  void EachFrame() override;
  void EachLateFrame() override;
  void WhenDestroyed() override;
  void WhenQuitting() override { s_ApplicationQuitting = true; }

  void StartManagers();
  void TranslateLogNames();
  void Initialize();
  void FollowConnection();
  void ReadDebugKey(const InputEvent& event);
  void OnBuildingProfilingInfo(std::string& report);
  void TearDown();
  template <class... T> void Provide(T&... managers);

  static inline std::atomic<std::thread::id> s_MainThread;
  static inline std::atomic<bool> s_ApplicationQuitting = false;

  // Set in the scene.
  Ref<Zanter::CharacterPhysicalAspectData> m_characterPhysicalAspectData;
  Ref<Zanter::GlobalConfigsAsset> m_globalConfigs;
  Ref<Zanter::GameManager> m_gameManagerTemplate;
  Ref<Zanter::GraphicsOptionsManager> m_graphicsOptionsManager;
  Ref<Zanter::Loader> m_loader;
  Ref<Zanter::PostMatchFlowStateSequencesData> m_postMatchSequences;
  Ref<LogConsoleUI> m_LogConsoleUI;
  Ref<Tessaryn::Localization::LocalizationDBData> m_LocalizationDBData;
  Ref<Zanter::CustomizationManager> m_customizationManager;
  Ref<Zanter::ScreenManager> m_screenManager;
  Ref<Zanter::SoundController> m_soundController;
  Ref<SoundManager> m_soundManager;
  Ref<Zanter::TwitchManager> m_twitchManager;
  Ref<Zanter::ZanterInputManager> m_zanterInputManager;

  std::unique_ptr<ZanterBehaviourManager> m_ZanterBehaviourManager;
  std::unique_ptr<Zanter::PawnUtils> m_pawnUtils;
  std::unique_ptr<Zanter::ArenaPreloadManager> m_arenaPreloadManager;
  std::unique_ptr<GameOptionsTarget> m_gameOptionsTarget;
  std::unique_ptr<Zanter::DataManager> m_dataManager;
  std::unique_ptr<Zanter::NotificationManager> m_notificationManager;
  std::unique_ptr<Zanter::ZanterNetworkManager> m_networkManager;
  std::unique_ptr<Zanter::LocalPersistentDataManager> m_LocalPersistentDataManager;
  std::unique_ptr<Zanter::PlayerStatsTracker> m_PlayerStatsTracker;
  std::unique_ptr<Zanter::ClientFlow> m_clientFlow;
  std::unique_ptr<Zanter::UIManager> m_uiManager;
  std::unique_ptr<Zanter::PlayerModelLoader> m_playerModelLoader;
  std::unique_ptr<Zanter::PerformanceMetrics> m_performanceMetrics;
  std::unique_ptr<AndroidPerformanceTunerManager> m_AndroidPerformanceTunerManager;
  std::unique_ptr<Zanter::GameModeItemManager> m_GameModeItemManager;

  Ref<Zanter::GameManager> m_gameManager;
  std::unique_ptr<Zanter::PostMatchManager> m_postMatchManager;

  bool m_isInitialized = false;
  bool m_PrepareShutdown = false;
  bool m_DebugCrash = false;
};

}  // namespace Zanter
