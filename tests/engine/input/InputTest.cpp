#include "engine/content/Files.h"
#include "engine/content/Preferences.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "engine/input/OnScreenControl.h"
#include "engine/input/Rebinding.h"
#include "engine/type/Json.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

using namespace Engine;

namespace {

enum { MoveX, MoveY, Look, Attack, Dodge, Block, Menu, Confirm };
enum { Playing, Menus };

const InputMap& Map() {
  static const InputMap& map = *[] {
    auto* made = new InputMap;
    const std::string errors = ReadJson(R"({
      "categories": [{ "id": 0, "name": "Playing" }, { "id": 1, "name": "Menus" }],
      "actions": [
        { "id": 0, "name": "MoveX", "type": "Axis" },
        { "id": 1, "name": "MoveY", "type": "Axis" },
        { "id": 2, "name": "Look", "type": "Axis" },
        { "id": 3, "name": "Attack" },
        { "id": 4, "name": "Dodge" },
        { "id": 5, "name": "Block" },
        { "id": 6, "name": "Menu", "type": "Axis", "category": 1 },
        { "id": 7, "name": "Confirm", "category": 1 }
      ],
      "bindings": [
        { "id": 1, "action": 0, "element": "D" },
        { "id": 2, "action": 0, "element": "A", "negative": true },
        { "id": 3, "action": 0, "element": "PadLeftX" },
        { "id": 4, "action": 0, "element": "Control0" },
        { "id": 5, "action": 1, "element": "Control1" },
        { "id": 6, "action": 2, "element": "MouseX", "scale": 0.5 },
        { "id": 7, "action": 3, "element": "Space" },
        { "id": 8, "action": 3, "element": "PadA" },
        { "id": 9, "action": 3, "element": "Control4" },
        { "id": 10, "action": 4, "element": "E" },
        { "id": 11, "action": 5, "element": "PadRightTrigger" },
        { "id": 12, "action": 6, "element": "PadLeftX" },
        { "id": 13, "action": 7, "element": "Space" }
      ],
      "ruleSets": [
        { "id": 0, "name": "Match", "categories": [0] },
        { "id": 1, "name": "All", "categories": [0, 1] }
      ] })",
                                        *made);
    EXPECT_EQ(errors, "");
    return made;
  }();
  return map;
}

/// Records the actions of a player. In addition to the devices, they have a stick on the left half of the screen and an
/// attack button on the right half. The trace contains the actions that were pressed (+), pressed in the negative
/// direction (-) and released (.).
struct Listener {
  Device m_device;
  Input m_input{m_device, Map()};
  OnScreenControl m_stick{m_input,
                          {OnScreenControl::Kind::Stick, Element::None, Element::Control0, Element::Control1, 100}};
  OnScreenControl m_button{m_input, {OnScreenControl::Kind::Button, Element::Control4}};
  double m_now = 0;
  std::string m_trace;

  Listener() {
    m_input.m_pointers.m_changed.Add(Bind<&Listener::Route>(this));
    for (const InputAction& action : Map().m_actions) {
      const auto note = [&](const char* mark) {
        return Bind(this, [this, text = action.m_name + mark](int) { m_trace += text; });
      };
      m_input.WhenPressed(action.m_id).Add(note("+ "));
      m_input.WhenPressedNegative(action.m_id).Add(note("- "));
      m_input.WhenReleased(action.m_id).Add(note(". "));
    }
    m_input.WhenHeldFor(Block, 0.5f).Add(Bind(this, [this](int) { m_trace += "BlockForLong "; }));
  }

  void Route(const PointerEvent& event) {
    switch (event.m_kind) {
      case PointerEvent::Kind::Press:
        return (event.m_position.x < 640 ? m_stick : m_button).Press(event.m_pointer, event.m_position, {200, 200});
      case PointerEvent::Kind::Move: return m_stick.Drag(event.m_pointer, event.m_position);
      case PointerEvent::Kind::Scroll: return;
      default: m_stick.Release(event.m_pointer); m_button.Release(event.m_pointer);
    }
  }

