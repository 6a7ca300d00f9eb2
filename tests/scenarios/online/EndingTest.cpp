#include "client/ClientTypes.h"
#include "client/startup/boot/Boot.h"
#include "engine/app/TestApp.h"
#include "engine/type/Types.h"
#include "services/standin/FakeServerLauncher.h"
#include "services/standin/StandIn.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

/// The call that is never answered; the end of the session isn't, either.
class EndingTest : public testing::TestWithParam<const char*> {
protected:
  /// False when the client is still there six seconds later.
  static bool EndsWhenAskedInFrame(int frame) {
    TestApp app({.m_arguments = {"-local", "-clientautostartmatch", "-skiponboarding"}});
    AddClientTypes(g_types);
    const auto servers = std::make_shared<QorServices::FakeServerLauncher>();
    servers->m_answer = {};
    const auto services = std::make_shared<QorServices::StandIn>(app.GetClock(), app.GetFiles(), servers);
    for (const char* call : {GetParam(), "DeleteSession"}) {
      services->Data().m_faults[call] = {QorServices::Fault::Kind::Silent};
    }
    app.GetWorld().Provide<QorServices::ISdk>(services);
    app.Load("Boot");
    app.RunFrames(frame);
    Boot::Instance->RequestShutdown();
    return app.RunUntil([&] { return app.IsQuitting(); }, 6);
  }
};

TEST_P(EndingTest, NoSilentServiceHoldsUpTheEndInAnyFrameOfTheStart) {
  for (int frame = 0; frame < 60; ++frame) EXPECT_TRUE(EndsWhenAskedInFrame(frame)) << frame;
}

INSTANTIATE_TEST_SUITE_P(Calls, EndingTest,
                         testing::Values("CreateSession", "RequestInfo", "RequestPopulations", "VersionStatus", "Playlist",
                                         "iplocation", "stats", "SpaceNews", "StartMatchmaking", "Uninitialize"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
