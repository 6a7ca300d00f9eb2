#include "server/GameServer.h"

#include "base/utils/FormatUtils.h"
#include "engine/content/Content.h"
#include "engine/text/Utf8.h"
#include "server/ServerIdentity.h"
#include "shared/assets/VersionWatermarked.h"
#include "shared/match/data/GameManagerStartupPhaseEnded.h"
#include "shared/netcode/messages/match/CameraOverrideMessageData.h"
#include "shared/netcode/messages/match/GivePlayerControlMessageData.h"
#include "shared/netcode/messages/match/SpawnInfoMessageData.h"
#include "shared/netcode/messages/pawn/ProtoStateMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/MatchStartAllPlayerReadyMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"
#include "shared/streaming/TwitchCommandParser.h"
#include "shared/streaming/TwitchOperationConfigurations.h"

namespace Zanter::Server {
namespace {

using enum ZanterMessageGroupIds;

constexpr int Chunks = 250;
// Longest times to wait, in seconds.
constexpr double MaxWaitForVersion = 15, MaxWaitForPlayers = 30, MaxWaitForLoading = 45, MaxWaitForCommands = 20,
                 MaxWaitForGoodbyes = 5;
constexpr double SilenceOfKilled = 1;  // seconds; other clients send something twice a second
/// Clients average the time between snapshots. They predict wrongly until they have received nearly this many.
constexpr int SnapshotsBeforeControl = 24;

std::string VersionOf(const ContentTables& tables) {
  const Ref<VersionWatermarked> stamp =
      tables.Source() ? tables.Source()->Load<VersionWatermarked>(VersionWatermarked::Template) : nullptr;
  return tables.Version(stamp ? VersionWatermarked::NetworkVersion(stamp->BranchName(), stamp->BuildVersion()) : "");
}

}  // namespace

/// The messages that each player gets, in this order. Each is sent as soon as it is due.
struct GameServer::Message {
  bool (*m_isDue)(const GameServer&, const Player&);
  void (GameServer::*m_send)(Player&);
};
const GameServer::Message GameServer::s_messages[] = {
    {[](auto&, auto&) { return true; }, &GameServer::Challenge},
    {[](auto&, auto& player) { return player.m_hasAuthenticated; }, &GameServer::Accept},
    {[](auto&, auto& player) { return player.m_version.has_value(); }, &GameServer::SendVersion},
    {[](auto& server, auto& player) { return player.m_version && server.IsComplete(); }, &GameServer::SendArena},
    {[](auto&, auto& player) { return player.m_hasLoaded; }, &GameServer::SendOptions},
    {[](auto& server, auto&) { return server.HaveAllLoaded(); }, &GameServer::StartClock},
    {[](auto&, auto& player) { return player.m_snapshots >= SnapshotsBeforeControl; }, &GameServer::GiveControl},
    {[](auto& server, auto&) { return server.m_mode->IsOver(server.m_clock.Now()); }, &GameServer::SendEnd},
};

GameServer::GameServer(ITransport& transport, const Clock& clock, const ContentTables& tables, MatchOrder order,
                       const ServerIdentity* identity)
    : m_transport(transport),
      m_clock(clock),
      m_tables(tables),
      m_order(std::move(order)),
      m_match(tables, m_order),
      m_identity(identity),
      m_sending(clock, m_order.m_Seed, Bind<&GameServer::SendFrame>(this)),
      m_receiving(clock, m_order.m_Seed + 1,
                  Bind(this, [this](const NetEvent& frame, Delivery) { HandleFrame(frame); })),
      m_writer(Chunks, {m_match.Arena().Positions(), tables.Sizes(), m_order.m_DebugData}),
      m_reader(Chunks, m_writer.m_Context),
      m_mode(Mode::Make({tables, m_order, m_match, *this})),
      m_start(clock.Now()) {
  m_transport.Events().Add(Bind<&GameServer::HandleEvent>(this));
  m_match.m_killed.Add(Bind<&GameServer::OnKill>(this));
  m_match.m_respawned.Add(Bind<&GameServer::OnRespawn>(this));
}

std::string GameServer::Validate(const ContentTables& tables, const MatchOrder& order) {
  const ArenaPlan arena(tables, order.m_Arena, order.m_Mode);
  if (!arena.Scene()) return Format("There is no arena {0}", order.m_Arena);
  if (!arena.OffersMode()) return Format("{0} can't be played in {1}", order.m_Mode, order.m_Arena);
  if (order.m_Players.size() > Lineup::MaxPawns) return Format("A match has {0} players at most", Lineup::MaxPawns);
  constexpr int MaxSpectators = ProtoStateMessageData::NetworkIdCompressor.Max() - Lineup::MaxPawns;
  if (order.m_Spectators > MaxSpectators) return Format("A match has {0} spectators at most", MaxSpectators);
  return {};
}

std::string GameServer::DryRun(const ContentTables& tables, const MatchOrder& order) {
  if (std::string wrong = Validate(tables, order); !wrong.empty()) return wrong;
  try {
    Match match(tables, order);
    match.SetUp({});
    match.Begin();
    match.Tick(FirstTick, GameModeState::InFight);
  } catch (const std::exception& error) {
    const auto& problems = tables.Source()->Problems();
    return Format("{0} can't be played in {1}: {2}", order.m_Mode, order.m_Arena,
                  problems.empty() ? error.what() : problems.back());
  }
  return {};
}

GameServer::~GameServer() { m_transport.Events().RemoveAllOf(this); }

// Steps

void GameServer::Step() {
  try {
    m_hasFailed ? m_transport.Deliver() : Advance();
  } catch (...) {
    LogCurrentException();
    Fail();
  }
}

/// Clients that connect from now on wait for the next match.
void GameServer::Fail() {
  m_hasFailed = true;
  m_ended = m_clock.Now();
  DisconnectAll(ZanterResult::Code::NetworkFlow_ServerShutdown);
}

void GameServer::Advance() {
  if (m_faults.IsStalled()) return;
  m_transport.Deliver();
  m_receiving.Deliver();
  m_sending.Deliver();

  constexpr double rounding = 1e-6;
  const int32_t due = FirstTick + int32_t((m_clock.Now() - m_start + rounding) * TicksPerSecond);
  const int32_t lastTick = m_tick;
  while (m_tick < due) Tick();

  for (auto& [id, player] : m_players) SendDueMessages(player);
  DisconnectSilentClients();
  if (m_ended && m_clock.Now() - *m_ended >= MaxWaitForGoodbyes) DisconnectAll(ZanterResult::Code::Success);
  if (m_tick != lastTick) SendDroneStates();
  if (m_tick / TicksPerSnapshot != lastTick / TicksPerSnapshot) SendSnapshots();
}

/// More often than snapshots, because clients don't interpolate drones between two states.
void GameServer::SendDroneStates() {
  for (DroneStateMessageData& state : m_match.SpectatorDrones().States()) {
    for (auto& [id, player] : m_players) {
      if (player.m_isWatching) player.Send(S2C_GAME_DRONE_STATE, state, Delivery::Unreliable);
    }
  }
}

void GameServer::SendSnapshots() {
  if (!m_begun) return;
  GameModeToken& token = m_mode->Token(m_clock.Now());
  const SnapshotWriter::Fault fault = m_faults.TakeSnapshotFault();
  for (auto& [id, player] : m_players) {
    if (!player.m_isWatching) continue;
    m_snapshots.Write(m_tick, token, m_writer, player, m_clock.Date(), fault);
    player.Send(S2C_GAME_STATE_UPDATED, m_writer, Delivery::Unreliable);
    ++player.m_snapshots;
  }
}

void GameServer::DisconnectAll(ZanterResult::Code code) {
  for (const auto& [id, player] : m_players) m_transport.Disconnect(id, uint32_t(code));
}

/// Frees the seats of connections whose client has never sent its version, for example because its process was killed.
void GameServer::DisconnectSilentClients() {
  for (const auto& [id, player] : m_players) {
    if (!player.m_version && m_clock.Now() - player.m_joined >= MaxWaitForVersion) m_transport.Reject(id);
  }
}

void GameServer::Shutdown() {
  constexpr auto code = ZanterResult::Code::NetworkFlow_ServerShutdown;
  DisconnectAll(code);
  for (const PeerId id : m_waiting) m_transport.Disconnect(id, uint32_t(code));
}

bool GameServer::RelayChat(std::string_view line) {
  constexpr size_t MaxLineLength = 500;  // bytes; the limit in a chat
  std::optional<TwitchCommand> command = TwitchCommandParser::Parse(FirstBytes(line, MaxLineLength));
  const auto known = m_tables.Source()->Load<TwitchOperationConfigurations>(TwitchOperationConfigurations::File);
  Random random{uint64_t(m_tick)};
  if (!command || !known || !IsUtf8(line)) return false;
  if (!known->TryGetRandomConfigurationVariationIndex(command->m_Command, random, command->m_Variation)) return false;
  Broadcast(S2C_TWITCH_COMMAND, *command);
  return true;
}

void GameServer::Broadcast(ZanterMessageGroupIds group, ZanterMessageData& message) {
  for (auto& [id, player] : m_players) {
    if (player.m_isWatching) player.Send(group, message, Delivery::Reliable);
  }
}

int32_t GameServer::AcknowledgedTick() const {
  int32_t tick = m_tick;
  for (const auto& [id, player] : m_players) {
    const bool counts = player.m_isWatching && !IsSpectator(player);
    if (counts) tick = std::min(tick, player.m_commands.AcknowledgedServerTick());
  }
  return tick;
}

void GameServer::Announce(NotificationQueue::Notification notification) {
  notification->m_NotificationId = m_nextNotification++;
  for (auto& [id, player] : m_players) {
    if (player.m_isWatching) player.m_notifications.Add(notification);
  }
}

void GameServer::Notify(Player& player, NotificationQueue::Notification notification) {
  notification->m_NotificationId = m_nextNotification++;
  player.m_notifications.Add(notification);
}

void GameServer::Tick() {
  ++m_tick;
  if (!m_begun) return;
  for (auto& [id, player] : m_players) m_match.Command(id, player.m_commands.Next(m_tick));
  m_match.Tick(m_tick, m_mode->Phase(), m_faults.IsRooted());

  if (!m_mode->HasBegun() && HaveAllControl()) m_mode->Begin(m_clock.Now());
  if (m_mode->HasBegun()) m_mode->Tick(m_tick, m_clock.Now());
}

void GameServer::OnKill(const KillNotification& kill) { Announce(std::make_shared<KillNotification>(kill)); }

void GameServer::TurnView(uint32_t pawn, Quat rotation) {
  const auto player = m_players.find(pawn);
  if (player == m_players.end() || !player->second.m_isWatching) return;
  CameraOverrideMessageData message;
  message.m_Rotation = rotation;
  message.m_ProtoNetworkID = pawn;
  player->second.Send(S2C_CAMERA_OVERRIDE, message, Delivery::Reliable);
}

void GameServer::SendDueMessages(Player& player) {
  for (; player.m_nextMessage < std::size(s_messages); ++player.m_nextMessage) {
    const Message& next = s_messages[player.m_nextMessage];
    if (!next.m_isDue(*this, player)) break;
    (this->*next.m_send)(player);
  }
  for (PingMessageData& ping : player.m_pings) player.Send(ALL_PONG, ping, Delivery::Unreliable);
  player.m_pings.clear();
}

// Messages

void GameServer::Challenge(Player& player) {
  if (m_faults.m_reject) return m_transport.Reject(player.Id());
  if (!m_faults.m_foreignKey) return player.Challenge(m_identity);
  const ServerIdentity stranger = ServerIdentity::Make();
  player.Challenge(&stranger);
}

void GameServer::Accept(Player& player) {
  constexpr auto full = ZanterResult::Code::NetworkFlow_ConnectionRefused_MaxPlayersReached;
  if (m_faults.m_full || !m_match.Pawns().HasRoomFor(player.Id()))
    return m_transport.Reject(player.Id(), uint32_t(full));
  m_profiles[player.Id()] = player.m_authentication.m_qorserviceProfileID;
  m_lost.erase(player.Id());
  m_transport.Accept(player.Id());
  player.m_flipsBits = m_faults.m_flipBit;
  ServerConnectionsUpdatedMessageData message;
  message.m_currentConnectionsCount =
      int32_t(std::ranges::count_if(m_players, [&](const auto& entry) { return !IsSpectator(entry.second); }));
  message.m_expectedConnectionsCount = int32_t(m_order.m_Players.size());
  message.m_serverPort = m_transport.Local().m_port;
  message.m_buildVersion = Format("local {0:X8}", m_tables.Hash());
  message.m_sessionId = m_order.m_SessionId;
  player.Send(S2C_CONNECTIONS_UPDATED, message, Delivery::Reliable);
}

void GameServer::SendVersion(Player& player) {
  VersionMessageData message;
  message.m_Version = VersionOf(m_tables);
  player.Send(ALL_VERSION_INFO, message, Delivery::Reliable);
  if (!m_tables.AreOf(*player.m_version)) return RefuseContent(player);
  if (!m_firstVersion) m_firstVersion = m_clock.Now();
}

/// A client with different content would number assets differently, and misread every snapshot. One that was built from
/// other code may expect another format.
void GameServer::RefuseContent(Player& player) {
  Logs::LogWarning(Logs::Cat::NETWORK,
                   "Client {0} is refused, as its content or code differs: it is [{1}], this server [{2}]", player.Id(),
                   FormatUtils::OnOneLine(*player.m_version), VersionOf(m_tables));
  player.m_version.reset();
  m_transport.Disconnect(player.Id(), uint32_t(ZanterResult::Code::NetworkFlow_ConnectionRefused_OtherContent));
}

void GameServer::BeginMatch() {
  Lineup::Authentications players;
  for (const auto& [id, present] : m_players) {
    if (IsAwaited(present)) players[id] = &present.m_authentication;
  }
  m_match.SetUp(players);
  m_match.Begin(m_faults.m_badDescriptor || m_faults.m_badTeam ? 1 : 0);
  m_mode->SetUp();
  m_tables.LogForMatch("Server", m_match.Arena().Positions(), m_match.NetworkIds());
  m_begun = m_clock.Now();
}

void GameServer::SendArena(Player& player) {
  if (!m_begun) {
    BeginMatch();
  } else if (!IsSpectator(player)) {
    m_match.Join(player.Id(), player.m_authentication);
  }
  ArenaStartConfigMessageData message;
  message.m_config = {.m_arenaSceneName = m_order.m_Arena,
                      .m_gameMode = m_order.m_Mode,
                      .m_gametype = GameType::QuickMatch,
                      .m_allowDropIn = true,
                      .m_skipEntranceCutscene = true,
                      .m_UseNetworkDebugData = m_order.m_DebugData,
                      .m_playerSpawnInfos = m_match.Pawns().Pawns()};
  auto& pawns = message.m_config.m_playerSpawnInfos;
  if (m_faults.m_unknownArena) message.m_config.m_arenaSceneName = "Map_Nowhere";
  if (m_faults.m_noSpawns) pawns.clear();
  if (m_faults.m_badDescriptor || m_faults.m_badTeam) {
    pawns.back() = std::make_shared<SpawnInfoMessageData>(*pawns.back());
    if (m_faults.m_badDescriptor) pawns.back()->m_pawnDescriptorID = m_tables.Sizes().m_PawnDescriptors;
    if (m_faults.m_badTeam) pawns.back()->m_team = 200;
  }
  std::ranges::move(m_match.SpectatorDrones().Records(), std::back_inserter(pawns));
  player.Send(S2C_ARENA_LOADED, message, Delivery::Reliable);
}

void GameServer::SendOptions(Player& player) {
  GameModeMatchInfoMessageData message = m_mode->Options();
  player.Send(S2C_GAMEMODE_CURRENT_PARAMETERS, message, Delivery::Reliable);
  player.m_isWatching = true;
  Notify(player, std::make_shared<GameManagerStartupPhaseEnded>());             // ends the loading screen
  if (const auto effects = m_mode->LateJoinEffects()) Notify(player, effects);  // for clients that join late
}

void GameServer::StartClock(Player& player) {
  MatchStartAllPlayerReadyMessageData message;
  player.Send(S2C_MATCH_START_ALL_PLAYER_READY, message, Delivery::Reliable);
  if (!m_clockStarted) m_clockStarted = m_clock.Now();
}

void GameServer::GiveControl(Player& player) {
  GivePlayerControlMessageData message;
  message.m_networkID = player.Id();
  message.m_EnableLocalPrediction = true;  // otherwise the client would store no commands
  player.Send(S2C_GIVE_PLAYER_CONTROL, message, Delivery::Reliable);
  // The client's view still has the direction that the skater had when loading began.
  if (const Skater* skater = m_match.TakeOver(player.Id())) TurnView(player.Id(), skater->Record().m_rotation);
  if (!m_controlGiven) m_controlGiven = m_clock.Now();
}

void GameServer::SendEnd(Player& player) {
  const std::unique_ptr<MatchEndMessageData> message = m_mode->EndMessage(m_clock.Now());
  player.Send(S2C_MATCH_ENDED, *message, Delivery::Reliable);
  if (m_ended) return;
  m_ended = m_clock.Now();
  Logs::LogAlways(Logs::Cat::GAMEPLAY, "Server: The match ended after {0:F0} s with {1}", message->m_ElapsedTime,
                  m_match.Scores().ScoresAsText());
}

// Players

void GameServer::HandleEvent(const NetEvent& event) {
  if (event.m_kind == NetEvent::Joined) return AddClient(event.m_peer);
  const auto found = m_players.find(event.m_peer);
  if (event.m_kind == NetEvent::Disconnected) {
    const bool isLost = event.m_reason == DisconnectReason::TimedOut && m_begun && found != m_players.end();
    if (isLost && found->second.m_hasAuthenticated) m_lost.insert(event.m_peer);
    return RemoveClient(event.m_peer);
  }
  if (found == m_players.end()) return;
  if (event.m_kind == NetEvent::Responded) return Authenticate(found->second, event.m_bytes);
  if (event.m_kind != NetEvent::Frame) return;
  static constexpr ZanterMessageGroupIds loose[] = {C2S_CONTROLLER_INPUTS, ALL_PING, ALL_PONG};
  const bool isUnreliable = std::ranges::count(loose, ZanterMessageGroupIds(event.m_group));
  m_receiving.Send(event, isUnreliable ? Delivery::Unreliable : Delivery::Reliable);
}

void GameServer::HandleFrame(const NetEvent& frame) {
  const auto found = m_players.find(frame.m_peer);
  if (found != m_players.end()) found->second.ReadFrame(frame, m_tick);
}

void GameServer::SendFrame(const NetEvent& frame, Delivery delivery) {
  m_transport.Send(frame.m_peer, frame.m_group, frame.m_bytes, delivery);
}

/// A client's id decides whether it plays or watches, see Lineup. Clients that wait for the next match get ascending
/// ids. From these, the next match knows the order of their arrival, in which it assigns its own ids.
void GameServer::AddClient(PeerId client) {
  const bool waits = m_ended || m_mode->Phase() == GameModeState::GameOver;
  PeerId id = waits && !m_waiting.empty() ? *m_waiting.rbegin() + 1 : 1;
  while (m_players.contains(id)) ++id;
  if (id > LastPeer) id = client;  // hundreds have come and gone
  if (id != client) m_transport.Replace(id, client);
  if (waits) return void(m_waiting.insert(id));
  m_players.try_emplace(id, Player::Connection{m_transport, m_sending, m_writer, m_reader}, id, m_clock.Now());
}

void GameServer::RemoveClient(PeerId client) {
  m_waiting.erase(client);
  const auto player = m_players.extract(client);
  m_match.SpectatorDrones().Release(client);
  if (player && m_begun && IsAwaited(player.mapped())) m_match.Leave(client);  // others never had a seat
  if (m_players.empty()) m_firstVersion.reset();
}

/// The id decides which skater or drone the client gets, see Lineup.
void GameServer::Authenticate(Player& player, Bytes response) {
  if (!player.ReadAuthentication(response)) return m_transport.Reject(player.Id());
  const std::string& profile = player.m_authentication.m_qorserviceProfileID;
  if (profile.empty()) return;
  const PeerId id = ChooseId(player.Id(), profile);
  if (id == player.Id()) return;
  RemoveClient(id);
  m_transport.Replace(id, player.Id());
  auto moved = m_players.extract(player.Id());
  moved.key() = id;
  moved.mapped().SetId(id);
  m_players.insert(std::move(moved));
}

/// Returns the id that the person had before, unless somebody else has it now. If their last client was killed, its
/// connection may still be open, but silent. Newcomers only get the id of a lost client if there is no other.
PeerId GameServer::ChooseId(PeerId current, const std::string& profile) const {
  const auto isTaken = [&](PeerId id) { return id != current && (m_players.contains(id) || m_waiting.contains(id)); };
  for (const auto& [id, last] : m_profiles) {
    const bool isKilled = m_players.contains(id) && m_transport.Statistics(id).m_silence >= SilenceOfKilled;
    if (last == profile && (isKilled || !isTaken(id))) return id;
  }
  PeerId free = current;
  while (isTaken(free) || m_lost.contains(free)) ++free;
  return m_match.Pawns().HasRoomFor(free) ? free : current;
}

bool GameServer::IsComplete() const {
  const auto hasArrived = [this](const auto& entry) { return IsAwaited(entry.second); };
  return m_begun || size_t(std::ranges::count_if(m_players, hasArrived)) >= m_order.m_Players.size() ||
         m_clock.Now() - *m_firstVersion >= MaxWaitForPlayers;
}

bool GameServer::HaveAllLoaded() const {
  const auto isAwaited = [this](auto& entry) { return IsAwaited(entry.second) && !entry.second.m_hasLoaded; };
  if (m_faults.m_holdStart) return false;
  return m_clockStarted || m_clock.Now() - *m_begun >= MaxWaitForLoading || std::ranges::none_of(m_players, isAwaited);
}

/// A player's first command shows that the client has received its pawn, and so will see the entrance.
bool GameServer::HaveAllControl() const {
  const auto isAwaited = [this](auto& entry) {
    return IsAwaited(entry.second) && entry.second.m_commands.NewestTick() < 0;
  };
  return m_controlGiven &&
         (m_clock.Now() - *m_controlGiven >= MaxWaitForCommands || std::ranges::none_of(m_players, isAwaited));
}

}  // namespace Zanter::Server