  /// Runs one frame with these lines of an input script. Returns the actions that the game received.
  std::string Frame(std::string happens = "") {
    for (size_t at = 0; (at = happens.find("; ", at)) != happens.npos;) happens.replace(at, 2, "\n0 ");
    InputScript script(happens.empty() ? "" : "0 " + happens);
    EXPECT_EQ(script.Error(), "");
    m_input.AddSource(script);
    m_trace.clear();
    m_input.Update(m_now += 0.01);
    m_input.RemoveSource(script);
    return m_trace;
  }
};

struct InputTest : testing::Test, Listener {};

TEST(InputScriptTest, ProducesTheSameActionsAtEveryFrameRate) {
  constexpr const char* text = R"(
    0.100 D down                  # keys: across the middle, and several within one slow frame
    0.200 A down
    0.300 D up
    0.400 A up
    0.501 Space tap
    0.503 E down
    0.505 E up
    0.507 Space down
    0.509 E tap
    0.700 Space up
    1.000 PadLeftX -1             # the pad
    1.002 PadA down
    1.100 PadRightTrigger 0.45
    1.200 PadRightTrigger 0.8
    1.300 PadRightTrigger 0.45    # trembles, and stays pressed
    1.699 E tap
    1.701 PadA up                 # after half a second of blocking
    1.703 PadRightTrigger 0
    1.800 PadLeftX 0
    2.000 finger 7 down 0.15 0.3  # the stick, then the button
    2.100 finger 7 at 0.3 0.3
    2.150 finger 9 down 0.9 0.5
    2.152 finger 9 up
    2.154 E tap
    2.200 finger 7 at 0.15 0.1
    2.300 finger 7 up
  )";
  for (const int rate : {30, 60, 144}) {
    Listener player;
    InputScript script(text);
    ASSERT_EQ(script.Error(), "");
    player.m_input.AddSource(script);
    for (int frame = 0; frame < 3 * rate; ++frame) player.m_input.Update(double(frame) / rate);
    EXPECT_EQ(player.m_trace,
              "MoveX+ MoveX. MoveX- "
              "Attack+ Attack. Dodge+ Dodge. Attack+ Dodge+ Dodge. Attack. "
              "MoveX- Attack+ Block+ Dodge+ Dodge. BlockForLong Attack. Block. "
              "MoveX+ Attack+ Attack. Dodge+ Dodge. MoveX. MoveY- ")
        << rate << " frames a second";
  }
}

TEST_F(InputTest, ValuesAreConstantDuringAFrame) {
  Frame("E tap; MouseX 6; MouseX 14; MouseX -10; PadRightTrigger 0.8; PadRightTrigger 0");
  EXPECT_EQ(m_input.Axis(Block), 0.8f);
  EXPECT_TRUE(m_input.Held(Dodge) && m_input.WentDown(Dodge) && m_input.WentUp(Dodge) && !m_input.WasHeld(Dodge));
  EXPECT_EQ(m_input.Axis(Look), 5);
  m_input.EnableCategory(Playing, false);
  EXPECT_TRUE(m_input.Held(Dodge));
  Frame();
  EXPECT_TRUE(!m_input.Held(Dodge) && !m_input.WentDown(Dodge) && !m_input.WentUp(Dodge) && m_input.WasHeld(Dodge));
  EXPECT_EQ(m_input.Axis(Look), 0);
}

TEST_F(InputTest, HeldButtonsMustBePressedAgainWhenEnabled) {
  EXPECT_EQ(Frame("PadLeftX 1; Space down"), "MoveX+ Attack+ ");
  m_input.UseRuleSet(1);
  EXPECT_EQ(Frame(), "Menu+ ");  // axes use their current value immediately
  m_input.EnableCategory(Playing, false);
  EXPECT_EQ(Frame(), "MoveX. Attack. ");
  EXPECT_EQ(Frame("Space up; Space down"), "Confirm+ ");
  m_input.EnableKind(ControllerKind::Keyboard, false);
  EXPECT_EQ(Frame(), "Confirm. ");
  EXPECT_EQ(m_input.FindBinding(Confirm, ControllerKind::Keyboard), nullptr);
  m_input.UseRuleSet(0);
  EXPECT_EQ(Frame("PadA down"), "MoveX+ Menu. Attack+ ");
}

