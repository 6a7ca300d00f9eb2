#include "client/game/flow/client/ClientFlow.h"

#include "base/debug/DebugPanel.h"
#include "client/game/customization/dressing/PlayerModelLoader.h"
#include "client/game/flow/states/States.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/online/matchmaking/MatchmakingUtils.h"
#include "client/game/online/social/GroupModule.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "engine/type/Enum.h"
#include "engine/world/World.h"

namespace Zanter {

ClientFlow::ClientFlow(ClientFlowContext context)
    : m_context(std::move(context)), m_states(std::make_unique<States>()) {
  auto& [booting, login, idle, startingMatch, match, endingMatch, postMatch, fileReplay, error] = *m_states;
  m_StateMachine.Register(booting, {&login, &error});
  m_StateMachine.Register(login, {&idle, &booting, &error});
  m_StateMachine.Register(idle, {&startingMatch, &fileReplay, &booting, &error});
  m_StateMachine.Register(startingMatch, {&match, &idle, &booting, &error});
  m_StateMachine.Register(match, {&endingMatch, &idle, &booting, &error});
  m_StateMachine.Register(endingMatch, {&postMatch, &error});
  m_StateMachine.Register(postMatch, {&startingMatch, &idle, &booting, &error});
  m_StateMachine.Register(fileReplay, {&idle, &error});
  m_StateMachine.Register(error, {&idle, &booting, &error});
  m_StateMachine.AppliedTransitionCallback = Bind<&ClientFlow::OnAppliedTransition>(this);
}

ClientFlow::~ClientFlow() = default;

void ClientFlow::Initialize() {
  m_RebootRequest = BootingContext::None;
  const auto values = [this] { return ReportedValues(Online()); };
  Online().m_client = {
      .m_credentials = Bind(this,
                            [this] {
                              return QorServices::Credentials{m_Email, m_Password};
                            }),
      .m_gameStart = Bind(this, [=] { return AnalyticsReporter::GetGameStartEventPayloadString(values()); }),
      .m_playerStart = Bind(this, [=] { return AnalyticsReporter::GetPlayerStartEventPayloadString(values()); }),
      .m_inactiveSeconds = Bind(this, [this] { return m_context.m_input->m_afkInactivityTimeCounter; })};
  m_StateMachine.Init(m_states->m_Booting.TransitionTo(BootingContext::FirstBoot));
  Network().ErrorTriggered.Add(Bind<&ClientFlow::OnNetworkManagerError>(this));
  Network().States().m_stopping.Entered.Add(Bind<&ClientFlow::OnConnectionStopping>(this));
}

void ClientFlow::Shutdown() {
  m_StateMachine.Shutdown();
  Online().m_client = {};
  Network().ErrorTriggered.RemoveAllOf(this);
  Network().States().m_stopping.Entered.RemoveAllOf(this);
}

void ClientFlow::Update() {
  if (IsSigningOut() && Online().IsStable()) {
    m_StateMachine.ExplicitTransition(m_states->m_Booting.TransitionTo(m_RebootRequest));
    m_RebootRequest = BootingContext::None;
    m_context.m_input->ResetAfkCounter();
  }
  m_StateMachine.Update();
  LogToDebugPanel(m_StateMachine, "ClientFlow");
}

void ClientFlow::LogToDebugPanel(const StateMachine& machine, std::string_view category, std::string_view prefix) {
  if (!DebugPanel::Enabled() || !Logs::IsLogCatActive(Logs::Cat::GS)) return;
  const auto nameOf = [&](const State<>* state) { return state ? Format("{0}{1}", prefix, state->Name()) : "None"; };
  DebugPanel::Log("Previous State", category, nameOf(machine.Previous()));
  DebugPanel::Log("Current State", category, nameOf(machine.Current()));
}

void ClientFlow::OnAppliedTransition(State<>* previous, State<>* current) {
  if (ValueOf(current) == ClientFlowState::Idle) m_context.m_playerModels.DestroyAllModels();
  AppliedStateTransition.Raise(ValueOf(previous), ValueOf(current));
}

/// Ignores further errors, because the player should see the first one.
void ClientFlow::OnNetworkManagerError(ZanterNetworkManager&, const ErrorInfo& error) {
  if (IsIn(ClientFlowState::StateError)) return;
  if (IsInMatch()) m_states->m_Match.OnNetworkError();
  m_StateMachine.ExplicitTransition(m_states->m_Error.TransitionTo(error));
}

/// Player models are created before a match, which may never begin. After a match they are still visible.
void ClientFlow::OnConnectionStopping() {
  if (!IsAfterMatch()) m_context.m_playerModels.DestroyAllModels();
}

const LaunchCommandLineParams& ClientFlow::Options() const { return Online().Context().m_launchOptions; }
World& ClientFlow::GetWorld() const { return Online().Context().m_world; }
double ClientFlow::Now() const { return GetWorld().GetTime().RealTotal(); }

// The current state

/// The names of the states are those of the enumerators.
ClientFlow::ClientFlowState ClientFlow::ValueOf(const State<>* state) {
  return state ? FromName<ClientFlowState>(state->Name()).value_or(ClientFlowState::None) : ClientFlowState::None;
}

std::string ClientFlow::CurrentStateName() const {
  return m_StateMachine.Current() ? m_StateMachine.Current()->Name() : "";
}

bool ClientFlow::IsMatchmaking() const {
  const MatchmakingModule* matchmaking = Online().MatchmakingModule();
  return IsIdle() && matchmaking && matchmaking->IsMatchmaking();
}

bool ClientFlow::IsLaunching() const { return IsIdle() && m_states->m_Idle.IsLaunching(); }

bool ClientFlow::IsGroupLeader() const { return !Online().GroupModule() || Online().GroupModule()->IsGroupLeader(); }
bool ClientFlow::IsInGroup() const { return Online().GroupModule() && Online().GroupModule()->IsInGroup(); }

ClientFlow::BootingContext ClientFlow::LastBootingContext() const { return m_states->m_Booting.LastBootingContext(); }

const ErrorInfo& ClientFlow::GetErrorInfo() const {
  return IsIn(ClientFlowState::StateError) ? m_states->m_Error.Error() : ErrorInfo::None;
}

// Signing in and out

bool ClientFlow::RequestLogin(const std::string& email, const std::string& password) {
  if (!IsLoggedOut()) return false;
  m_Email = Options().m_UserName.empty() ? email : Options().m_UserName;
  m_Password = Options().m_Userpassword.empty() ? password : Options().m_Userpassword;
  return m_LoginRequested = true;
}

bool ClientFlow::RequestLogout() {
  if (!IsLoggedIn()) return false;
  RequestReboot(BootingContext::LoggedOut);
  return true;
}

void ClientFlow::RequestReboot(BootingContext context) {
  if (IsSigningOut()) return;
  if (IsInMatch()) m_states->m_Match.OnSigningOut(context);
  Network().Stop();
  if (IsIn(ClientFlowState::FileReplay)) m_states->m_FileReplay.StopFileReplay();
  Online().RunDeauthenticated();
  m_RebootRequest = context;
}

// Matches

bool ClientFlow::Launch(const Callback<std::string()>& choosePlaylist, ScreenType menuSource, bool isTutorial) {
  if (!IsIdle() || !m_states->m_Idle.StartMatchmaking(choosePlaylist, menuSource)) return false;
  m_isTutorialLaunch = isTutorial;
  return true;
}
bool ClientFlow::LaunchMatchmaking(const std::string& playList, ScreenType menuSource) {
  return Launch([playList] { return playList; }, menuSource);
}
bool ClientFlow::LaunchStandardMatchmaking(ScreenType menuSource) {
  const auto choose = [this] { return MatchmakingUtils::GetStandardMatchmakingPlaylist(m_context.m_unlocks); };
  return Launch(choose, menuSource);
}
bool ClientFlow::LaunchTutorialMatchmaking(ScreenType menuSource) {
  return Launch(MatchmakingUtils::GetTutorialMatchmakingPlaylist, menuSource, true);
}
bool ClientFlow::LaunchMatchConnection(const std::string& serverIp, uint16_t serverPort) {
  if (!IsIdle()) return false;
  m_isTutorialLaunch = false;
  m_states->m_Idle.StartMatchConnection(serverIp, serverPort);
  return true;
}

bool ClientFlow::LaunchMatchReplay(const std::string& replayFilePath) {
  if (!IsIdle()) return false;
  if (!m_states->m_FileReplay.Open(replayFilePath)) {
    Logs::LogError(Logs::Cat::GS, "There is no replay file {0}.", replayFilePath);
    return false;
  }
  m_StateMachine.ExplicitTransition(m_states->m_FileReplay.TransitionTo());
  return true;
}

bool ClientFlow::CanCancelLaunch() const { return IsIdle() && m_states->m_Idle.CanCancelMatchmaking(); }
bool ClientFlow::CancelLaunch() {
  if (!CanCancelLaunch()) return false;
  m_states->m_Idle.CancelMatchmaking();
  return true;
}

bool ClientFlow::LeaveMatch(MatchEndReason reason) {
  switch (ValueOf(m_StateMachine.Current())) {
    case ClientFlowState::StartingMatch: m_states->m_StartingMatch.RequestLeave(); return true;
    case ClientFlowState::Match: m_states->m_Match.RequestLeave(reason); return true;
    case ClientFlowState::EndingMatch: m_states->m_EndingMatch.RequestLeave(); return true;
    case ClientFlowState::PostMatch: m_states->m_PostMatch.RequestLeave(); return true;
    case ClientFlowState::FileReplay: m_states->m_FileReplay.StopFileReplay(); return true;
    default: return false;
  }
}

// Errors

void ClientFlow::ResetErrorState() {
  if (IsIn(ClientFlowState::StateError)) m_states->m_Error.Reset();
}

std::optional<ZanterResult::Code> ClientFlow::GetResultCode(int startValue, int maxValue, bool requireTevraId) {
  for (const EnumNames::Entry& entry : EnumNamesOf<ZanterResult::Code>()) {
    const auto code = ZanterResult::Code(entry.m_value);
    if (entry.m_value > maxValue) break;
    if (entry.m_value >= startValue && (!requireTevraId || ZanterResult::GetTevraId(code) != -1)) return code;
  }
  return {};
}

void ClientFlow::SetTestError(ZanterResult::Code firstError, int maxValue, bool signout) {
  m_states->m_Idle.SetTestError(firstError, maxValue, signout);
}

}  // namespace Zanter
