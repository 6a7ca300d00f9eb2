#include "client/online/OnlineManager.h"

#include "client/startup/boot/VersionStampData.h"
#include "client/startup/config/LaunchCommandLineParams.h"
#include "client/startup/config/Settings.h"
#include "engine/app/TestApp.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

class OnlineManagerTest : public testing::Test {
protected:
  OnlineManagerTest() { m_app.GetWorld().At(Moment::Messages).Add(Bind<&OnlineManager::Update>(&m_manager)); }

  void LoadMainScene() {
    ++m_sceneRequests;
    m_app.GetWorld().AddScene("Main", std::make_unique<Node>("Main"));
  }

  TestApp m_app;
  LaunchCommandLineParams m_options;
  VersionStampData m_stamp{m_options};
  int m_sceneRequests = 0;
  OnlineManager m_manager{{m_app.GetWorld(), m_options, m_stamp, Bind<&OnlineManagerTest::LoadMainScene>(this)}};
};

TEST_F(OnlineManagerTest, WithoutASignInTheClientGetsItsMainSceneAndSettings) {
  m_app.GetFiles().WriteWhole("local/configuration_client.json", R"({"PingRetry": 7})");
  m_options.m_LocalConfiguration = true;
  m_manager.RunDeauthenticated();
  EXPECT_TRUE(m_manager.IsStopped(false));
  EXPECT_FALSE(m_manager.IsStopped(true));
  ASSERT_TRUE(m_app.RunUntil([&] { return m_manager.IsRunning(true); }, 1));
  EXPECT_EQ(m_sceneRequests, 1);
  EXPECT_EQ(Settings::Online::PingRetry.Value(), 7);
  EXPECT_FALSE(m_manager.QorservicesModule());
  EXPECT_EQ(m_manager.GetAuthenticationResult(true), ZanterResult::Code::Module_Generic_NotAuthenticated);

  m_manager.StopSlowly();
  ASSERT_TRUE(m_app.RunUntil([&] { return m_manager.IsStopped(true); }, 1));
  EXPECT_EQ(Settings::Online::PingRetry.Value(), 3);
}

}  // namespace
