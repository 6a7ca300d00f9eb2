#include "base/events/GameplayEvents.h"
#include "client/game/match/show/ArenaEntrance.h"
#include "client/game/match/show/ArenaEntranceLasers.h"
#include "client/game/match/show/CameraDirector.h"
#include "client/game/vfx/dressing/ArenaDrone.h"
#include "engine/canvas/text/Label.h"
#include "engine/particles/Particles.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Model.h"
#include "tests/client/game/match/Stage.h"

using namespace Zanter;

namespace {

class EntranceTest : public Stage {
protected:
  using Gameplay = EventsContainer::Gameplay;
  Node& m_entrance = *Load("Entrance").Child("Entrance");
};

TEST_F(EntranceTest, TheCinematicHidesTheSeparatorWhileTheGateSinks) {
  const Ref<Node> separator = m_entrance.Child("Separator"), gate = m_entrance.Child("Slot/Gate");
  const auto films = [] { return CameraDirector::Instance->CurrentCamera()->GetNode().Name(); };
  m_entrance.Find<ArenaEntrance>()->Initialize();
  Gameplay::FireEntranceStart();
  Run(2);
  EXPECT_EQ(films(), "Entrance");
  EXPECT_FALSE(separator->Find<Model>()->IsEnabled());
  EXPECT_TRUE(separator->Find<Collider>()->IsEnabled() && gate->Find<Collider>()->IsEnabled());
  EXPECT_NEAR(gate->LocalPose().m_position.y, 0.5f, 0.01f);
  Run(4.1);
  EXPECT_EQ(films(), "InGame");
  EXPECT_TRUE(separator->Find<Model>()->IsEnabled());
  EXPECT_FALSE(gate->Find<Collider>()->IsEnabled());

  Gameplay::FireMatchStarted();  // a player who joins late never sees the end of the entrance
  Run(1.1);
  EXPECT_FALSE(m_entrance.Child("Show/Tunnel/Glow")->IsActive());
  EXPECT_FALSE(separator || m_entrance.Child("Show/Lasers")->Find<Particles>(In::Children));
}

TEST_F(EntranceTest, TheScreenCountsDownAndDisappears) {
  const Ref<Label> text = m_entrance.Find<Label>(In::Children);
  const std::pair<double, const char*> steps[] = {{0.95, "3"}, {0.1, "2"},    {1.3, "2"},   {0.1, "1"},
                                                  {1.3, "1"},  {0.15, "GO!"}, {1.25, "GO!"}};
  for (const auto& [seconds, shown] : steps) {
    Run(seconds);
    EXPECT_EQ(text->Text(), shown);
  }
  Run(0.15);
  EXPECT_FALSE(text);
}

TEST_F(EntranceTest, TheTunnelFlashesItsArchesOneAfterAnotherUntilTheEntranceEnds) {
  const Node& tunnel = *m_entrance.Child("Show/Tunnel");
  const auto glow = [](const Ref<ArenaEntranceNeon>& neon) {
    return std::get<Colour>(*neon->GetNode().Find<Model>()->FindValue("_EmissionColor")).b;
  };
  const auto neons = tunnel.FindAll<ArenaEntranceNeon>();
  Run(0.1);
  for (const char* brightest : {"Arch1", "Arch2", "Arch3", "Arch4", "Arch1"}) {
    EXPECT_EQ(std::ranges::max(neons, {}, glow)->GetNode().Name(), brightest);
    Run(0.25);
  }
  Gameplay::FireEntranceEnd();
  Run(1);
  EXPECT_LT(glow(std::ranges::max(neons, {}, glow)), 1);
  EXPECT_FALSE(tunnel.Child("Glow")->IsActive());
}

TEST_F(EntranceTest, LasersAreSelectedByTypeOrName) {
  using enum ArenaEntranceLasers::LaserType;
  ArenaEntranceLasers& lasers = *m_entrance.Find<ArenaEntranceLasers>(In::Children);
  const std::string names[] = {"Right", "Left2", "Middle"};
  const std::pair<ArenaEntranceLasers::LaserType, const char*> cases[] = {
      {Beam, ""}, {Specific, "Left2_VFX Right1_VFX "}, {Lines, "Left1_VFX Left2_VFX Right1_VFX Right2_VFX "}};
  for (const auto& [type, expected] : cases) {
    lasers.SetLaserActive(type, names, true);
    std::string lit;
    for (const auto& laser : lasers.GetNode().FindAll<Particles>(In::Children, With::ActiveOnly))
      lit += laser->GetNode().Name() + " ";
    EXPECT_EQ(lit, expected);
    lasers.SetLaserActive(All, {}, false);
  }
}

TEST_F(EntranceTest, ADroneHoversAboveItsTarget) {
  const Ref<Node> drone = m_world.Adopt(m_content.Build("Templates/Arena/Drone"));
  drone->Find<ArenaDrone>()->m_TrackedTransform = m_world.Create("Target", {.m_pose = Pose{{14, 1, 0}}});
  Run(5);
  float farthest = 0;
  for (int i = 0; i < 20; ++i) {
    Run(0.5);
    farthest = Max(farthest, Distance(drone->Position(), {14, 7, 0}));
  }
  EXPECT_GT(farthest, 0.3f);
  EXPECT_LT(farthest, 1.8f);
  EXPECT_GT(Angle(drone->Child("Body")->Rotation(), Quat::Identity), 0);
}

}  // namespace
