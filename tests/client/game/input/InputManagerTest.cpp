#include "base/core/ZanterBehaviourManager.h"
#include "client/game/input/devices/ZanterInputManager.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "tests/common/LogCapture.h"

#include <gmock/gmock.h>

using namespace Zanter;
using ControllerType = ZanterInputManager::ZanterControllerType;

namespace {

TEST(InputManagerTest, TracksTheActiveControllerAndTheTimeOfInactivity) {
  SteppedClock clock;
  struct Window final : Device {
    using Device::m_hasFocus;
  } device;
  const InputMap map;
  Input input(device, map);
  InputScript script("0 focus gained\n2 A tap\n4 PadA tap\n6 finger 1 down 0.5 0.5\n8 focus lost\n9 PadA tap");
  ASSERT_EQ(script.Error(), "");
  input.AddSource(script);
  World world(clock);
  world.Provide<Device>(device);
  world.Provide(input);
  ZanterBehaviourManager loop;
  loop.Initialize();
  const Ref<ZanterInputManager> manager = world.Create("Input")->Add<ZanterInputManager>();
  std::vector<ControllerType> reported;
  manager->ActiveControllerChanged.Add(
      Bind(manager.Get(), [&](ControllerType controller) { reported.push_back(controller); }));

  std::vector<float> away;
  for (int second = 0; second <= 5; ++second, clock.Advance(1)) {
    input.Update(clock.Now());
    loop.OnUpdate(1);
    away.push_back(manager->m_afkInactivityTimeCounter);
  }
  EXPECT_EQ(reported, (std::vector{ControllerType::KeyboardMouse, ControllerType::Gamepad}));
  EXPECT_EQ(manager->CurrentActiveControllerType(), ControllerType::Gamepad);
  EXPECT_EQ(away[1], 2);
  EXPECT_EQ(away[2], 0);
  EXPECT_EQ(away[4], 0);

  input.RemoveSource(script);
  input.SetWorksWithoutFocus(true);
  device.m_hasFocus = false;
  InputScript press("0 focus lost\n0 PadA down\n1 PadA up");
  input.AddSource(press);
  manager->m_afkInactivityTimeCounter = 10;
  clock.Advance(1);
  input.Update(clock.Now());
  loop.OnUpdate(1);
  EXPECT_EQ(manager->m_afkInactivityTimeCounter, 11) << "the player looks at another window";
  loop.Teardown();
}

TEST(InputManagerTest, OnlyOneTouchStickIsAccepted) {
  struct Stick final : Object, ILeftTouchControl {
    bool IsShieldActivated() const override { return false; }
    UISprintState CurrentUISprintState() const override { return UISprintState::Standby; }
  } first, second;
  ZanterInputManager manager;
  const LogCapture log;
  manager.UnRegisterLeftTouchControl(&first);
  manager.RegisterLeftTouchControl(&first);
  manager.RegisterLeftTouchControl(&second);
  EXPECT_EQ(manager.LeftTouchControl(), &first);
  manager.UnRegisterLeftTouchControl(&second);
  EXPECT_EQ(manager.LeftTouchControl(), &first);
  manager.UnRegisterLeftTouchControl(&first);
  EXPECT_EQ(manager.LeftTouchControl(), nullptr);
  manager.RegisterLeftTouchControl(std::make_unique<Stick>().get());
  EXPECT_EQ(manager.LeftTouchControl(), nullptr) << "it went without a word";
  for (const char* line : {"none was registered", "already registered, skipping", "this is not the Active one."}) {
    EXPECT_THAT(log.Lines(), testing::HasSubstr(line));
  }
}

}  // namespace
