#pragma once
#include "engine/net/ITransport.h"
#include "engine/text/Format.h"
#include "shared/netcode/messages/match/GameStateMessageData.h"
#include "shared/netcode/messages/pawn/ControlInputMessageData.h"
#include "shared/netcode/messages/session/ArenaStartConfigMessageData.h"
#include "shared/netcode/messages/session/ClientAuthenticationMessageData.h"
#include "shared/netcode/messages/session/MatchLoadedClientReadyMessageData.h"
#include "shared/netcode/messages/session/ServerConnectionsUpdatedMessageData.h"
#include "shared/netcode/messages/session/VersionMessageData.h"

#include <gtest/gtest.h>

/// A client that sends what a test tells it to, and records the messages that it receives.
struct TestClient {
  explicit TestClient(Engine::INetwork& network, uint16_t port = 7777) : m_transport(network.NewTransport()) {
    m_transport->Events().Add(Engine::Bind<&TestClient::HandleEvent>(this));
    m_transport->Connect({Engine::Address::Loopback, port});
  }

  void HandleEvent(const Engine::NetEvent& event) {
    if (event.m_kind == Engine::NetEvent::Challenged && m_authenticates) {
      m_authentication.Write(m_frame, m_writer);
      m_transport->Respond(m_frame);
    }
    if (event.m_kind == Engine::NetEvent::Disconnected) m_heard.push_back(Engine::Format("left {0}", event.m_code));
    if (event.m_kind != Engine::NetEvent::Frame) return;
    const auto id = Zanter::ZanterMessageGroupIds(event.m_group);
    if (id == Zanter::ZanterMessageGroupIds::S2C_GAME_STATE_UPDATED) {
      ++m_snapshots;
      m_snapshotSizes.push_back(event.m_bytes.size());
      m_reader.Unpack(event.m_bytes);
      m_tick = Zanter::GameStateMessageData::ReadServerTick(m_reader);
      for (Zanter::PingMessageData ping; Zanter::PingMessageData * each : {&ping, &ping})
        each->SerializeInternal(m_reader);
      m_localState.SerializeInternal(m_reader);
      return;
    }
    m_heard.push_back(std::string(Engine::NameOf(id)));
    if (id == Zanter::ZanterMessageGroupIds::S2C_CONNECTIONS_UPDATED && m_version.empty()) {
      Zanter::ServerConnectionsUpdatedMessageData server;
      EXPECT_TRUE(server.Read(event.m_bytes, m_reader));
      m_version = server.m_buildVersion;  // ends with a hash of the server's content
    }
    if (id == Zanter::ZanterMessageGroupIds::S2C_GIVE_PLAYER_CONTROL && m_takesControl) SendCommand(m_tick);
    const bool isRead = id != Zanter::ZanterMessageGroupIds::S2C_ARENA_LOADED || m_arena.Read(event.m_bytes, m_reader);
    EXPECT_TRUE(isRead);
  }
  void Send(Zanter::ZanterMessageGroupIds id, Zanter::ZanterMessageData& message) {
    message.Write(m_frame, m_writer);
    m_transport->Send(Engine::ServerPeer, uint16_t(id), m_frame, Engine::Delivery::Reliable);
  }
  void SendVersion() {
    Zanter::VersionMessageData version;
    version.m_Version = m_version;
    Send(Zanter::ZanterMessageGroupIds::ALL_VERSION_INFO, version);
  }
  void SendLoaded() {
    Zanter::MatchLoadedClientReadyMessageData loaded;
    Send(Zanter::ZanterMessageGroupIds::C2S_MATCH_LOADED_CLIENT_READY, loaded);
  }

  void SendCommand(int32_t tick) {
    Zanter::ControlInputMessageData message;
    message.m_ControlInputs.back().m_ClientTick = tick;
    Send(Zanter::ZanterMessageGroupIds::C2S_CONTROLLER_INPUTS, message);
  }

  bool HasHeard(std::string_view message) const { return std::ranges::count(m_heard, message) > 0; }
  std::vector<std::string> TakeHeard() { return std::exchange(m_heard, {}); }

  std::unique_ptr<Engine::ITransport> m_transport;
  Zanter::ZanterPacketWriter m_writer{250};
  Zanter::ZanterPacketReader m_reader{250};
  Engine::Buffer m_frame;
  std::vector<std::string> m_heard;
  std::string m_version;        // version that the client reports; if empty, it reports the server's version
  bool m_authenticates = true;  // whether it replies to the server's challenge
  Zanter::ClientAuthenticationMessageData m_authentication;
  bool m_takesControl = true;  // whether it sends a command when it gets its pawn
  int m_snapshots = 0;
  std::vector<size_t> m_snapshotSizes;  // in bytes
  int32_t m_tick = 0;                   // tick of the last snapshot
  Zanter::ProtoStateLocalMessageData m_localState;
  Zanter::ArenaStartConfigMessageData m_arena;
};
