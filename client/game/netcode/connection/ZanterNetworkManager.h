#pragma once
#include "base/results/ErrorInfo.h"
#include "client/game/netcode/connection/ConnectionContext.h"
#include "client/game/netcode/connection/ConnectionInfo.h"
#include "client/game/netcode/connection/ConnectionStates.h"
#include "client/game/netcode/connection/MessageDispatch.h"
#include "client/game/netcode/connection/SessionMessages.h"
#include "engine/net/UdpNetwork.h"
#include "shared/netcode/replication/ContentTables.h"

namespace Zanter {

struct ConnectionResultToken;
struct ServerConnectionsUpdatedMessageData;

/// The client's connection to a game server, reused for all matches. To join a match, set the server's address and call
/// `Start`; ConnectionStates.h describes the states that follow. Main thread only.
class ZanterNetworkManager : public HubSubscriber, public StateMachineOwner {
public:
  enum class ConnectivityStatus { TestingConnect, Connectable, Unconnectable };
  static constexpr uint32_t MaxPawnNetworkId = 120;
  static constexpr const char* DefaultServerIpAddress = "0.0.0.0";  // connects to this machine
  static constexpr uint16_t DefaultServerPort = 7777;
  /// After this time without a sign of the server, in milliseconds, it counts as unresponsive. A transport without
  /// messages sends a packet every 500 ms.
  static constexpr float UnresponsiveTimeout = 700;

  explicit ZanterNetworkManager(ConnectionContext context);
  ~ZanterNetworkManager();

  /// An id that distinguishes several clients on one machine, used in the names of their log files.
  static int32_t PortId();

  void Initialize();
  /// Passes the received messages to their handlers. Called every frame, even while the game is paused.
  void DeliverMessages();
  void Update(float deltatime);
  void TearDown();

  // Commands

  std::string m_serverIpAddress = DefaultServerIpAddress;
  uint16_t m_serverPort = DefaultServerPort;

  /// Does nothing unless the connection is stopped. `isRematch` has no effect.
  void Start(bool isRematch = false);
  void Stop();
  /// Leaves the server on the next update. Any reason other than success counts as an error.
  void Disconnect(const ZanterResult& reason);
  /// Encrypts the message if the connection is encrypted. Reliable messages are guaranteed to arrive, in the order in
  /// which they were sent.
  ZanterResult SendC2SZanterMessage(ZanterMessageGroupIds id, ZanterMessageData& message, bool reliable);

  // State of the connection

  /// Raised when the connection has failed. It then stops by itself.
  Event<ZanterNetworkManager&, const ErrorInfo&> ErrorTriggered;

  bool IsStopped() const { return IsIn(m_states.m_stopped); }
  bool IsStopping() const { return IsIn(m_states.m_stopping); }
  bool IsConnecting() const { return IsIn(m_states.m_connecting); }
  bool IsWaitingServerArena() const { return IsIn(m_states.m_waitServerArena); }
  bool IsLoadingArenaScene() const { return IsIn(m_states.m_loadingArena); }
  bool IsInError() const { return IsIn(m_states.m_error); }
  /// True while the match runs and all players are ready.
  bool IsReady() const { return IsIn(m_states.m_arena) && m_states.m_arena.IsReady(); }
  bool HasReachEndOfMatch() const { return IsIn(m_states.m_endOfMatch); }
  bool IsConnected() const { return m_udpClient && m_udpClient->IsConnected(); }
  /// Empty before `Initialize`.
  std::string CurrentStateName() const;
  /// Returns how this device is connected to the network, for example "Local network".
  std::string GetConnectionType() const;
  ConnectivityStatus GetConnectivityStatus() const;
  bool IsEndOfMatchReady() const { return HasReachEndOfMatch(); }
  /// The connection to the server; null until the server has accepted it. There is never more than one, so
  /// GetConnectionById ignores the id.
  ConnectionInfo* Connection() const { return m_connection.get(); }
  ConnectionInfo* GetConnectionById(uint32_t) const { return Connection(); }
  /// In milliseconds. The largest value means that the connection never times out.
  uint32_t GetDisconnectionTimeout() const;
  /// Converts the reason of a disconnection to a result code. Servers may send one of our result codes.
  static ZanterResult::Code GetZanterResultCodeFromDisconnectContext(const NetEvent& disconnected);
  /// Reads the server's build version and port from its response. `token` may be null.
  void ParseServerBuildVersion(const ConnectionResultToken* token);
  static std::unique_ptr<BaseCryptographySystem> CreateCryptographySystem();
  static void DestroyCryptographySystem(BaseCryptographySystem& system) { system.ShutDown(); }

  /// Id of the current session on the server, or of the last one.
  std::string m_SessionId;
  /// Build version that the server has reported; empty before the first connection.
  std::string m_ServerBuildVersion;
  int32_t m_ExpectedConnectionsCount = 1, m_CurrentConnectionsCount = 0;
  /// Number of clients that were connected when this client joined its first match.
  int32_t ConnectedClientIndex() const { return m_connectedClientIndex; }
  /// Network id of the player's own pawn; 0 without a connection.
  uint32_t LocalNetworkId() const { return m_udpClient ? m_udpClient->Self() : 0; }

