#pragma once
#include "base/core/StateMachine.h"
#include "base/results/ErrorInfo.h"
#include "client/game/match/ending/MatchEndReason.h"
#include "engine/event/Event.h"

#include <memory>
#include <optional>
#include <string>

namespace Engine {
class World;
}

namespace Zanter {

class DataManager;
class LaunchCommandLineParams;
class Loader;
class OnlineManager;
class PerformanceMetrics;
class PlayerModelLoader;
class UnlockTracker;
class ZanterInputManager;
class ZanterNetworkManager;
enum class ScreenType : int32_t;
struct PawnUtils;

/// The objects that the client flow controls or reads.
struct ClientFlowContext {
  OnlineManager& m_online;
  ZanterNetworkManager& m_network;
  DataManager& m_data;
  PerformanceMetrics& m_metrics;
  PlayerModelLoader& m_playerModels;
  const UnlockTracker& m_unlocks;
  const PawnUtils& m_pawns;
  Ref<ZanterInputManager> m_input;
  Ref<Loader> m_loader;
  Callback<void()> m_createMatch, m_destroyMatch;  // only for replays; the connection creates all other matches
};

/// The client's main state machine. It leads from the start of the program to the menus, into matches and back:
///
///     Booting -> StateLogin -> Idle -> StartingMatch -> Match -> EndingMatch -> PostMatch -> Idle
///
/// All errors lead to StateError, which continues with the menus or with a new sign-in. Each state is a class in
/// client/game/flow/states. Other code can query the current state, and request what the player wants. Requests take
/// effect with the next update.
class ClientFlow : public StateMachineOwner {
public:
  enum class ClientFlowState : int32_t {
    None,
    Booting,  // no player is signed in
    StateLogin,
    Idle,              // in the menus, where the player can search for a match
    RematchConfirmed,  // never entered
    StartingMatch,
    Match,
    EndingMatch,
    PostMatch,
    FileReplay,
    StateError
  };
  /// The reason why no player is signed in.
  enum class BootingContext : int32_t { None, FirstBoot, Afk, Maintenance, LoggedOut };
  using MatchEndReason = Zanter::MatchEndReason;

  /// Index of the localized text that is used for players without a name.
  static constexpr int32_t DEFAULT_PLAYER_NAME_TEVRA_ID = 92;

  explicit ClientFlow(ClientFlowContext context);
  ~ClientFlow();

  void Initialize();
  void Update();
  void Shutdown();

  /// Raised with the previous and the new state. Not raised for the first state.
  Event<ClientFlowState, ClientFlowState> AppliedStateTransition;
  /// Raised by code that is notified about maintenance of the services: with the text of the message, and when it ends.
  Event<const std::string&> MaintenanceMessage;
  Event<> MaintenanceEnded;

  // The current state

  bool IsLoggedOut() const { return IsIn(ClientFlowState::Booting); }
  bool IsLoggingIn() const { return IsIn(ClientFlowState::StateLogin); }
  bool IsLoggedIn() const { return !IsLoggedOut() && !IsLoggingIn(); }
  /// True from the request to sign out until no player is signed in. The services may need some seconds to end the
  /// session.
  bool IsSigningOut() const { return m_RebootRequest != BootingContext::None; }
  bool IsIdle() const { return IsIn(ClientFlowState::Idle); }
  bool IsMatchmaking() const;
  /// True from the start of a search until its result has led to another state, or until the search is cancelled.
  bool IsLaunching() const;
  bool IsStartingMatch() const { return IsIn(ClientFlowState::StartingMatch); }
  bool IsAfterMatch() const { return IsIn(ClientFlowState::EndingMatch) || IsIn(ClientFlowState::PostMatch); }
  bool IsInMatch() const { return IsIn(ClientFlowState::Match); }
  bool IsEndingMatch() const { return IsIn(ClientFlowState::EndingMatch); }
  /// Returns whether the player leads their group. Also true for a player without a group.
  bool IsGroupLeader() const;
  bool IsInGroup() const;
  /// Name of the current state. Empty before Initialize.
  std::string CurrentStateName() const;
  BootingContext LastBootingContext() const;
  /// The current error. Returns ErrorInfo::None outside StateError.
  const ErrorInfo& GetErrorInfo() const;

