#include "engine/device/Device.h"

#include "engine/input/Input.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

#ifdef __SANITIZE_ADDRESS__
// Keeps Mesa's driver loaded when a window is closed. Otherwise, the leak checker would report the memory that the
// driver's global variables still use.
extern "C" int dlclose(void*) noexcept { return 0; }
#endif

using namespace Engine;

namespace {

TEST(DeviceTest, WithoutAWindowItRemembersItsSettingsAndNeverStartsSdl) {
  const std::unique_ptr<Device> device = Device::Open({.m_arguments = {"--key", "secret"}, .m_headless = true});
  EXPECT_FALSE(device->HasWindow());
  EXPECT_EQ(device->Arguments()[1], "secret");
  device->SetScreen({1920, 1080}, true);
  device->SetScreen({}, false);
  EXPECT_EQ(device->GetScreen().m_size, (ScreenSize{1920, 1080}));
  EXPECT_EQ(device->GetScreen().m_safeMax, (Vec2{1920, 1080}));
  EXPECT_FALSE(device->GetScreen().m_fullScreen);
  device->SetClipboard("copied");
  EXPECT_EQ(device->Clipboard(), "copied");
  EXPECT_EQ(device->LabelOf(Element::LeftShift), "Left Shift");
  std::vector<InputEvent> events;
  device->Poll(1, events);
  EXPECT_TRUE(events.empty());
  EXPECT_EQ(SDL_WasInit(0), 0u);
}

TEST(DeviceTest, OpensWebPagesOnly) {
  constexpr std::pair<const char*, bool> cases[] = {
      {"https://example.org/help?UID=1%202&x=(3)#top", true},
      {"HTTP://example.org", true},
      {"file:///etc/passwd", false},
      {"javascript://alert", false},
      {"--help", false},
      {"https://", false},
      {"", false},
      {"https://example.org/ --new-window", false},
      {"https://example.org/`reboot`", false},
      {"https://example.org/\"quoted\"", false},
      {"https://example.org/\n", false},
      {"https://exämple.org", false},
  };
  for (const auto& [address, isOpened] : cases) {
    Device device;
    EXPECT_EQ(device.OpenAddress(address), isOpened) << address;
    EXPECT_EQ(device.OpenedAddress(), isOpened ? address : "") << address;
  }
}

/// A real window that isn't visible.
struct WindowTest : testing::Test {
  std::unique_ptr<Device> m_device;

  void SetUp() override {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    m_device = Device::Open({.m_size = {800, 600}});
    ASSERT_TRUE(m_device->HasWindow());
    Poll();
  }
  void TearDown() override {
    m_device.reset();
    unsetenv("SDL_VIDEODRIVER");
    EXPECT_EQ(SDL_WasInit(0), 0u);
  }

  std::string Poll() {
    std::vector<InputEvent> events;
    m_device->Poll(100, events);
    std::string text;
    for (const InputEvent& event : events) {
      EXPECT_LE(event.m_time, 100);
      EXPECT_GT(event.m_time, 90);
      char value[64];
      std::snprintf(value, sizeof value, " %.2g,%.2g,%.2g%s; ", event.m_value, event.m_position.x, event.m_position.y,
                    event.m_repeated ? " again" : "");
      text += event.m_kind == InputKind::Change ? NameOf(event.m_element) : NameOf(event.m_kind);
      text += event.m_text + value;
    }
    return text;
  }
};

TEST_F(WindowTest, ReportsInputEvents) {
  const auto send = [&](SDL_Event event) {
    SDL_PushEvent(&event);
    return Poll();
  };
  SDL_Event key{.key = {.type = SDL_KEYDOWN, .repeat = 1}};
  key.key.keysym.scancode = SDL_SCANCODE_RSHIFT;
  EXPECT_EQ(send(key), "RightShift 1,0,0 again; ");
  key.key.keysym.scancode = SDL_SCANCODE_AUDIOPLAY;
  EXPECT_EQ(send(key), "");
  EXPECT_EQ(send({.text = {.type = SDL_TEXTINPUT, .text = "é"}}), "Texté 0,0,0; ");
  EXPECT_EQ(send({.motion = {.type = SDL_MOUSEMOTION, .windowID = 1, .x = 200, .y = 150, .xrel = 3, .yrel = 4}}),
            "MouseX 3,0,0; MouseY -4,0,0; Point -4,0.25,0.75; ");
  EXPECT_EQ(send({.button = {.type = SDL_MOUSEBUTTONDOWN, .windowID = 1, .button = SDL_BUTTON_RIGHT, .x = 400}}),
            "Point 0,0.5,1; MouseRight 1,0.5,1; ");
  EXPECT_EQ(send({.tfinger = {.type = SDL_FINGERDOWN, .x = 0.1f, .y = 0.2f}}), "FingerDown 0,0.1,0.8; ");
  EXPECT_EQ(send({.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST}}), "FocusLost 0,0,0; ");
  EXPECT_FALSE(m_device->HasFocus());
  EXPECT_FALSE(m_device->IsClosing());
  send({.type = SDL_QUIT});
  EXPECT_TRUE(m_device->IsClosing());
}

