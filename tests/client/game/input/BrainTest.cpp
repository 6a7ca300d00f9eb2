#include "client/game/input/brain/BrainBase.h"
#include "tests/common/LogCapture.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Zanter;
using testing::HasSubstr;

namespace {

/// Records the calls that it receives.
class Service : public BrainServiceBase {
public:
  Service(std::string& trace, BrainServiceID id, BrainServiceUpdateType type)
      : m_trace(trace), m_id(id), m_type(type) {}
  BrainServiceID GetServiceID() const override { return m_id; }
  BrainServiceUpdateType GetUpdateType() const override { return m_type; }
  void PreUpdate(const BrainServiceContext& context) override {
    context.m_InputToFill.m_CamInput.x += 1;
    Tell("pre");
  }
  void PostUpdate(const BrainServiceContext&) override { Tell("post"); }
  void CommandTick(const BrainServiceContext&) override { Tell("tick"); }

private:
  void OnInitialize() override { Tell("on"); }
  void OnShutdown() override { Tell("off"); }
  void Tell(const char* what) { m_trace += Format("{0}{1} ", what, int(m_id)); }

  std::string& m_trace;
  const BrainServiceID m_id;
  const BrainServiceUpdateType m_type;
};

class Brain : public BrainBase {
public:
  Brain(PawnBase& pawn, const Time& time, std::string& trace) : BrainBase(pawn, time), m_trace(trace) {}
  void Add(BrainServiceID id, BrainServiceUpdateType type, ServiceStatus status = ServiceStatus::Active) {
    RegisterService(std::make_unique<Service>(m_trace, id, type), status);
  }
  using BrainBase::m_newInput;

private:
  void PreUpdateInternal(float deltaTime) override {
    BrainBase::PreUpdateInternal(deltaTime);
    m_trace += "devices ";
  }

  std::string& m_trace;
};

using enum BrainServiceID;
using Type = BrainServiceUpdateType;

TEST(BrainTest, EndingAServiceOfAnotherPassSkipsNoOtherService) {
  struct Ender final : Service {
    using Service::Service;
    void PreUpdate(const BrainServiceContext&) override { m_OwnerBrain->DeactivateService(AbilityLauncher); }
  };
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  std::string trace;
  Brain brain(*pawn, match.m_world.GetTime(), trace);
  brain.Add(AbilityLauncher, Type::CommandTick);
  brain.RegisterService(std::make_unique<Ender>(trace, SwipePad, Type::PreUpdate), BrainBase::ServiceStatus::Active);
  brain.Add(PadControls, Type::PreUpdate);
  brain.OnUpdate(0.1f);
  EXPECT_THAT(trace, HasSubstr("off0 pre2"));
}

TEST(BrainTest, ServicesAreCalledInTheirPassesWhileTheyAreActive) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  std::string trace;
  const auto traced = [&](auto act) {
    act();
    return std::exchange(trace, {});
  };
  {
    Brain brain(*pawn, match.m_world.GetTime(), trace);
    brain.Add(LocalAwareness, Type::PreUpdate | Type::PostUpdate);
    brain.Add(AbilityLauncher, Type::CommandTick);
    brain.Add(PadControls, Type::PreUpdate, BrainBase::ServiceStatus::Inactive);
    EXPECT_EQ(std::exchange(trace, {}), "on8 on0 ");
    EXPECT_EQ(traced([&] { brain.OnUpdate(0.1f); }), "pre8 devices post8 ");
    EXPECT_EQ(traced([&] { brain.OnCommandTick(match.m_time); }), "tick0 ");

    brain.ActivateService(PadControls);
    brain.GetService(LocalAwareness)->m_ShouldUpdate = false;
    EXPECT_EQ(traced([&] { brain.OnUpdate(0.1f); }), "on2 pre2 devices ");
    EXPECT_FLOAT_EQ(brain.NewInput().m_CamInput.x, 2);
    brain.DeactivateService(LocalAwareness);
    EXPECT_EQ(std::exchange(trace, {}), "off8 ");
  }
  EXPECT_EQ(trace, "off2 off0 ");  // in reverse order
}

TEST(BrainTest, RemembersWhenAButtonWentDown) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  std::string trace;
  Brain brain(*pawn, match.m_world.GetTime(), trace);
  brain.Add(PadControls, Type::PreUpdate);
  const auto act = [&] { trace += "heard "; };
  const auto listener = Event<>::Listener(Bind(&match, act));
  EXPECT_EQ(brain.RegisterToBrainServiceCallback(PadControls, listener), brain.GetService(PadControls));
  EXPECT_EQ(brain.RegisterToBrainServiceCallback(SwipePad, listener), nullptr);

  const auto frame = [&](bool isBlocking) {
    match.m_clock.Advance(0.125);
    match.m_world.Frame();
    brain.m_newInput.SetButtonPressed(ButtonType::Block, isBlocking);
    brain.OnUpdate(0.125f);
    pawn->m_ControlInput = brain.NewInput();
  };
  for (const bool isBlocking : {false, true, true, true}) frame(isBlocking);
  EXPECT_DOUBLE_EQ(brain.GetTimeButtonHeld(ButtonType::Block), 0.25);
  EXPECT_DOUBLE_EQ(brain.GetTimeButtonHeld(ButtonType::Dodge), match.m_world.GetTime().Total());
  EXPECT_THAT(trace, HasSubstr("devices heard "));
  brain.UnregisterToBrainServiceCallback(PadControls, listener);
}

TEST(BrainTest, ReportsInvalidCalls) {
  SimulationFixture match;
  const auto pawn = match.MakePawn();
  std::string trace;
  Brain brain(*pawn, match.m_world.GetTime(), trace);
  brain.Add(PadControls, Type::PreUpdate);
  LogCapture log;
  brain.RegisterService(nullptr);
  brain.Add(BrainServiceID(-1), Type::None);
  brain.Add(PadControls, Type::PreUpdate);
  brain.ActivateService(PadControls);
  brain.ActivateService(SwipePad);
  brain.DeactivateService(SwipePad);
  for (const char* line :
       {"Registering Null BrainService", "invalid ID -1", "BrainService Service is already registered.",
        "activate service PadControls but it was already active",
        "activate service SwipePad but it had not been created",
        "deactivate service SwipePad but it had not been created"}) {
    EXPECT_THAT(log.Lines(), HasSubstr(line));
  }
  EXPECT_EQ(trace, "on2 ");
}

}  // namespace
