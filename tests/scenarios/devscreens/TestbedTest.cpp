#include "client/root/ClientTypes.h"
#include "client/root/devtools/scene/UITestbedMain.h"
#include "client/ui/flow/screens/ScreenManager.h"
#include "client/ui/flow/screens/ScreenMaps.h"
#include "engine/app/TestApp.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"
#include "shared/ui_toolkit/data/ScreenType.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

namespace {

using namespace Engine;
using Zanter::ScreenType;

std::vector<ScreenType> ScreensWithTemplates() {
  Zanter::AddClientTypes(g_types);
  TestApp app;
  std::vector<ScreenType> screens;
  for (int value = 0; value <= int(ScreenType::Notification); ++value) {
    if (Zanter::ScreenTypeMap::GetValue(app.GetContent(), ScreenType(value)).Screen)
      screens.push_back(ScreenType(value));
  }
  return screens;
}

TEST(TestbedTest, EveryScreenOpensAloneWithoutAnError) {
  const std::vector<ScreenType> screens = ScreensWithTemplates();
  ASSERT_THAT(screens,
              testing::IsSupersetOf({ScreenType::Hud, ScreenType::Sponsor, ScreenType::CharacterPhysicalSetup}));
  for (const ScreenType type : screens) {
    const std::string name(NameOf(type));
    SCOPED_TRACE(name);
    TestApp app({.m_arguments = {"-screen", name}});
    app.GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(
        app.GetClock(), app.GetFiles(), std::make_shared<QorServices::FakeServerLauncher>()));
    const LogCapture log;
    app.Load("UITestbed");
    const auto isOpen = [type] {
      const auto manager = Zanter::UITestbedMain::Instance->ScreenManager();
      return manager && manager->IsScreenOpen(type);
    };
    EXPECT_TRUE(app.RunUntil(isOpen, 10));
    app.RunFrames(150);  // some screens only update once per second
    EXPECT_TRUE(isOpen());
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
    EXPECT_THAT(app.GetContent().Problems(), testing::IsEmpty());
  }
}

}  // namespace
