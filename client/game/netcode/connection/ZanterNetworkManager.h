#pragma once
#include "base/results/ErrorInfo.h"
#include "client/game/netcode/connection/ConnectionInfo.h"
#include "client/game/netcode/connection/ConnectionStates.h"
#include "client/game/netcode/connection/ConnectionSurroundings.h"
#include "client/game/netcode/connection/MessageDispatch.h"
#include "client/game/netcode/connection/SessionMessages.h"
#include "engine/net/UdpNetwork.h"
#include "shared/netcode/replication/ContentTables.h"

namespace Zanter {

struct ConnectionResultToken;
struct ServerConnectionsUpdatedMessageData;

/// The client's connection to a game server, from match to match. Whoever wants to play sets the server's address and
/// calls `Start`; ConnectionStates.h tells how it goes on. Everything happens on the main thread.
class ZanterNetworkManager : public HubSubscriber, public StateMachineOwner {
public:
  enum class ConnectivityStatus { TestingConnect, Connectable, Unconnectable };
  static constexpr uint32_t MaxPawnNetworkId = 120;
  static constexpr const char* DefaultServerIpAddress = "0.0.0.0";  // this machine
  static constexpr uint16_t DefaultServerPort = 7777;

  explicit ZanterNetworkManager(ConnectionSurroundings surroundings);
  ~ZanterNetworkManager();

  /// Tells several clients on one machine apart, in the names of their log files.
  static int32_t PortId();

  void Initialize();
  /// Hands out what the server has sent. Called in every frame, also while the game's time stands still.
  void DeliverMessages();
  void Update(float deltatime);
  void TearDown();

  // Commands ----------------------------------------------------------------------------------------------------------

  std::string m_serverIpAddress = DefaultServerIpAddress;
  uint16_t m_serverPort = DefaultServerPort;

  void Start(bool isRematch = false);
  void Stop();
  /// Leaves the server with the next update. A reason other than success is an error.
  void Disconnect(const ZanterResult& reason);
  /// Encrypted, if the connection is. A reliable message arrives, and after those before it.
  ZanterResult SendC2SZanterMessage(ZanterMessageGroupIds id, ZanterMessageData& message, bool reliable);

  // Where it stands ---------------------------------------------------------------------------------------------------

  /// Raised when the connection has failed. It stops by itself then.
  Event<ZanterNetworkManager&, const ErrorInfo&> ErrorTriggered;

  bool IsStopped() const { return IsIn(m_states.m_stopped); }
  bool IsStopping() const { return IsIn(m_states.m_stopping); }
  bool IsConnecting() const { return IsIn(m_states.m_connecting); }
  bool IsWaitingServerArena() const { return IsIn(m_states.m_waitServerArena); }
  bool IsLoadingArenaScene() const { return IsIn(m_states.m_loadingArena); }
  bool IsInError() const { return IsIn(m_states.m_error); }
  /// The match runs.
  bool IsReady() const { return IsIn(m_states.m_arena) && m_states.m_arena.IsReady(); }
  bool HasReachEndOfMatch() const { return IsIn(m_states.m_endOfMatch); }
  bool IsConnected() const { return m_udpClient && m_udpClient->IsConnected(); }
  /// Empty before `Initialize`.
  std::string CurrentStateName() const;
  /// How this device reaches the network, such as "Local network".
  std::string GetConnectionType() const;
  ConnectivityStatus GetConnectivityStatus() const;
  bool IsEndOfMatchReady() const { return HasReachEndOfMatch(); }
  /// There is only the one to the server; none before it has accepted.
  ConnectionInfo* Connection() const { return m_connection.get(); }
  ConnectionInfo* GetConnectionById(uint32_t) const { return Connection(); }
  /// In milliseconds; the largest number stands for never.
  uint32_t GetDisconnectionTimeout() const;
  /// Servers end a connection with one of our result codes, or with none.
  static ZanterResult::Code GetZanterResultCodeFromDisconnectContext(const NetEvent& disconnected);
  /// Takes the server's build and port from its answer, if there is one.
  void ParseServerBuildVersion(const ConnectionResultToken* token);
  static std::unique_ptr<BaseCryptographySystem> CreateCryptographySystem();
  static void DestroyCryptographySystem(BaseCryptographySystem& system) { system.ShutDown(); }

