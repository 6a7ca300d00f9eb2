#pragma once
#include "base/logging/Logs.h"
#include "client/game/startup/boot/Boot.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/startup/scenes/Loader.h"
#include "client/root/ClientTypes.h"
#include "client/ui/flow/manager/UIManager.h"
#include "engine/app/TestApp.h"
#include "engine/render/Renderer.h"
#include "engine/type/Types.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"

#include <gtest/gtest.h>

/// The whole client, from its boot scene to the start screen, where it begins to sign in. Its clock only advances with
/// the frames.
class Client : public Engine::TestApp {
public:
  explicit Client(const Setup& setup = {}) : TestApp(setup) {
    Zanter::AddClientTypes(Engine::g_types);
    Engine::Renderer::Of(GetWorld()).m_drawsOnDemand = true;
    GetWorld().Provide<QorServices::ISdk>(m_services);
    Load("Boot");
    // Suppresses screens that open by themselves. Tests that need them can set this back.
    if (RunUntil([] { return Zanter::Main::Instance && Zanter::Main::Instance->IsInitialized(); }, 10)) {
      Zanter::Main::Instance->UIManager().m_isUnattended = true;
    }
    const auto isUncovered = [] { return Zanter::Main::Instance && !Zanter::Boot::Instance->LoadingCover(); };
    if (!RunUntil(isUncovered, 10)) throw std::runtime_error("the client doesn't reach its start screen");
  }

  /// Resets the log settings, because all tests of the process share them.
  ~Client() {
    using Zanter::Logs;
    for (int i = 0; i <= int(Logs::Cat::CAMERA); ++i) {
      Logs::SetLogCatActive(Logs::Cat(i), true);
      Logs::SetLogLevel(Logs::Cat(i), Logs::GetDefaultLevel(Logs::Cat(i)));
    }
  }

  /// Provides the server that matchmaking finds.
  const std::shared_ptr<QorServices::FakeServerLauncher> m_servers =
      std::make_shared<QorServices::FakeServerLauncher>();
  const std::shared_ptr<QorServices::StandIn> m_services =
      std::make_shared<QorServices::StandIn>(GetClock(), GetFiles(), m_servers);
};
