#include "tests/client/game/online/OnlineTest.h"
#include "tests/common/LogCapture.h"

using namespace Zanter;
using Code = ZanterResult::Code;
using Request = OnlineModule::ModuleRequest;

namespace {

/// Records its changes of state.
class FakeModule : public OnlineModule {
public:
  FakeModule(OnlineManager& manager, std::string name, std::string& story)
      : OnlineModule(manager, Code::Module_News_Disabled), m_name(std::move(name)), m_story(story) {
    RunningChanged.Add(Bind<&FakeModule::Tell>(this));
  }

  bool m_starts = true, m_stops = true, m_goesOn = true;
  Code m_error = Code::Success;

private:
  void Tell(OnlineModule&, bool running) { m_story += m_name + (running ? " up, " : " down, "); }
  Transition UpdateInit(float) override {
    if (m_error != Code::Success) return NotInitialized(m_error);
    return m_starts ? Initialized() : Continue;
  }
  bool UpdateRunning(float) override { return m_goesOn; }
  Transition UpdateTeardown(float) override { return m_stops ? Teardowned() : Continue; }
  void Cleanup() override { m_story += m_name + " clean, "; }

  const std::string m_name;
  std::string& m_story;
};

/// The module `weak` has a weak dependency on `middle`, and `middle` depends on `base`.
class OnlineModuleTest : public OnlineTest {
protected:
  OnlineModuleTest() {
    m_base.Prepare(false, {});
    m_middle.Prepare(false, {m_base});
    m_weak.Prepare(false, {OnlineModule::WeakDependency(m_middle)});
  }

  void RequestAll(Request request) {
    for (OnlineModule* module : m_all) module->RequestChange(request);
  }
  std::string Tick(int frames = 12) {
    m_story.clear();
    for (int i = 0; i < frames; ++i) {
      m_app.RunFrames(1);
      for (OnlineModule* module : m_all) module->Update();
    }
    return m_story;
  }

  std::string m_story;
  FakeModule m_base{m_manager, "base", m_story}, m_middle{m_manager, "middle", m_story},
      m_weak{m_manager, "weak", m_story};
  // The most difficult order, because each module comes before the one that it needs.
  OnlineModule* const m_all[3] = {&m_weak, &m_middle, &m_base};
};

TEST_F(OnlineModuleTest, ModulesStartAfterTheirDependenciesAndStopBeforeThem) {
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(), "base up, middle up, weak up, ");
  RequestAll(Request::Stop);
  EXPECT_EQ(Tick(), "weak down, middle down, base down, weak clean, middle clean, base clean, ");
}

TEST_F(OnlineModuleTest, AModuleThatWaitsForAnotherIsRestartedWithIt) {
  m_base.RequestStart();
  Tick();
  m_middle.RequestStart();
  Tick(1);
  RequestAll(Request::Stop);
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(), "base down, base clean, base up, middle up, weak up, ");
}

TEST_F(OnlineModuleTest, AModuleStartsWithoutItsWeakDependency) {
  m_middle.m_error = Code::Module_News_InitTimeout;
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(), "base up, middle clean, weak up, ");
  EXPECT_EQ(m_middle.GetInitResult(), Code::Module_News_InitTimeout);
}

TEST_F(OnlineModuleTest, AFailureIsTheResultOfAllDependents) {
  m_base.m_error = Code::Module_News_Disabled;
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(), "weak up, ");
  EXPECT_EQ(m_middle.GetInitResult(false), Code::Module_News_Disabled);
  EXPECT_EQ(m_middle.GetInitResult(true), Code::Success);

  m_base.m_error = Code::Success;
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(), "base up, middle up, ");
}

TEST_F(OnlineModuleTest, AModuleThatFailsStopsItsDependents) {
  RequestAll(Request::Start);
  Tick();
  m_base.m_goesOn = false;
  EXPECT_EQ(Tick(), "base down, middle down, middle clean, base clean, ");
}

TEST_F(OnlineModuleTest, StartsAndStopsHaveTimeouts) {
  const LogCapture log;
  m_base.m_starts = false;
  RequestAll(Request::Start);
  EXPECT_EQ(Tick(14 * 60), "");
  EXPECT_EQ(Tick(2 * 60), "base clean, weak up, ");
  EXPECT_EQ(m_base.GetInitResult(), Code::Module_News_InitTimeout);
  EXPECT_EQ(log.Lines(),
            "ONLINE - [FakeModule] - Initialization error: Module_News_InitTimeout - Code: 1181000, "
            "Module_News_InitTimeout\n"
            "ONLINE - [FakeModule] - Initialization aborted: Dependency\n");

  m_weak.m_stops = false;
  m_weak.RequestStop();
  EXPECT_EQ(Tick(6 * 60), "weak down, weak clean, ");
}

TEST_F(OnlineModuleTest, RequestsAreCombined) {
  m_base.RequestStart();
  m_base.RequestStop();
  EXPECT_EQ(m_base.ToString(), "FakeModule Idle None");
  m_base.RequestStart();
  Tick();
  m_base.RequestStart();
  EXPECT_EQ(m_base.ToString(), "FakeModule Running None");
  m_base.RequestStop();
  m_base.RequestStart();
  EXPECT_EQ(m_base.ToString(), "FakeModule Running Restarting");
  EXPECT_EQ(Tick(), "base down, base clean, base up, ");
  m_base.StopImmediately();
  EXPECT_EQ(m_base.ToString(), "FakeModule Idle None");
}

}  // namespace
