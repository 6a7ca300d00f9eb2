#include "client/game/startup/boot/BaseMain.h"

#include "engine/app/TestApp.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

struct FrameCounter : ZanterBehaviour {
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float) override { ++m_frames; }
  int m_frames = 0;
};

TEST(BaseMainTest, BehavioursRunWithoutTheGameUntilItIsTornDown) {
  TestApp app;
  app.GetWorld().Create("Main")->Add<BaseMain>();
  const FrameCounter& counter = *app.GetWorld().Create("Counter")->Add<FrameCounter>();
  app.RunFrames(2);
  const int before = counter.m_frames;
  app.RunFrames(3);
  BaseMain::Instance->TearDown();
  app.RunFrames(3);
  EXPECT_EQ(counter.m_frames - before, 3);
  EXPECT_FALSE(BaseMain::Instance->BHVManager());
}

}  // namespace
