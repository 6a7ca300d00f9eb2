#pragma once
#include "engine/type/Json.h"
#include "services/standin/GameServerProgram.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/scenarios/TutorialPlayer.h"
#include "tests/scenarios/onboarding/Player.h"

/// A new player, who starts with the tutorial. Their searches start the game servers that they need: in this process,
/// or as separate programs if the network is Udp.
class Newcomer : public Player {
public:
  explicit Newcomer(Hand hand, const LocalMatch::Setup& setup = {}) : Player(hand, setup) {
    Services().m_texts["SpaceGroups/tamsk-settingsOnboarding"] = R"({ "SkipTutorial": false })";
    auto& launcher = m_match.m_client.m_servers->m_forwardTo;
    if (setup.m_network == LocalMatch::Network::Udp) launcher = std::make_shared<QorServices::GameServerProgram>();
    if (!launcher) launcher = std::make_shared<Launcher>(*this);
  }
  ~Newcomer() { m_match.m_client.m_servers->m_forwardTo = nullptr; }

  Controls GetControls() const {
    return m_hand == Hand::Pad ? Controls::Pad() : m_hand == Hand::Touch ? Controls::Touch() : Controls::KeysAndMouse();
  }
  TutorialPlayer Learner() {
    return {m_match.m_client, GetControls(), [this] { m_match.Frame(); }};
  }
  bool AcceptsTheTerms() {
    using enum ScreenType;
    return Sees(FTUE_TermsAndConditions, 30) && Presses("acceptTerms") && Presses("acceptPrivacy") &&
           Presses("btnContinue") && Presses(FTUE_BetaDisclaimer, "btnContinue");
  }

  double m_fightSeconds = 0;  // duration of the next matches in this process; 0 uses the game's rules

private:
  /// Starts the ordered matches on the LocalMatch's own server.
  struct Launcher : QorServices::IGameServerLauncher {
    explicit Launcher(Newcomer& player) : m_player(player) {}
    QorServices::Async<QorServices::ServerAddress> Launch(const std::string& json) override {
      Server::MatchOrder order;
      EXPECT_EQ(ReadJson(json, order), "");
      order.m_GameDuration = m_player.m_fightSeconds;
      m_player.m_match.Serve(order);
      return QorServices::Async<QorServices::ServerAddress>::Done(*m_player.m_match.m_client.m_servers->m_result);
    }
    Newcomer& m_player;
  };
};
