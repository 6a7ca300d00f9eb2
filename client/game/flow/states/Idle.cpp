#include "client/game/flow/states/States.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "client/game/online/core/OnlineManager.h"
#include "client/game/online/matchmaking/MatchmakingModule.h"
#include "client/game/online/matchmaking/MatchmakingUtils.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/text/Strings.h"
#include "engine/world/World.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

using enum ZanterResult::Code;

}  // namespace

void ClientFlow::Idle::Enter() {
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Idle.Enter()");
  m_search = Search::Waiting;
  m_MatchmakingResult = {};
  Owner()->Online().ConnectToModule<MatchmakingModule>(Bind<&Idle::OnModuleChanged>(this), true, false);

  const bool isLeaving = Owner()->m_RebootRequest != BootingContext::None;
  const LaunchCommandLineParams& options = Owner()->Options();
  if (!options.m_ClientAutoStartMatch || isLeaving) return;
  Owner()->LaunchStandardMatchmaking();
  // Without matchmaking, the launch options specify the server.
  const bool isSwitchedOff = m_search == Search::Failed && !Owner()->Online().MatchmakingModule();
  if (isSwitchedOff) StartMatchConnection(options.m_LocalServerIp, options.m_LocalServerPort);
}

Transition ClientFlow::Idle::Update() {
  States& states = *Owner()->m_states;
  if (m_TestError) {
    const ErrorSeverity severity = m_TestErrorSignout ? ErrorSeverity::Signout : ErrorSeverity::Normal;
    return states.m_Error.TransitionTo({*m_TestError, severity});
  }
  if (m_search == Search::Preparing) UpdatePreparation();
  if (m_search == Search::Failed) {
    // A search can't start if the session has ended, or if a response of the services at the sign-in was invalid.
    // Signing in again mends both.
    const bool hasStarted = m_MatchmakingResult.ResultCode() != Module_Matchmaking_StartFailed;
    const ErrorSeverity severity = hasStarted ? ErrorSeverity::Normal : ErrorSeverity::Signout;
    return states.m_Error.TransitionTo({m_MatchmakingResult, severity});
  }
  if (m_search == Search::Matchmade) return states.m_StartingMatch.TransitionTo(false);
  // Signing out on request isn't an error.
  const bool isLeaving = Owner()->m_RebootRequest != BootingContext::None;
  const OnlineManager& online = Owner()->Online();
  if (isLeaving || online.IsRunningAuthenticated(false)) return Continue;
  return states.m_Error.TransitionTo({*online.GetAuthenticationResult(true), ErrorSeverity::Signout});
}

void ClientFlow::Idle::Exit() {
  CancelMatchmaking();
  Owner()->Online().DisconnectFromModule<MatchmakingModule>(Bind<&Idle::OnModuleChanged>(this), true);
  if (m_TestError) m_TestError = GetResultCode(int(*m_TestError) + 1, m_TestErrorLimit, true);
}

void ClientFlow::Idle::SetTestError(ZanterResult::Code firstError, int maxValue, bool signout) {
  m_TestError = firstError;
  m_TestErrorLimit = maxValue;
  m_TestErrorSignout = signout;
}

// The search

bool ClientFlow::Idle::StartMatchmaking(const ChoosePlaylist& choose, ScreenType menuSource) {
  if (IsLaunching()) return false;
  if (!Owner()->Online().MatchmakingModule()) Owner()->Online().StartFailedModules();
  m_choosePlaylist = choose;
  m_menuSource = menuSource;
  m_search = Search::Preparing;
  UpdatePreparation();
  return true;
}

/// Starts the search as soon as the matchmaking module has started.
void ClientFlow::Idle::UpdatePreparation() {
  const OnlineManager& online = Owner()->Online();
  if (online.IsStarting<MatchmakingModule>()) return;
  MatchmakingModule* matchmaking = online.MatchmakingModule();
  if (matchmaking && matchmaking->StartMatchmaking(MatchmakingOptions(m_choosePlaylist()), m_menuSource)) {
    Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Idle.StartMatchmaking()");
    m_search = Search::Matchmaking;
  } else {
    m_search = Search::Failed;
    m_MatchmakingResult = Module_Matchmaking_StartFailed;
  }
}