TEST_F(InputTest, LosingTheFocusReleasesEverything) {
  EXPECT_EQ(Frame("D down; PadA down; finger 1 down 0.15 0.9"), "MoveX+ Attack+ MoveY+ ");
  EXPECT_EQ(Frame("focus lost; E tap; finger 2 down 0.9 0.5; PadRightTrigger 1"), "MoveY. MoveX. Attack. ");
  EXPECT_FALSE(m_stick.IsPressed());
  EXPECT_EQ(Frame("focus gained"), "Attack+ Block+ ");  // gamepads only report changes
  m_input.SetWorksWithoutFocus(true);
  EXPECT_EQ(Frame("focus lost; E tap"), "Dodge+ Dodge. ");
}

TEST_F(InputTest, OnScreenControlsRestoreClearedValues) {
  EXPECT_EQ(Frame("finger 1 down 0.9 0.5"), "Attack+ ");
  m_input.WriteControl(Element::Control4, 0);
  EXPECT_EQ(Frame(), "Attack. Attack+ ");
  EXPECT_EQ(Frame("finger 1 up"), "Attack. ");

  OnScreenControl pad(m_input, {OnScreenControl::Kind::Pad, Element::None, Element::Control2, Element::Control3});
  pad.Press(1, {960, 180});
  Frame();
  EXPECT_EQ(m_input.Value(Element::Control2), 0.75f);
  EXPECT_EQ(m_input.Value(Element::Control3), 0.25f);
  pad.Release(1);
  Frame();
  Frame();
  EXPECT_EQ(m_input.Value(Element::Control2), 0);
  EXPECT_EQ(m_input.Value(Element::Control3), 0);
}

TEST_F(InputTest, FingersOnPadsDragOnePositionTogether) {
  const OnScreenControl::Setup setup{OnScreenControl::Kind::Pad, Element::None, Element::Control2, Element::Control3};
  OnScreenControl view(m_input, setup), power(m_input, setup);
  const auto x = [&] {
    Frame();
    return m_input.Value(Element::Control2) * 1280;
  };
  view.Press(1, {640, 360});
  power.Press(2, {1200, 100});
  EXPECT_FLOAT_EQ(x(), 640);
  view.Drag(1, {660, 360});
  power.Drag(2, {1210, 100});
  EXPECT_FLOAT_EQ(x(), 670);
  power.Release(2);
  EXPECT_FLOAT_EQ(x(), 670);
  view.Press(3, {100, 360});  // on the same pad
  view.Release(1);
  view.Drag(3, {90, 360});
  EXPECT_FLOAT_EQ(x(), 660);
  view.Release(3);
  power.Press(2, {1200, 100});  // in the same frame
  EXPECT_FLOAT_EQ(x(), 660);
  power.Drag(2, {1190, 100});
  power.Release(2);
  EXPECT_FLOAT_EQ(x(), 650);
  EXPECT_FLOAT_EQ(x(), 0);
  power.Press(2, {1200, 100});
  power.Drag(2, {1180, 100});
  power.Release(2);
  EXPECT_FLOAT_EQ(x(), 1200) << "a swipe within a single frame";
  EXPECT_FLOAT_EQ(x(), 1180);
  EXPECT_FLOAT_EQ(x(), 0);
  power.Press(2, {1200, 100});
  power.Press(2, {1200, 100});  // while a cancelled ability still holds the pad
  power.Release(2);
  for (int frame = 0; frame < 2; ++frame) x();
  EXPECT_FLOAT_EQ(x(), 0);
  power.Press(2, {1200, 100});
  x();
  m_device.SetScreen({1920, 1080}, false);
  EXPECT_FLOAT_EQ(x(), 1200) << "the size of the window has changed";
}

