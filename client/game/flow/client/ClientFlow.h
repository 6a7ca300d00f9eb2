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

/// What the client flow leads, and what it asks.
struct ClientFlowSurroundings {
  OnlineManager& m_online;
  ZanterNetworkManager& m_network;
  DataManager& m_data;
  PerformanceMetrics& m_metrics;
  PlayerModelLoader& m_playerModels;
  const UnlockTracker& m_unlocks;
  const PawnUtils& m_pawns;
  Ref<ZanterInputManager> m_input;
  Ref<Loader> m_loader;
  Call<void()> m_createMatch, m_destroyMatch;  // for a replay; the connection sees to all others
};

/// Leads the player from the start of the client to the menus, into matches and back:
///
///     Booting -> StateLogin -> Idle -> StartingMatch -> Match -> EndingMatch -> PostMatch -> Idle
///
/// Whatever goes wrong leads to StateError, which knows the way on: back to the menus, or to a new sign-in. Each state
/// is a class of its own in client/game/flow/states. Everybody else asks where the flow stands, and tells it what the
/// player wants; that happens with its next update.
class ClientFlow : public StateMachineOwner {
public:
  enum class ClientFlowState : int32_t {
    None,
    Booting,  // nobody is signed in
    StateLogin,
    Idle,  // in the menus, where matches are searched
    RematchConfirmed,
    StartingMatch,
    Match,
    EndingMatch,
    PostMatch,
    FileReplay,
    StateError
  };
  /// Why nobody is signed in.
  enum class BootingContext : int32_t { None, FirstBoot, Afk, Maintenance, LoggedOut };
  using MatchEndReason = Zanter::MatchEndReason;

  /// The line of the localized texts that names a player who has no name.
  static constexpr int32_t DEFAULT_PLAYER_NAME_TEVRA_ID = 92;

  explicit ClientFlow(ClientFlowSurroundings surroundings);
  ~ClientFlow();

  void Initialize();
  void Update();
  void Shutdown();

  /// Raised with the state before and the one that was entered, but not for the first one.
  Event<ClientFlowState, ClientFlowState> AppliedStateTransition;
  /// For whoever learns of a maintenance of the services to raise: with its text, and at its end.
  Event<const std::string&> MaintenanceMessage;
  Event<> MaintenanceEnded;

  // Where it stands ---------------------------------------------------------------------------------------------------

  bool IsLoggedOut() const { return IsIn(ClientFlowState::Booting); }
  bool IsLoggingIn() const { return IsIn(ClientFlowState::StateLogin); }
  bool IsLoggedIn() const { return !IsLoggedOut() && !IsLoggingIn(); }
  /// From the request to sign out until nobody is signed in. The services may need some seconds to end the session.
  bool IsSigningOut() const { return m_RebootRequest != BootingContext::None; }
  bool IsIdle() const { return IsIn(ClientFlowState::Idle); }
  bool IsMatchmaking() const;
  /// From the start of a search until its result has led out of Idle, or it was cancelled.
  bool IsLaunching() const;
  bool IsStartingMatch() const { return IsIn(ClientFlowState::StartingMatch); }
  bool IsAfterMatch() const { return IsIn(ClientFlowState::EndingMatch) || IsIn(ClientFlowState::PostMatch); }
  bool IsInMatch() const { return IsIn(ClientFlowState::Match); }
  bool IsEndingMatch() const { return IsIn(ClientFlowState::EndingMatch); }
  /// A player who is alone leads himself.
  bool IsGroupLeader() const;
  bool IsInGroup() const;
  /// Empty before Initialize.
  std::string CurrentStateName() const;
  BootingContext LastBootingContext() const;
  /// ErrorInfo::None outside StateError.
  const ErrorInfo& GetErrorInfo() const;

  // Signing in and out ------------------------------------------------------------------------------------------------

  /// False unless the player is signed out. Without an e-mail address the device itself is the account. Launch options
  /// win over what is given here.
  bool RequestLogin(const std::string& email, const std::string& password);
  /// False unless the player is signed in.
  bool RequestLogout();
  /// Ends the match and signs the player out. The first of several reasons counts.
  void RequestReboot(BootingContext context);
  const std::string& Email() const { return m_Email; }
  /// Stays for the next sign-in. It is nobody else's business: never log, show or report it.
  const std::string& Password() const { return m_Password; }

  // Matches: all but LeaveMatch answer false outside Idle -------------------------------------------------------------

  /// `menuSource`: the screen that asks, for the statistics.
  bool LaunchMatchmaking(const std::string& playList, ScreenType menuSource = {});
  bool LaunchStandardMatchmaking(ScreenType menuSource = {});
  bool LaunchTutorialMatchmaking(ScreenType menuSource = {});
  /// Joins this very server. An empty address is this machine, port 0 the usual one.
  bool LaunchMatchConnection(const std::string& serverIp, uint16_t serverPort);
  /// Shows a recorded match. False, too, when there is no such file.
  bool LaunchMatchReplay(const std::string& replayFilePath);
  /// Whether the last match that was launched is the onboarding's tutorial.
  bool IsTutorialLaunch() const { return m_isTutorialLaunch; }
  bool CanCancelLaunch() const;
  bool CancelLaunch();
  /// Out of a match or replay, wherever it stands; false when there is nothing to leave.
  bool LeaveMatch(MatchEndReason reason);

  /// The player has read the error.
  void ResetErrorState();

  // For developers ----------------------------------------------------------------------------------------------------

  /// The first code from `startValue` to `maxValue`, if need be only one with a text for players.
  static std::optional<ZanterResult::Code> GetResultCode(int startValue, int maxValue, bool requireTevraId);
  /// Whenever Idle is reached, the next of these errors happens there.
  void SetTestError(ZanterResult::Code firstError, int maxValue, bool signout);
  /// Shows where a machine stands on the developers' overlay, with that before each name.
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

  OnlineManager& Online() const { return m_surroundings.m_online; }
  ZanterNetworkManager& Network() const { return m_surroundings.m_network; }
  const LaunchCommandLineParams& Options() const;
  World& GetWorld() const;
  /// In real time.
  double Now() const;

  bool IsIn(ClientFlowState state) const { return ValueOf(m_StateMachine.Current()) == state; }
  static ClientFlowState ValueOf(const State<>* state);
  void OnAppliedTransition(State<>* previous, State<>* current);
  void OnNetworkManagerError(ZanterNetworkManager& source, const ErrorInfo& error);
  void OnConnectionStopping();
  bool Launch(const Call<std::string()>& choosePlaylist, ScreenType menuSource, bool isTutorial = false);

  const ClientFlowSurroundings m_surroundings;
  std::unique_ptr<States> m_states;
  StateMachine m_StateMachine{this};
  bool m_LoginRequested = false;
  bool m_isTutorialLaunch = false;
  std::string m_Email, m_Password;
  bool m_wasSessionRefused = false;  // then the launch options' account isn't tried again: nobody could correct it
  BootingContext m_RebootRequest = BootingContext::None;
};

}  // namespace Zanter