bool ClientFlow::Idle::CancelMatchmaking() {
  if (m_search == Search::Preparing) {
    m_search = Search::Waiting;
    return true;
  }
  MatchmakingModule* matchmaking = Owner()->Online().MatchmakingModule();
  return matchmaking && matchmaking->CancelMatchmaking();
}

void ClientFlow::Idle::StartMatchConnection(const std::string& serverIp, uint16_t serverPort) {
  ZanterNetworkManager& network = Owner()->Network();
  network.m_serverIpAddress = serverIp.empty() ? "0.0.0.0" : serverIp;
  network.m_serverPort = serverPort == 0 ? ZanterNetworkManager::DefaultServerPort : serverPort;
  m_search = Search::Matchmade;
}

void ClientFlow::Idle::OnModuleChanged(OnlineModule& module, bool running) {
  static_cast<MatchmakingModule&>(module).EventMatchmakingCompleted(Bind<&Idle::OnMatchmakingCompleted>(this), running);
}

void ClientFlow::Idle::OnMatchmakingCompleted(const ZanterResult& result, const std::optional<MatchmadeData>& server) {
  if (m_search != Search::Matchmaking) return;
  if (result.IsSuccess() && server) {
    Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Idle.OnMatchmakingCompleted() - Success");
    if (!Owner()->Options().m_DevMenuFlow && !Owner()->Options().m_Local) ChoosePlayer();
    return StartMatchConnection(server->m_ServerIp, server->m_ServerPort);
  }
  const bool isCancelled = result.ResultCode() == Module_Matchmaking_Cancelled;
  Logs::LogInfo(Logs::Cat::GS, "ClientFlow.Idle.OnMatchmakingCompleted() - {0}", isCancelled ? "Cancelled" : "Failed");
  m_search = isCancelled ? Search::Waiting : Search::Failed;
  m_MatchmakingResult = result.IsSuccess() ? Module_Matchmaking_CodeFailed : result;
}

// The player

void ClientFlow::Idle::ChoosePlayer() {
  GameStartConfig& player = Owner()->m_context.m_data.m_lastGameStartConfig;
  player.m_playerName = GetPlayerName();
  player.m_playerTeam = GameStartConfig().m_playerTeam;  // still that of the last match, which servers take for a wish
  player.m_selectedPawnDescriptor = GetPlayerPawnDescriptorId();
  player.m_selectedPawnSkin = GetPlayerPawnSkin();
}

std::string ClientFlow::Idle::GetPlayerName() const {
  const PlayerSlot::PreferencesData* preferences = MatchmakingUtils::GetPreferencesData();
  if (!preferences) {
    Logs::LogWarning(Logs::Cat::GS, "PlayerSlotModule is not properly loaded. Generating a default one.");
    return Format("Player-{0}", Owner()->GetWorld().GetRandom().Int(1, 999));
  }
  const std::string name = preferences->m_Name.value_or("");
  return IsBlank(name) ? std::string(Tessaryn::Localization::LocalizationDB::Localize(DEFAULT_PLAYER_NAME_TEVRA_ID))
                       : name;
}

uint8_t ClientFlow::Idle::GetPlayerPawnDescriptorId() const {
  constexpr uint8_t withoutChoice = 5;
  const PlayerSlot::PreferencesData* preferences = MatchmakingUtils::GetPreferencesData();
  const PawnUtils& pawns = Owner()->m_context.m_pawns;
  const PawnDescriptor* descriptor =
      preferences ? pawns.ResolveWeaponClass(preferences->m_SelectedWeaponClass) : nullptr;
  return descriptor ? pawns.ResolvePawnDescriptorID(descriptor) : withoutChoice;
}

std::string ClientFlow::Idle::GetPlayerPawnSkin() {
  const PlayerSlot::PreferencesData* preferences = MatchmakingUtils::GetPreferencesData();
  return preferences ? preferences->m_SelectedWeaponSkin : "";
}

}  // namespace Zanter
