#include "client/game/netcode/connection/ZanterNetworkManager.h"

#include "base/core/ZanterBehaviourManager.h"
#include "base/debug/DebugPanel.h"
#include "base/debug/DebugState.h"
#include "base/debug/Scrutel.h"
#include "base/events/GameplayEvents.h"
#include "base/logging/TransportLogBridge.h"
#include "base/settings/ParseValue.h"
#include "base/settings/Settings.h"
#include "base/utils/Utils.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/content/Content.h"
#include "engine/device/Device.h"
#include "engine/world/World.h"
#include "shared/match/arena/Arena.h"
#include "shared/match/data/ArenaStartConfig.h"
#include "shared/match/data/GameStartConfig.h"
#include "shared/netcode/crypto/DhCryptographySystem.h"
#include "shared/netcode/crypto/NullCryptographySystem.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"
#include "shared/netcode/messages/session/ConnectionResultToken.h"
#include "shared/netcode/messages/session/ServerAuthenticationMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"

#include <unistd.h>

#include <limits>

namespace Zanter {
namespace {

using enum ZanterResult::Code;

constexpr int Chunks = 250;  // initial size of packets in chunks of 32 bits; they grow when needed
constexpr uint16_t LocalPort = 15938;
constexpr int FirstGameMessage = 10001;

}  // namespace

ZanterNetworkManager::ZanterNetworkManager(ConnectionContext context)
    : m_context(std::move(context)),
      m_world(m_context.m_world),
      m_udpNetwork(m_world.GetClock()),
      m_states(m_context.m_notifications),
      m_tables(*m_world.Get<Content>()),
      m_writer(Chunks, {.m_Tables = m_tables.Sizes()}),
      m_reader(Chunks, {.m_Tables = m_tables.Sizes()}),
      m_messages(m_reader),
      m_sessionMessages(*this),
      m_timeBetweenGameStateMessages(Settings::Online::PingRollingAverageWindowSize.Value()) {}

ZanterNetworkManager::~ZanterNetworkManager() = default;

int32_t ZanterNetworkManager::PortId() { return getpid() % 100 + 7700; }

void ZanterNetworkManager::Initialize() {
  TransportLogBridge::Initialize();
  m_lastGameStateMessage = m_world.GetClock().Now();

  auto& [stopped, connecting, connected, waitServerArena, loadingArena, arena, endOfMatch, stopping, error, testConnect,
         unconnectable] = m_states;
  m_stateMachine.Register(testConnect, {&unconnectable, &stopped});
  m_stateMachine.Register(unconnectable, {});
  m_stateMachine.Register(stopped, {&connecting});
  m_stateMachine.Register(connecting, {&connected, &stopping, &error});
  m_stateMachine.Register(connected, {&waitServerArena, &stopping, &error});
  m_stateMachine.Register(waitServerArena, {&loadingArena, &stopping, &error});
  m_stateMachine.Register(loadingArena, {&arena, &stopping, &error});
  m_stateMachine.Register(arena, {&endOfMatch, &stopping, &error});
  m_stateMachine.Register(endOfMatch, {&stopping, &error});
  m_stateMachine.Register(stopping, {&stopped, &error});
  m_stateMachine.Register(error, {&stopping});
  m_stateMachine.Init(stopped.TransitionTo());
}

void ZanterNetworkManager::DeliverMessages() {
  if (!m_udpClient) return;
  if (ZanterBehaviourManager::s_RBMInstance->IsPaused()) m_lastPausedFrame = m_world.GetClock().Now();
  m_udpClient->Deliver();
}

void ZanterNetworkManager::Update(float) {
  UpdateStateMachine();
  if (DebugPanel::Enabled() && Logs::IsLogCatActive(Logs::Cat::NETWORK)) LogToDebugPanel();
  if (Scrutel::ScrutelManager::IsEnabled()) RecordConnectionStats();
}

void ZanterNetworkManager::LogToDebugPanel() const {
  const auto show = [](std::string_view name, const auto& value) { DebugPanel::Log(name, "NetworkManager", value); };
  show("_Connected", IsConnected() ? "Yes" : "No");
  show("Server", Format("{0}:{1}", m_serverIpAddress, m_serverPort));
  show("# Pawns", CountPawns());
  show("# cnx expected", m_ExpectedConnectionsCount);
  show("# cnx current", m_CurrentConnectionsCount);
  show("# cnx pending", m_pendingConnection ? 1 : 0);
  show("Client Index", m_connectedClientIndex);
  show("Server Ping", m_connection ? Format("{0:F0} ms", GetAverageNetworkPingInMillis()) : "No player");
  if (!Logs::IsLogCatActive(Logs::Cat::GS)) return;
  show("Previous State", m_stateMachine.Previous() ? m_stateMachine.Previous()->Name() : "None");
  show("Current State", CurrentStateName());
}

void ZanterNetworkManager::RecordConnectionStats() const {
  const Scrutel::PropertyVector properties = Scrutel::ScrutelManager::GetTempPropertyVector();
  properties.AddProperty("Connected", IsConnected());
  properties.AddProperty("ServerIP", m_serverIpAddress);
  properties.AddProperty("ServerPort", int32_t(m_serverPort));
  properties.AddProperty("Ping(ms)", GetAverageNetworkPingInMillis());
  properties.AddProperty("NbPawns", CountPawns());
  properties.AddProperty("NbExpected", m_ExpectedConnectionsCount);
  Scrutel::ScrutelManager::Instance()->AddGlobalRecordState("NetworkManager", "ConnectionStats", &properties);
}

int32_t ZanterNetworkManager::CountPawns() const {
  return IsIn(m_states.m_arena) ? int32_t(m_context.m_match.m_playerSpawnInfos.size()) : 0;
}

void ZanterNetworkManager::UpdateStateMachine() {
  const auto reason = std::exchange(m_requestedDisconnect, {});
  if (!reason) return m_stateMachine.Update();
  if (reason->IsFailed()) return Fail(*reason);
  m_stateMachine.ExplicitTransition(m_states.m_stopping.TransitionTo(*reason));
}

void ZanterNetworkManager::TearDown() {
  m_stateMachine.Shutdown();
  CloseConnection(Success);
}

std::string ZanterNetworkManager::CurrentStateName() const {
  return m_stateMachine.Current() ? m_stateMachine.Current()->Name() : "";
}

ZanterNetworkManager::ConnectivityStatus ZanterNetworkManager::GetConnectivityStatus() const {
  if (IsIn(m_states.m_testConnect)) return ConnectivityStatus::TestingConnect;
  return IsIn(m_states.m_unconnectable) ? ConnectivityStatus::Unconnectable : ConnectivityStatus::Connectable;
}

std::string ZanterNetworkManager::Version() const {
  return m_tables.Version(m_context.m_versionStamp.NetworkVersion());
}

uint32_t ZanterNetworkManager::GetDisconnectionTimeout() const {
  return m_context.m_launchOptions.m_NoTimeouts
             ? UINT32_MAX
             : uint32_t(Settings::NetworkFlow::DisconnectionTimeoutSec.Value()) * 1000;
}

ZanterResult::Code ZanterNetworkManager::GetZanterResultCodeFromDisconnectContext(const NetEvent& disconnected) {
  if (disconnected.m_reason == DisconnectReason::TimedOut) return NetworkFlow_Disconnected_Timeout;
  const bool wasRejected = disconnected.m_reason == DisconnectReason::Rejected && disconnected.m_code == 0;
  return wasRejected ? NetworkFlow_Disconnected_PlayerRejected : ZanterResult::Code(disconnected.m_code);
}

void ZanterNetworkManager::ParseServerBuildVersion(const ConnectionResultToken* token) {
  m_ServerBuildVersion = token ? token->m_serverbuildversion : "";
  if (token) m_serverPort = ParseNumber<uint16_t>(token->m_serverPort).value_or(m_serverPort);
}

std::unique_ptr<BaseCryptographySystem> ZanterNetworkManager::CreateCryptographySystem() {
  if (Settings::Feature::Encryption.Value()) return std::make_unique<DhCryptographySystem>();
  return std::make_unique<NullCryptographySystem>();
}

std::string ZanterNetworkManager::GetConnectionType() const { return m_world.Get<Device>()->Phone().m_network; }

// Commands

void ZanterNetworkManager::Start(bool) {
  if (IsStopped()) m_states.m_stopped.RequestStart(true);
}

void ZanterNetworkManager::Stop() {
  if (IsStopped()) return m_states.m_stopped.RequestStart(false);
  if (!IsStopping()) m_stateMachine.ExplicitTransition(m_states.m_stopping.TransitionTo(Success));
}

/// Only stores the request, because the caller may run inside of the match's update, and the match is destroyed with
/// the connection.
void ZanterNetworkManager::Disconnect(const ZanterResult& reason) {
  if (!IsConnected()) return Logs::LogError(Logs::Cat::NETWORK, "Cannot disconnect. Client is {0}.", "disconnected");
  m_requestedDisconnect = reason;
}

void ZanterNetworkManager::Fail(const ZanterResult& result) {
  m_stateMachine.ExplicitTransition(m_states.m_error.TransitionTo(result));
}

ZanterResult ZanterNetworkManager::SendC2SZanterMessage(ZanterMessageGroupIds id, ZanterMessageData& message,
                                                        bool reliable) {
  if (!m_udpClient || !m_connection || !m_connection->IsCryptographyEnabled()) return NetworkFlow_InvalidUdpClient;
  message.Write(m_MessageBuffer, m_writer);
  BaseCryptographySystem& cryptography = *m_connection->m_cryptoSystem;
  const Bytes packet = cryptography.Encrypt(m_MessageBuffer);
  if (cryptography.GetLastZanterResult().IsSuccess()) {
    m_udpClient->Send(ServerPeer, uint16_t(id), packet, reliable ? Delivery::Reliable : Delivery::Unreliable);
  }
  return cryptography.GetLastZanterResult();
}

// Connection

void ZanterNetworkManager::Connect() {
  DebugState::ServerIpAddress = m_serverIpAddress;
  DebugState::ServerPort = m_serverPort;
  m_SessionId.clear();
  m_lastMessage = m_world.GetClock().Now();
  INetwork* network = m_world.Get<INetwork>();
  m_udpClient = (network ? *network : m_udpNetwork).NewTransport();
  SetSimulatedPacketLoss(m_context.m_launchOptions.m_SimulatedPacketLossPercent);
  m_udpClient->Events().Add(Bind<&ZanterNetworkManager::OnNetEvent>(this));
  m_hub.Add<&ZanterNetworkManager::OnArenaInitializedEvent>(EventsContainer::Gameplay::ArenaInitialized, this);

  Logs::LogInfo(Logs::Cat::GS, "Connecting.Connect(): {0}:{1}", m_serverIpAddress, m_serverPort);
  const auto server = Address::Parse(m_serverIpAddress, m_serverPort);
  if (!server) {
    Logs::LogError(Logs::Cat::GS, "{0} isn't an IP address.", m_serverIpAddress);
    return m_states.m_connecting.Fail(m_states.m_error.TransitionTo(NetworkFlow_ConnectionFailedToRemoteIp));
  }
  constexpr double never = std::numeric_limits<double>::infinity();
  const double timeout =
      m_context.m_launchOptions.m_NoTimeouts ? never : Settings::NetworkFlow::DisconnectionTimeoutSec.Value();
  m_udpClient->Connect(*server,
                       {.m_localPort = LocalPort, .m_attemptTimeout = 3, .m_retries = 10, .m_timeout = timeout});
}

void ZanterNetworkManager::CloseConnection(const ZanterResult& result) {
  if (!m_udpClient) return;
  m_hub.Clear();
  ResetPositionCompression();
  m_udpClient->Events().RemoveAllOf(this);
  m_udpClient->Disconnect(ServerPeer, uint32_t(result.ResultCode()));
  m_udpClient = nullptr;
  m_pendingConnection = nullptr;
  if (m_connection) m_connection->m_cryptoSystem->ShutDown();
}

void ZanterNetworkManager::OnNetEvent(const NetEvent& event) {
  ConnectionStates::Connecting& connecting = m_states.m_connecting;
  switch (event.m_kind) {
    case NetEvent::Bound: Logs::LogInfo(Logs::Cat::GS, "Connecting.OnBindSuccesful()"); break;
    case NetEvent::BindFailed:
      Logs::LogError(Logs::Cat::NETWORK, "Neither port {0} nor any other could be opened for the game server.",
                     LocalPort);
      connecting.Fail(m_states.m_stopping.TransitionTo(NetworkFlow_ClientBindingError));
      break;
    case NetEvent::ConnectFailed:
      Logs::LogWarning(Logs::Cat::GS, "[Connecting.OnClientConnectFailedEvent]\nMessage: ");
      m_connection = nullptr;
      m_pendingConnection = nullptr;
      connecting.Fail(m_states.m_error.TransitionTo(NetworkFlow_ConnectionFailedToRemoteIp));
      break;
    case NetEvent::Challenged: AcceptChallenge(event.m_bytes); break;
    case NetEvent::Accepted: OnServerAccepted(); break;
    case NetEvent::Frame: HandleReceivedBinaryMessages(event); break;
    case NetEvent::Disconnected: OnDisconnected(event); break;
    case NetEvent::Joined:
    case NetEvent::Responded: break;  // only raised on servers
  }
}

void ZanterNetworkManager::AcceptChallenge(Bytes challenge) {
  Logs::LogInfo(Logs::Cat::GS, "[Connecting.OnPlayerConnected]\nMessage: ");
  std::unique_ptr<BaseCryptographySystem> cryptography = CreateCryptographySystem();
  ServerAuthenticationMessageData server;
  ZanterResult result = cryptography->Init();
  if (result.IsSuccess() && !server.Read(challenge, m_reader)) result = Cryptography_SignatureValidation_Failed;
  if (result.IsSuccess()) {
    result = cryptography->GenerateKeyAndCreateCypherBlock(
        server.m_dhPublicKeyBytes, server.m_dhPublicKeySignatureBytes,
        Settings::NetworkFlow::DHValidatorPublicKey.Value(), Settings::NetworkFlow::CypherBlockIVFixedPart.Value());
  }
  if (result.IsFailed()) {
    result.SetDescription(Format("ZanterNetworkManager->{0}", CurrentStateName()));
    Logs::LogError(Logs::Cat::NETWORK, "{0}", result.Description());
    m_udpClient->Reject(ServerPeer);
    return Fail(result);
  }
  BuildAuthentication(cryptography->GetDhPublicKeyBytes()).Write(m_MessageBuffer, m_writer);
  m_pendingConnection = std::make_unique<ConnectionInfo>(std::move(cryptography));
  m_udpClient->Respond(m_MessageBuffer);
}

ClientAuthenticationMessageData ZanterNetworkManager::BuildAuthentication(Bytes publicKey) const {
  const GameStartConfig& wanted = m_context.m_player;
  ClientAuthenticationMessageData message;
  message.m_dhPublicKeyBytes.assign(publicKey.begin(), publicKey.end());
  message.m_defineValidation = Utils::GetDefineString();
  message.m_playerTeam = wanted.m_playerTeam;
  message.m_playerName = wanted.m_playerName;
  message.m_playerSkin = wanted.m_selectedPawnSkin;
  message.m_pawnDescriptorID = wanted.m_selectedPawnDescriptor;
  m_context.m_fillAuthentication(message);
  return message;
}

void ZanterNetworkManager::OnServerAccepted() {
  Logs::LogInfo(Logs::Cat::GS, "Connecting.OnServerAcceptedEvent()");
  m_connection = std::move(m_pendingConnection);
  m_connection->m_cryptoSystem->SetActivated(true);
  m_states.m_connecting.SetConnected();
}

void ZanterNetworkManager::OnDisconnected(const NetEvent& event) {
  Logs::LogInfo(Logs::Cat::GS, "OnDisconnectedEvent server : {0}, name : {1}", false, "client");
  if (IsStopped() || IsStopping() || IsInError()) return;
  const ZanterResult result(GetZanterResultCodeFromDisconnectContext(event), 0,
                            "ZanterNetworkManager.OnDisconnectedEvent() - state={0}", CurrentStateName());
  const bool isQuiet = result.IsSuccess() || result.ResultCode() == NetworkFlow_ServerDebugManualDisconnect;
  if (!isQuiet) return Fail(result);
  m_stateMachine.ExplicitTransition(m_states.m_stopping.TransitionTo(result));
}

void ZanterNetworkManager::HandleReceivedBinaryMessages(const NetEvent& frame) {
  if (frame.m_group < FirstGameMessage || !m_connection || !m_connection->IsCryptographyEnabled()) return;
  BaseCryptographySystem& cryptography = *m_connection->m_cryptoSystem;
  const Bytes message = cryptography.Decrypt(frame.m_bytes);
  if (cryptography.GetLastZanterResult().IsFailed()) return Fail(cryptography.GetLastZanterResult());
  if (cryptography.WasReplayed()) return;
  m_lastMessage = frame.m_receivedAt;
  const auto id = ZanterMessageGroupIds(frame.m_group);
  if (id == ZanterMessageGroupIds::S2C_GAME_STATE_UPDATED) RecordSnapshot();  // counted with or without a running match
  m_messages.Dispatch(id, message);
}

void ZanterNetworkManager::OnArenaInitializedEvent(Arena* arena) {
  m_writer.m_Context.m_Positions = m_reader.m_Context.m_Positions =
      PositionRanges::OfArena(arena->FriendlyName(), arena->PlayableSpace());
}

void ZanterNetworkManager::ResetPositionCompression() {
  m_writer.m_Context.m_Positions = m_reader.m_Context.m_Positions = {};
}

void ZanterNetworkManager::SetConnections(const ServerConnectionsUpdatedMessageData& message) {
  if (m_connectedClientIndex == 0) m_connectedClientIndex = message.m_currentConnectionsCount;
  m_CurrentConnectionsCount = message.m_currentConnectionsCount;
  m_ExpectedConnectionsCount = message.m_expectedConnectionsCount;
  m_serverPort = uint16_t(message.m_serverPort);
  m_ServerBuildVersion = message.m_buildVersion;
  m_SessionId = message.m_sessionId;
}

// Pings

void ZanterNetworkManager::SetSimulatedPacketLoss(float share) {
  m_simulatedPacketLoss = std::clamp(share, 0.0f, 1.0f);
  if (m_udpClient) m_udpClient->SimulateLoss(double(m_simulatedPacketLoss));
}

float ZanterNetworkManager::GetMillisSinceLastMessage() const {
  const bool expectsMessages = IsConnecting() || IsReady();
  return 1000 * float(expectsMessages ? m_world.GetClock().Now() - m_lastMessage : Statistics().m_silence);
}

bool ZanterNetworkManager::WasPausedWithin(double seconds) const {
  return m_lastPausedFrame && m_world.GetClock().Now() - *m_lastPausedFrame <= seconds;
}

void ZanterNetworkManager::RecordSnapshot() {
  const double now = m_world.GetClock().Now();
  const double interval = now - std::exchange(m_lastGameStateMessage, now);
  if (!WasPausedWithin(interval)) m_timeBetweenGameStateMessages.Update(float(interval * 1000));
}

void ZanterNetworkManager::PingServer() {
  const double now = m_world.GetClock().Now();
  if (!m_connection || now - m_connection->m_LastPingTime <= Settings::Online::PingIntervalInSeconds.Value()) return;
  m_connection->m_LastPingTime = now;
  PingMessageData ping;
  ping.Stamp(m_world.GetClock().Date());
  (void)SendC2SZanterMessage(ZanterMessageGroupIds::ALL_PING, ping, false);
}

void ZanterNetworkManager::FillPingPongInfo(PingMessageData& pingFromClient, PingMessageData& pongForServer) {
  pongForServer.Invalidate();
  pingFromClient.Invalidate();
  if (!m_connection || !m_connection->m_LastReivedPingPayload.IsValid()) return;
  pongForServer = std::exchange(m_connection->m_LastReivedPingPayload, {});
  pingFromClient.Stamp(m_world.GetClock().Date());
}

void ZanterNetworkManager::PushPingPongInfo(const PingMessageData& pongForClient,
                                            const PingMessageData& pingFromServer) {
  if (m_connection && pingFromServer.IsValid()) m_connection->m_LastReivedPingPayload = pingFromServer;
  PushPingPongInfo(pongForClient);
}

void ZanterNetworkManager::PushPingPongInfo(const PingMessageData& pongForClient) {
  if (!m_connection || !pongForClient.IsValid()) return;
  // The reply arrived with the newest message, but had to wait for this frame.
  const double waited = 1000 * (m_world.GetClock().Now() - m_lastMessage);
  const auto roundTrip = float(pongForClient.RoundTrip(m_world.GetClock().Date()) - waited);
  if (WasPausedWithin(double(roundTrip) / 1000)) return;
  m_connection->m_AveragePingInMillis.Update(roundTrip);
  OnRecordPing.Raise(roundTrip);
}

}  // namespace Zanter
