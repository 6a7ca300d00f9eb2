#pragma once
#include "client/game/online/core/OnlineManager.h"
#include "client/game/startup/boot/VersionStampData.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/app/TestApp.h"
#include "tests/client/game/online/ScriptedServices.h"

#include <gtest/gtest.h>

/// A client that consists of its online modules. Derived fixtures provide the services.
class OnlineClientTest : public testing::Test {
protected:
  /// If `step` is 0, the test uses the real clock.
  explicit OnlineClientTest(double step = 1.0 / 60) : m_app({.m_step = step}) {
    m_app.GetWorld().At(Engine::FramePhase::Messages).Add(Engine::Bind<&Zanter::OnlineManager::Update>(&m_manager));
  }

  /// Runs until no module is starting or stopping any more. Returns the simulated seconds that this took.
  double Settle() {
    const double begin = m_app.GetClock().Now();
    EXPECT_TRUE(m_app.RunUntil([this] { return m_manager.IsStable(); }, 120));
    return m_app.GetClock().Now() - begin;
  }
  void RunAuthenticatedAs(QorServices::Credentials credentials) {
    m_manager.m_client.m_credentials = [credentials] { return credentials; };
    m_manager.RunAuthenticated();
  }
  void LoadMainScene() { m_app.GetWorld().AddScene("Main", std::make_unique<Engine::Node>("Main")); }

  Engine::TestApp m_app;
  Zanter::LaunchCommandLineParams m_options;
  Zanter::VersionStampData m_stamp{m_options};
  Zanter::OnlineManager m_manager{
      {m_app.GetWorld(), m_options, m_stamp, Engine::Bind<&OnlineClientTest::LoadMainScene>(this)}};
};

/// A client whose online services do what the test tells them to.
class OnlineTest : public OnlineClientTest {
protected:
  OnlineTest() { m_app.GetWorld().Provide<QorServices::ISdk>(m_services); }
  ~OnlineTest() override { m_manager.StopImmediately(); }

  ScriptedServices m_services;
};