TEST_F(WindowTest, AnEndlessMouseMovesEquallyFarInEveryWindowEvenWithinTheFrameOfThePress) {
  const InputMap map;
  Input input(*m_device, map);
  input.m_pointers.m_changed.Add(Bind(m_device.get(), [this](const PointerEvent& event) {
    if (event.m_kind == PointerEvent::Kind::Press) m_device->SetMouseEndless(true);
  }));
  SDL_Event press{.button = {.type = SDL_MOUSEBUTTONDOWN, .windowID = 1, .button = SDL_BUTTON_LEFT, .x = 400}};
  SDL_Event motion{.motion = {.type = SDL_MOUSEMOTION, .windowID = 1, .x = 1040, .xrel = 640}};
  SDL_PushEvent(&press);
  for (const float fraction : {1.0f, 1.5f}) {
    SDL_PushEvent(&motion);
    input.Update(100);
    EXPECT_FLOAT_EQ(input.m_pointers.Position().x, fraction * 800);
  }
}

TEST_F(WindowTest, InputMethodsGetKeysOnlyWhileTextIsExpected) {
  EXPECT_FALSE(SDL_IsTextInputActive());
  m_device->ExpectText();
  Poll();
  EXPECT_TRUE(SDL_IsTextInputActive());
  Poll();
  EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(WindowTest, ReportsGamepads) {
  const int index = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
  EXPECT_NE(Poll().find("PadAdded"), std::string::npos);
  SDL_Joystick* pad = SDL_JoystickOpen(index);
  const auto push = [&](int axis, float value) {
    SDL_JoystickSetVirtualAxis(pad, axis, int16_t(value * 32767));
    return Poll();
  };
  Poll();
  EXPECT_EQ(push(SDL_CONTROLLER_AXIS_LEFTX, 0.1f), "PadLeftX 0,0,0; PadLeftY 0,0,0; ") << "within the dead zone";
  EXPECT_EQ(push(SDL_CONTROLLER_AXIS_LEFTX, 0.575f), "PadLeftX 0.5,0,0; PadLeftY 0,0,0; ");
  EXPECT_EQ(push(SDL_CONTROLLER_AXIS_LEFTX, 0), "PadLeftX 0,0,0; PadLeftY 0,0,0; ");
  EXPECT_EQ(push(SDL_CONTROLLER_AXIS_RIGHTY, -1), "PadRightX 0,0,0; PadRightY 1,0,0; ");
  EXPECT_EQ(push(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 1), "PadLeftTrigger 1,0,0; ");
  SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_START, 1);
  EXPECT_EQ(Poll(), "PadStart 1,0,0; ");
  SDL_JoystickClose(pad);
  SDL_JoystickDetachVirtual(index);
  EXPECT_TRUE(Poll().ends_with("PadStart 0,0,0; PadRemoved 0,0,0; "));
}

}  // namespace
