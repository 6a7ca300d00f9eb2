#pragma once
#include "client/game/online/core/OnlineManager.h"
#include "client/ui/flow/manager/MenuAccess.h"
#include "engine/canvas/text/Label.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/engine/net/HttpTable.h"
#include "tests/scenarios/screens/ScreensFixture.h"

/// A client with the main menu open. Its searches for matches find nothing.
class MenusFixture : public ScreensFixture {
protected:
  MenusFixture() : ScreensFixture({.m_arguments = {"-skiponboarding"}}) {
    m_client.GetWorld().Provide<IHttp>(m_web);
    m_client.m_servers->m_result.reset();
    GetMenuFlow().Initialize();
    Settle();
    m_page = &m_screens.GetScreenByType(ScreenType::MainMenu)->GetNode();
  }
  void TearDown() override { EXPECT_THAT(m_client.GetContent().Problems(), IsEmpty()); }

  void Wait(double seconds) { m_client.RunFrames(int(seconds * 60)); }
  void GoTo(ScreenType type) {
    GetMenuFlow().GoToScreen(type);
    ASSERT_TRUE(Reaches(type));
  }
  /// Waits until a screen is open and accepts input. `m_page` is that screen afterwards.
  bool Reaches(ScreenType type) {
    const auto isReady = [&] { return m_screens.IsScreenOpen(type) && m_screens.IsInteractionEnabled(); };
    if (!m_client.RunUntil(isReady, 3)) return false;
    m_page = &m_screens.GetScreenByType(type)->GetNode();
    Settle();
    return true;
  }
  std::string TextAt(std::string_view path) { return At<Label>(path).Text(); }

  const std::shared_ptr<HttpTable> m_web = std::make_shared<HttpTable>();
};