  // Signing in and out

  /// Returns false unless the player is signed out. Without an e-mail address, the device itself is the account. Launch
  /// options replace these arguments.
  bool RequestLogin(const std::string& email, const std::string& password);
  /// Signs the player out. Returns false unless the player is signed in.
  bool RequestLogout();
  /// Ends the match and signs the player out. If this is called several times, the first reason is used.
  void RequestReboot(BootingContext context);
  const std::string& Email() const { return m_Email; }
  /// The password is kept for the next sign-in. Never log, show or report it.
  const std::string& Password() const { return m_Password; }

  // Matches. All functions except LeaveMatch return false outside Idle.

  /// Searches for a match. `menuSource` is the screen that makes the request, for statistics.
  bool LaunchMatchmaking(const std::string& playList, ScreenType menuSource = {});
  bool LaunchStandardMatchmaking(ScreenType menuSource = {});
  bool LaunchTutorialMatchmaking(ScreenType menuSource = {});
  /// Joins a particular server. An empty address means this machine, port 0 the default port.
  bool LaunchMatchConnection(const std::string& serverIp, uint16_t serverPort);
  /// Shows a recorded match. Also returns false if the file doesn't exist.
  bool LaunchMatchReplay(const std::string& replayFilePath);
  /// Returns whether the last launched match is the tutorial of the onboarding.
  bool IsTutorialLaunch() const { return m_isTutorialLaunch; }
  bool CanCancelLaunch() const;
  bool CancelLaunch();
  /// Leaves the match or replay in any state. Returns false if there is none.
  bool LeaveMatch(MatchEndReason reason);

  /// Call this when the player has read the error.
  void ResetErrorState();

  // For developers

  /// Returns the first result code from `startValue` to `maxValue`. With `requireTevraId`, only codes that have a text
  /// for players are considered.
  static std::optional<ZanterResult::Code> GetResultCode(int startValue, int maxValue, bool requireTevraId);
  /// Triggers one of these errors each time Idle is entered, beginning with the first.
  void SetTestError(ZanterResult::Code firstError, int maxValue, bool signout);
  /// Shows the current state of a machine on the developers' overlay. `prefix` is put before each name.
  static void LogToDebugPanel(const StateMachine& machine, std::string_view category, std::string_view prefix = {});

private:
  class Booting;
  class StateLogin;
  class Idle;
  class StartingMatch;
  class Match;
  class EndingMatch;
  class PostMatch;
  class FileReplay;
  class StateError;
  struct States;

  OnlineManager& Online() const { return m_context.m_online; }
  ZanterNetworkManager& Network() const { return m_context.m_network; }
  const LaunchCommandLineParams& Options() const;
  World& GetWorld() const;
  /// Returns real time in seconds.
  double Now() const;

  bool IsIn(ClientFlowState state) const { return ValueOf(m_StateMachine.Current()) == state; }
  static ClientFlowState ValueOf(const State<>* state);
  void OnAppliedTransition(State<>* previous, State<>* current);
  void OnNetworkManagerError(ZanterNetworkManager& source, const ErrorInfo& error);
  void OnConnectionStopping();
  bool Launch(const Callback<std::string()>& choosePlaylist, ScreenType menuSource, bool isTutorial = false);

  const ClientFlowContext m_context;
  std::unique_ptr<States> m_states;
  StateMachine m_StateMachine{this};
  bool m_LoginRequested = false;
  bool m_isTutorialLaunch = false;
  std::string m_Email, m_Password;
  BootingContext m_RebootRequest = BootingContext::None;
};

}  // namespace Zanter