  // Connection quality

  /// Raised with each measured round-trip time, in milliseconds. It ends with the arrival of the reply, so that it
  /// doesn't depend on the frame rate.
  Event<float> OnRecordPing;
  float GetAverageNetworkPing() const { return GetAverageNetworkPingInMillis() / 1000; }
  float GetAverageNetworkPingInMillis() const {
    return m_connection ? m_connection->m_AveragePingInMillis.average() : 0;
  }
  /// Returns how long ago the server has sent something. During a match, only messages count. Before it, packets of the
  /// transport count, too. While connecting, returns the time since this began.
  float GetMillisSinceLastMessage() const;
  /// True if the server hasn't sent anything for an unusually long time. The connection times out much later.
  bool IsServerUnresponsive() const { return GetMillisSinceLastMessage() > UnresponsiveTimeout; }
  /// In seconds.
  float GetAverageTimeBetweenGameStateMessages() const { return m_timeBetweenGameStateMessages.average() / 1000; }
  NetStatistics Statistics() const { return m_udpClient ? m_udpClient->Statistics() : NetStatistics(); }
  /// Share of packets that are dropped, from 0 to 1.
  void SetSimulatedPacketLoss(float share);
  float GetSimulatedPacketLoss() const { return m_udpClient ? m_simulatedPacketLoss : 0; }
  uint64_t BandwidthIn() const { return Statistics().m_bytesIn; }
  uint64_t BandwidthOut() const { return Statistics().m_bytesOut; }
  size_t NumPendingMessages() const { return Statistics().m_waiting; }

  // During a match, pings are part of the commands and snapshots. Before it, they are sent as separate messages.
  void PingServer();
  void FillPingPongInfo(PingMessageData& pingFromClient, PingMessageData& pongForServer);
  void PushPingPongInfo(const PingMessageData& pongForClient, const PingMessageData& pingFromServer);
  void PushPingPongInfo(const PingMessageData& pongForClient);

  // For the classes that handle messages and states

  /// Other classes register their handlers for the server's messages here.
  MessageDispatch& Messages() { return m_messages; }
  /// Each state raises events when it is entered and left.
  ConnectionStates::All& States() { return m_states; }
  const ConnectionContext& Context() const { return m_context; }
  /// Reader and writer use the compression settings that client and server have agreed on for this match.
  ZanterPacketReader& Reader() { return m_reader; }
  ZanterPacketWriter& Writer() { return m_writer; }
  const ContentTables& Tables() const { return m_tables; }
  /// Describes the versions of the program and of its content, for the server to compare.
  std::string Version() const;
  void SetDebugData(bool isThere) { m_writer.m_Context.m_DebugData = m_reader.m_Context.m_DebugData = isThere; }
  void Connect();
  void CloseConnection(const ZanterResult& result);
  void SetConnections(const ServerConnectionsUpdatedMessageData& message);

private:
  bool IsIn(const State<>& state) const { return m_stateMachine.IsIn(state); }
  void Fail(const ZanterResult& result);
  void UpdateStateMachine();
  void LogToDebugPanel() const;
  void RecordConnectionStats() const;
  int32_t CountPawns() const;

  void OnNetEvent(const NetEvent& event);
  void AcceptChallenge(Bytes challenge);
  /// Builds the response to the server's challenge, with the player's name, team and character.
  ClientAuthenticationMessageData BuildAuthentication(Bytes publicKey) const;
  void OnServerAccepted();
  void OnDisconnected(const NetEvent& event);
  void HandleReceivedBinaryMessages(const NetEvent& frame);
  void RecordSnapshot();
  void OnArenaInitializedEvent(Zanter::Arena* arena);
  void ResetPositionCompression();
  /// Whether the game was paused within the last `seconds`. Delays during a pause say nothing about the connection.
  bool WasPausedWithin(double seconds) const;

  const ConnectionContext m_context;
  World& m_world;
  HubSubscriptions m_hub;
  UdpNetwork m_udpNetwork;                  // not used if the world provides another network
  std::unique_ptr<ITransport> m_udpClient;  // connection of the current match
  std::unique_ptr<ConnectionInfo> m_connection, m_pendingConnection;

  ConnectionStates::All m_states;
  StateMachine m_stateMachine{this};
  std::optional<ZanterResult> m_requestedDisconnect;

  const ContentTables m_tables;
  ZanterPacketWriter m_writer;
  ZanterPacketReader m_reader;
  MessageDispatch m_messages;
  SessionMessages m_sessionMessages;
  Buffer m_MessageBuffer;

  FloatRollingAverage m_timeBetweenGameStateMessages;
  double m_lastGameStateMessage = 0;
  double m_lastMessage = 0;  // time at which it arrived, or at which connecting began
  std::optional<double> m_lastPausedFrame;
  int32_t m_connectedClientIndex = 0;
  float m_simulatedPacketLoss = 0;
};

}  // namespace Zanter
