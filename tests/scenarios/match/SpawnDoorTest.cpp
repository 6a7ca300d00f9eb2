#include "engine/input/InputScript.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/Sounds.h"
#include "tests/scenarios/LocalMatch.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

// The player's base is at the northern wall. Its door is 12.5 m from the centre.
TEST(SpawnDoorTest, ATeamCanLeaveItsBaseWhenTheMatchStartsAndEnterNoOther) {
  LocalMatch match;
  match.Serve({.m_Arena = "Map_Yard", .m_Players = {{}}, .m_Pace = Server::Pace::Test, .m_GameDuration = 20});
  ASSERT_TRUE(match.Join());
  const auto position = [&] { return match.LocalPawn()->GetNode().Position(); };
  EXPECT_NEAR(position().z, 16, 0.1);

  InputScript forward("0 W down");
  match.m_client.GetInput().AddSource(forward);
  Sounds& sounds = Sounds::Of(match.m_client.GetWorld());
  sounds.TakeCallLog();
  ASSERT_TRUE(match.RunUntil([] { return Main::Instance->GameManager()->GameMode()->IsInGame(); }));
  EXPECT_GT(position().z, 12.5f);
  EXPECT_LT(position().z, 13.5f);
  match.Run(0.5);
  EXPECT_LT(position().z, 12);
  EXPECT_THAT(sounds.TakeCallLog(), testing::HasSubstr("Post Door_Unlock on Door"));

  CharacterController& walker = match.LocalPawn()->CharacterController();
  const auto goIn = [&](Vec3 from, Vec3 direction) {
    walker.GetNode().SetPosition(from);
    for (int i = 0; i < 60; ++i) walker.Move(direction / 60);
    return position();
  };
  EXPECT_GT(goIn({0, 0.1f, 11}, {0, 0, 4}).z, 14);
  const Vec3 stopped = goIn({-13.5f, 0.1f, -8}, {-6, 0, -6});
  EXPECT_GT(stopped.x + stopped.z, -27.9f);
}

}  // namespace
