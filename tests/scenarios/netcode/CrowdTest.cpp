#include "client/game/match/camera/CameraSystem.h"
#include "client/game/match/modes/GameModeBase.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "tests/scenarios/LocalMatch.h"

using namespace Zanter;

namespace {

/// Nine skaters who all push towards one point. The first is the player's, which the client predicts. The others
/// acknowledge snapshots as late as the player does.
class Crowd : private IInputSource {
public:
  Crowd(Vec3 centre, double roundTrip) : m_centre(centre), m_goals(9, centre), m_delay(10 + int32_t(roundTrip * 60)) {
    m_match.m_memory.SetQuality({.m_latency = roundTrip / 2});
    m_match.Serve({.m_Arena = "Map_Yard",
                   .m_Players = {{}},
                   .m_SimulationLevel = Server::SimulationLevel::Movement,
                   .m_Pace = Server::Pace::Test,
                   .m_GameDuration = 200});
    EXPECT_TRUE(m_match.Join());
    EXPECT_TRUE(m_match.RunUntil([] { return Main::Instance->GameManager()->GameMode()->IsInGame(); }));
    for (const auto& record : m_match.m_server->GetMatch().Pawns().Pawns()) record->m_isReplacementBot = false;
    for (Server::Skater& skater : Skaters()) {
      skater.Teleport(centre + Quat::AngleAxis(40 * float(skater.Index()), Vec3::Up) * Vec3{0, 0, 1});
    }
    m_match.m_client.GetWorld().Get<Input>()->AddSource(*this);
    Run(2);
  }
  ~Crowd() { m_match.m_client.GetWorld().Get<Input>()->RemoveSource(*this); }

  /// Everybody heads for a point within a metre of the centre, and for another one every half second.
  void Push(int seconds) {
    for (int i = 0; i < 2 * seconds; ++i) {
      for (Vec3& goal : m_goals) goal = m_centre + Flat(m_random.InSphere());
      Run(0.5);
    }
  }
  void LeavePlayer(Vec3 goal, double seconds) {
    m_goals[0] = goal;
    Run(seconds);
  }
  void StandStill(double seconds) {
    m_isStill = true;
    Run(seconds);
  }

  std::deque<Server::Skater>& Skaters() { return m_match.m_server->GetMatch().GetSimulation()->Skaters(); }
  static int Rollbacks() { return Main::Instance->GameManager()->Prediction().TotalRollbacks(); }
  /// Between any two of them.
  float LeastDistance() {
    float nearest = 100;
    for (const Server::Skater& one : Skaters()) {
      for (const Server::Skater& other : Skaters()) {
        if (&one != &other) nearest = Min(nearest, Distance(one.Position(), other.Position()));
      }
    }
    return nearest;
  }

private:
  static Vec3 Flat(Vec3 direction) { return {direction.x, 0, direction.z}; }
  Vec3 DirectionOf(size_t index, Vec3 position) const {
    return m_isStill ? Vec3() : ClampLength(Flat(m_goals[index] - position) * 3, 1);
  }

  void Run(double seconds) {
    for (int frame = 0; frame < int(seconds * 60); ++frame) {
      for (Server::Skater& skater : Skaters()) {
        if (skater.Index() > 0) Steer(skater);
      }
      m_match.Frame();
    }
  }
  void Poll(double now, std::vector<InputEvent>& to) override {
    if (!std::exchange(m_hasPad, true)) to.push_back({.m_time = now, .m_kind = InputKind::PadAdded, .m_text = "Pad"});
    const Vec3 ahead = Flat(CameraSystem::InGame()->GameplayCam().m_rotation * Vec3::Forward).Normalized();
    const Vec3 direction = DirectionOf(0, LocalMatch::LocalPawn()->GetNode().Position());
    to.push_back({.m_time = now, .m_element = Element::PadLeftY, .m_value = Dot(direction, ahead)});
    to.push_back({.m_time = now, .m_element = Element::PadLeftX, .m_value = Dot(direction, Cross(Vec3::Up, ahead))});
  }
  void Steer(Server::Skater& skater) {
    const Vec3 stick = skater.Record().m_rotation.Inverse() * DirectionOf(skater.Index(), skater.Position());
    ControlInputClass command;
    command.m_RawInput = {stick.x, stick.z};
    command.m_CameraUp = Vec3::Up;
    command.m_AckknowledgedServerTick = m_match.m_server->GetMatch().GetSimulation()->Tick() - m_delay;
    skater.Command(command);
  }

  const Vec3 m_centre;
  std::vector<Vec3> m_goals;  // by index
  const int32_t m_delay;      // in ticks
  Random m_random{7};
  bool m_hasPad = false, m_isStill = false;
  LocalMatch m_match;
};

/// On the raised middle of the yard, and in a corner of it.
TEST(CrowdTest, NobodyIsPushedOffTheFloorOrLockedIn) {
  constexpr int seconds = 5;
  constexpr float wall = 20 - 0.35f;  // where a skater touches it
  for (const Vec3 centre : {Vec3{0, 1, 0}, Vec3{18.5f, 0, 18.5f}}) {
    for (const double roundTrip : {0.08, 0.24}) {
      SCOPED_TRACE(Format("{0} m, {1} s", centre.x, roundTrip));
      Crowd crowd(centre, roundTrip);
      const int before = Crowd::Rollbacks();
      for (int i = 0; i < seconds; ++i) {
        crowd.Push(1);
        for (const Server::Skater& skater : crowd.Skaters()) {
          const Vec3 position = skater.Position();
          EXPECT_NEAR(position.y, centre.y, 0.01f);
          EXPECT_LT(Max(position.x, position.z), wall + 0.01f);
        }
      }
      crowd.LeavePlayer(centre - Vec3{6, 0, 0}, 2);
      EXPECT_GT(Distance(crowd.Skaters()[0].Position(), centre), 4);
      crowd.StandStill(1);
      EXPECT_GT(crowd.LeastDistance(), 0.6f);
      EXPECT_EQ(Crowd::Rollbacks(), before);
    }
  }
}

}  // namespace