TEST_F(InputTest, MouseIsPointerZeroWithoutFingers) {
  std::string received;
  m_input.m_pointers.m_changed.Add(Bind(&received, [&](const PointerEvent& event) {
    received += std::to_string(event.m_pointer) + "MPRCS"[int(event.m_kind)] + " ";
  }));
  const auto hear = [&](const char* happens) {
    received.clear();
    Frame(happens);
    return received;
  };
  EXPECT_EQ(hear("mouse 0.5 0.5; MouseLeft down; mouse 0.6 0.5; MouseLeft up; MouseWheel -1"), "0M 0P 0M 0R 0S ");
  EXPECT_EQ(hear("MouseLeft down; finger 5 down 0 0; MouseLeft up; finger 6 down 0 0; finger 5 up"), "0P 1P 0R 0P 1R ");
  EXPECT_EQ(hear("mouse 0.1 0.1; MouseLeft tap; finger 6 at 0.2 0.2; focus lost; focus gained"), "0M 0C ");
  EXPECT_EQ(hear("MouseLeft down"), "0P ");
  m_device.SetCursor(Cursor::Locked);
  EXPECT_EQ(hear("mouse 0.7 0.7; MouseLeft up; MouseLeft tap"), "0R ");
}

TEST_F(InputTest, ReportsTheLastActiveController) {
  std::string received;
  m_input.m_lastActiveChanged.Add(
      Bind(&received, [&](const Controller& controller) { received += controller.m_name + ", "; }));
  EXPECT_EQ(m_input.LastActive(), nullptr);
  Frame("PadA down");
  Frame("finger 1 down 0.9 0.5");
  Frame("E tap");
  Frame("PadB tap");
  Frame("MouseX 15");  // only nudged
  Frame("PadB tap; MouseX 15");
  Frame("MouseX 15");
  Frame("PadB tap");
  EXPECT_EQ(received, "Scripted pad, On-screen controls, Keyboard, Scripted pad, Mouse, Scripted pad, ");
  for (int i = 0; i < 100; ++i) Frame();
  EXPECT_EQ(m_input.LastActive()->m_lastActive, m_now) << "a button that is held is used";

  OnScreenControl pad(m_input, {OnScreenControl::Kind::Pad, Element::None, Element::Control2, Element::Control3});
  Frame("finger 1 down 0.5 0.5");
  pad.Press(1, {640, 360});
  Frame();
  pad.Release(1);
  Frame("finger 1 up");
  Frame("PadB tap");
  EXPECT_EQ(m_input.LastActive()->m_name, "Scripted pad") << "the drag of the finger had ended";

  Frame("pad unplugged");
  EXPECT_EQ(m_input.LastActive(), nullptr);
  EXPECT_EQ(m_input.Value(Element::PadA), 0);
}

/// The trace also contains the new bindings, and a semicolon when listening has ended.
struct RebindingTest : InputTest {
  Rebinding m_rebinding{m_input};

  RebindingTest() {
    m_rebinding.m_bound.Add(Bind(this, [this](const InputBinding& binding) {
      constexpr const char* ranges[] = {"", "+", "-"};
      m_trace += std::to_string(binding.m_id) + ":" + std::string(NameOf(binding.m_element)) +
                 ranges[int(binding.m_range)] + " ";
    }));
    m_rebinding.m_stopped.Add(Bind(this, [this] { m_trace += "; "; }));
  }
};

TEST_F(RebindingTest, BindsTheNextSuitableElement) {
  Frame("Q down");
  m_rebinding.Listen({.m_action = Attack, .m_replaces = 7});
  EXPECT_EQ(Frame("Q up; PadLeftY 1; PadLeftY 0"), "");
  EXPECT_EQ(Frame("E down"), "; 7:E Dodge+ Dodge. ") << "what is pressed to bind it attacks only from the next time";
  EXPECT_EQ(Frame("E up; E down"), "Attack+ ");
  EXPECT_EQ(Frame("E up; Space tap"), "Attack. Dodge+ Dodge. ") << "the two have changed places";

  m_rebinding.Listen(
      {.m_action = MoveX, .m_side = AxisRange::Full, .m_kind = ControllerKind::Joystick, .m_replaces = 3});
  EXPECT_EQ(Frame("PadRightX 0.3; PadRightX -1"), "; 3:PadRightX MoveX- ");
  m_rebinding.Listen({.m_action = Block, .m_kind = ControllerKind::Joystick});
  EXPECT_EQ(Frame("PadRightX 0; PadLeftY -0.6; PadLeftY 0"), "") << "the player has only touched the stick";
  EXPECT_EQ(Frame("PadLeftY -1"), "; -1:PadLeftY- ");
  EXPECT_EQ(Frame("PadLeftY 0; PadLeftY -1"), "Block+ ");

  m_rebinding.Listen({.m_action = Attack, .m_kind = ControllerKind::Joystick, .m_replaces = 8});
  EXPECT_EQ(Frame("PadLeftY 0; PadRightTrigger 1"), "; 8:PadRightTrigger Block. Block+ Block. ");
  EXPECT_EQ(Frame("PadRightTrigger 0; PadRightTrigger 1; PadA tap"), "Attack+ Block+ Block. ");
}