  /// The session on the server, now or last.
  std::string m_SessionId;
  /// What the server says of itself; empty before the first one.
  std::string m_ServerBuildVersion;
  int32_t m_ExpectedConnectionsCount = 1, m_CurrentConnectionsCount = 0;
  /// How many were there when this client came to its first match.
  int32_t ConnectedClientIndex() const { return m_connectedClientIndex; }
  /// The id of the own pawn; 0 without a connection.
  uint32_t LocalNetworkId() const { return m_udpClient ? m_udpClient->Self() : 0; }

  // Quality of the line -----------------------------------------------------------------------------------------------

  /// In milliseconds, for every round trip that was measured.
  Event<float> OnRecordPing;
  float GetAverageNetworkPing() const { return GetAverageNetworkPingInMillis() / 1000; }
  float GetAverageNetworkPingInMillis() const {
    return m_connection ? m_connection->m_AveragePingInMillis.average() : 0;
  }
  /// In seconds.
  float GetAverageTimeBetweenGameStateMessages() const { return m_timeBetweenGameStateMessages.average() / 1000; }
  NetStatistics Statistics() const { return m_udpClient ? m_udpClient->Statistics() : NetStatistics(); }
  /// From 0 to 1.
  void SetSimulatedPacketLoss(float share);
  float GetSimulatedPacketLoss() const { return m_udpClient ? m_simulatedPacketLoss : 0; }
  uint64_t BandwidthIn() const { return Statistics().m_bytesIn; }
  uint64_t BandwidthOut() const { return Statistics().m_bytesOut; }
  size_t NumPendingMessages() const { return Statistics().m_waiting; }

  // Pings ride in the commands and snapshots of a match, and travel alone before it.
  void PingServer();
  void FillPingPongInfo(PingMessageData& pingFromClient, PingMessageData& pongForServer);
  void PushPingPongInfo(const PingMessageData& pongForClient, const PingMessageData& pingFromServer);
  void PushPingPongInfo(const PingMessageData& pongForClient);

  // For those who take part in the connection's work
  // -------------------------------------------------------------------

  /// Lets others act on the server's messages.
  MessageDispatch& Messages() { return m_messages; }
  /// Each raises events when it is entered and left.
  ConnectionStates::All& States() { return m_states; }
  const ConnectionSurroundings& Surroundings() const { return m_surroundings; }
  /// Knows what both ends have agreed on for this match.
  ZanterPacketReader& Reader() { return m_reader; }
  ZanterPacketWriter& Writer() { return m_writer; }
  const ContentTables& Tables() const { return m_tables; }
  /// What this client tells servers about its program and its content.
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
  /// Tells the server who wants to play.
  ClientAuthenticationMessageData IntroduceWith(Bytes publicKey) const;
  void OnServerAccepted();
  void OnDisconnected(const NetEvent& event);
  void HandleReceivedBinaryMessages(const NetEvent& frame);
  void RecordSnapshot();
  void OnArenaInitializedEvent(Zanter::Arena* arena);
  void ResetPositionCompression();
  /// Whether the game has stood still within so many seconds. What took that long tells nothing about the line.
  bool WasPausedWithin(double seconds) const;

  const ConnectionSurroundings m_surroundings;
  World& m_world;
  HubSubscriptions m_hub;
  UdpNetwork m_udpNetwork;                  // unless the world was provided with another one
  std::unique_ptr<ITransport> m_udpClient;  // of the current match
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
  std::optional<double> m_lastPausedFrame;
  int32_t m_connectedClientIndex = 0;
  float m_simulatedPacketLoss = 0;
};

}  // namespace Zanter
