#pragma once
#include "base/settings/ConfigurationSource.h"
#include "client/game/match/root/GameManager.h"
#include "client/game/netcode/connection/ZanterNetworkManager.h"
#include "engine/canvas/core/Canvas.h"
#include "engine/canvas/core/RectTransform.h"
#include "engine/canvas/widgets/OnScreenInput.h"
#include "engine/net/MemoryNetwork.h"
#include "engine/net/UdpNetwork.h"
#include "server/GameServer.h"
#include "server/ServerIdentity.h"
#include "shared/pawn/core/PawnProto.h"
#include "tests/scenarios/Client.h"

/// The client and a game server in one process. They are connected by a network in memory or by UDP on this computer.
class LocalMatch {
public:
  enum class Network { Memory, Udp };
  struct Setup {
    Network m_network = Network::Memory;
    bool m_isEncrypted = false;
    double m_frameTime = 1.0 / 60;    // seconds per frame; 0 uses real time
    std::filesystem::path m_content;  // if empty, the game's own content
    std::vector<std::string> m_arguments;
    bool m_mixes = false;          // whether sounds are mixed, for Sounds::Mix
    bool m_draws = false;          // whether frames are drawn when Renderer::Capture asks for one
    std::filesystem::path m_data;  // if empty, a new folder that is deleted at the end
  };
  LocalMatch() : LocalMatch(Setup{}) {}
  explicit LocalMatch(const Setup& setup) : m_client(TestSetup(setup)), m_isRealTime(setup.m_frameTime == 0) {
    if (setup.m_isEncrypted) Encrypt();
    if (setup.m_network == Network::Memory) m_client.GetWorld().Provide<Engine::INetwork>(m_memory);
    Engine::INetwork& network = setup.m_network == Network::Memory ? static_cast<Engine::INetwork&>(m_memory) : m_udp;
    m_transport = network.NewTransport();
    m_transport->Host({Engine::Address::Loopback, 0});
    Manager().m_serverPort = m_transport->Local().m_port;
    m_client.m_servers->m_result = QorServices::FakeServerLauncher::Result{
        QorServices::ServerAddress{"127.0.0.1", m_transport->Local().m_port}};  // the server that matchmaking finds
    Manager().ErrorTriggered.Add(Engine::Bind<&LocalMatch::OnError>(this));
    Serve();
  }
  ~LocalMatch() {
    if (Zanter::Main::Instance) Manager().ErrorTriggered.RemoveAllOf(this);
  }

  Zanter::ZanterNetworkManager& Manager() { return Zanter::Main::Instance->NetworkManager(); }

  static Zanter::Server::MatchOrder Order() {
    return {.m_Arena = "Map_Yard",
            .m_Players = {{}},
            .m_SimulationLevel = Zanter::Server::SimulationLevel::Protocol,
            .m_Pace = Zanter::Server::Pace::Test};
  }
  /// Starts the server's next match.
  void Serve(const Zanter::Server::MatchOrder& order = Order()) {
    m_server = nullptr;
    m_server = std::make_unique<Zanter::Server::GameServer>(*m_transport, m_client.GetClock(), Manager().Tables(),
                                                            order, m_identity ? &*m_identity : nullptr);
  }
  void Frame() {
    if (m_isRealTime) m_client.GetClock().Sleep(1.0 / 60);
    m_client.Frame();
    m_server->Step();
  }
  /// Returns false if the condition isn't true within this many seconds.
  template <class F> bool RunUntil(F condition, double seconds = 60) {
    for (const double end = m_client.GetClock().Now() + seconds; !condition();) {
      if (m_client.GetClock().Now() >= end) return false;
      Frame();
    }
    return true;
  }
  void Run(double seconds) {
    RunUntil([] { return false; }, seconds);
  }
  /// Returns the player's skater, or null if there is none yet.
  static Zanter::PawnProto* LocalPawn() {
    const Engine::Ref<Zanter::GameManager> root = Zanter::Main::Instance->GameManager();
    return root ? root->LocalPawnProto() : nullptr;
  }
  /// Connects to the server and runs until the player may play.
  bool Join() {
    Manager().Start();
    return RunUntil([this] { return Manager().IsReady() && LocalPawn(); });
  }
  /// Lets a finger rotate the view anywhere on the screen, for tests without a HUD.
  void AddLookPad() {
    Engine::Node& screen = *m_client.GetWorld().Create("Look");
    screen.Add<Engine::Canvas>();
    Engine::Node& area = *screen.AddChild("Pad");
    area.SetActive(false);
    area.Add<Engine::RectTransform>()->Fill();
    Engine::OnScreenInput& pad = *area.Add<Engine::OnScreenInput>();
    pad.m_kind = Engine::OnScreenControl::Kind::Pad;
    pad.m_x = Engine::Element::Control2;
    pad.m_y = Engine::Element::Control3;
    area.SetActive(true);
  }
  /// Connects to the server and runs until the match has ended.
  bool PlayMatch() {
    Manager().Start();
    if (!RunUntil([this] { return Manager().HasReachEndOfMatch(); })) return false;
    Manager().Stop();
    return RunUntil([this] { return Manager().IsStopped() && m_server->IsOver(); });
  }

  Client m_client;
  Engine::MemoryNetwork m_memory{m_client.GetClock()};
  Engine::UdpNetwork m_udp{m_client.GetClock()};
  std::unique_ptr<Engine::ITransport> m_transport;
  std::optional<Zanter::Server::ServerIdentity> m_identity;
  std::unique_ptr<Zanter::Server::GameServer> m_server;
  std::vector<Zanter::ZanterResult::Code> m_errors;  // errors that were reported to the client flow

private:
  static Engine::TestApp::Setup TestSetup(const Setup& setup) {
    return {.m_step = setup.m_frameTime,
            .m_content = setup.m_content,
            .m_arguments = setup.m_arguments,
            .m_draws = setup.m_draws,
            .m_mixes = setup.m_mixes,
            .m_data = setup.m_data};
  }
  /// Configures the client like a local configuration file that contains the server's key.
  void Encrypt() {
    m_identity = Zanter::Server::ServerIdentity::Make();
    EXPECT_TRUE(m_identity->WriteTrustFile(m_client.GetFiles()));
    EXPECT_TRUE(m_configuration.LoadLocalFile(m_client.GetFiles()));
    m_configuration.SetRunning(true);
  }
  void OnError(Zanter::ZanterNetworkManager&, const Zanter::ErrorInfo& error) {
    m_errors.push_back(error.Error().ResultCode());
  }

  const bool m_isRealTime;
  Zanter::ConfigurationSource m_configuration;
};