TEST_F(RebindingTest, StopsListeningAfterATimeoutOrAnUnsuitablePress) {
  m_rebinding.Listen({.m_action = Attack, .m_replaces = 7}, 0.05f);
  EXPECT_EQ(Frame(), "");
  m_now += 0.05;
  EXPECT_EQ(Frame(), "; ");
  EXPECT_EQ(Frame("Q tap"), "");
  m_rebinding.Listen({.m_action = MoveX, .m_side = AxisRange::Full, .m_kind = ControllerKind::Joystick});
  EXPECT_EQ(Frame("PadB tap"), "; ");
}

TEST_F(RebindingTest, SavesAndLoadsChanges) {
  const auto rebind = [&](const Rebinding::Request& request, const char* key) {
    m_rebinding.Listen(request);
    Frame(key);
  };
  rebind({.m_action = Attack, .m_replaces = 7}, "Q tap");
  rebind({.m_action = Attack, .m_kind = ControllerKind::Joystick, .m_replaces = 8}, "PadX tap");
  rebind({.m_action = Dodge}, "R tap");
  const std::string folder = testing::TempDir() + "rebinding-" + std::to_string(getpid());
  const Files files(folder);
  Preferences preferences(files);
  m_rebinding.Save(preferences);

  Listener later;
  Rebinding rebinding(later.m_input);
  rebinding.Load(preferences);
  EXPECT_EQ(later.m_input.Bindings(), m_input.Bindings());
  rebinding.Reset(ControllerKind::Keyboard);
  EXPECT_EQ(later.Frame("Q tap; R tap; PadX tap"), "Attack+ Attack. ");
  rebinding.Reset(ControllerKind::Joystick);
  EXPECT_EQ(later.m_input.Bindings(), Map().m_bindings);
  for (const char* damaged : {R"([{ "id": 7, "action": 99 }, { "id": 8, "action": 3, "element": "Warp" }])",
                              R"([{ "id": 7, "action": 3, "element": "Q")"}) {
    preferences.Set("InputBindings", damaged);
    rebinding.Load(preferences);
    EXPECT_EQ(later.m_input.Bindings(), Map().m_bindings) << damaged;
  }
  preferences.Save();
  std::filesystem::remove_all(folder);
}

TEST(InputScriptTest, ReportsErrors) {
  constexpr std::pair<const char*, const char*> cases[] = {
      {"0 W down\n1 Warp down", "line 2: there is no element called Warp"},
      {"W down", "line 1: expected a time in seconds"},
      {"1 W down\n\n0.5 W up", "line 3: the time is before that of the previous line"},
      {"1 W sideways", "line 1: expected down, up, tap or a number"},
      {"1 PadLeftX 0.5x", "line 1: 0.5x isn't a number"},
      {"1 finger 1 down 0.5", "line 1: expected the second number of the position"},
      {"1 finger 1 sideways", "line 1: expected down, at, up instead of sideways"},
      {"1 W down 1", "line 1: unexpected text at the end of the line"},
  };
  for (const auto& [text, error] : cases) {
    InputScript script(text);
    std::vector<InputEvent> events;
    script.Poll(0, events);
    script.Poll(10, events);
    EXPECT_EQ(script.Error(), error);
    EXPECT_TRUE(events.empty()) << text;
  }
}

}  // namespace
