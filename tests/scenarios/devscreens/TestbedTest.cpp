#include "client/ClientTypes.h"
#include "client/devtools/scene/UITestbedMain.h"
#include "client/flow/screens/ScreenManager.h"
#include "client/flow/screens/ScreenMaps.h"
#include "engine/app/TestApp.h"
#include "engine/content/Content.h"
#include "engine/type/Types.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"
#include "tests/client/LogCapture.h"

#include <gmock/gmock.h>

namespace {

using Zanter::ScreenType;

std::vector<std::string> ScreensOfMap() {
  Zanter::AddClientTypes(g_types);
  TestApp app;
  std::vector<std::string> names;
  for (const auto& [type, data] : app.GetContent().Load<Zanter::ScreenTypeMap>(Zanter::ScreenTypeMap::File)->m_data) {
    names.emplace_back(NameOf(type));
  }
  return names;
}

TEST(TestbedTest, EveryScreenOpensAloneWithoutAnError) {
  const std::vector<std::string> names = ScreensOfMap();
  ASSERT_THAT(names, testing::Contains("Hud"));
  for (const std::string& name : names) {
    SCOPED_TRACE(name);
    TestApp app({.m_arguments = {"-screen", name}});
    app.GetWorld().Provide<QorServices::ISdk>(std::make_shared<QorServices::StandIn>(
        app.GetClock(), app.GetFiles(), std::make_shared<QorServices::FakeServerLauncher>()));
    const LogCapture log;
    app.Load("UITestbed");
    const auto isOpen = [type = ScreenType(EnumNamesOf<ScreenType>().Find(name)->m_value)] {
      const auto screens = Zanter::UITestbedMain::Instance->ScreenManager();
      return screens && screens->IsScreenOpen(type);
    };
    EXPECT_TRUE(app.RunUntil(isOpen, 10));
    app.RunFrames(30);
    EXPECT_TRUE(isOpen());
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
    EXPECT_THAT(app.GetContent().Problems(), testing::IsEmpty());
  }
}

}  // namespace
