#include "client/game/input/devices/ComboButton.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "shared/input/InputActionIds.h"

#include <gtest/gtest.h>

using namespace Engine;
using namespace Zanter;
using namespace Zanter::InputActionIds;

namespace {

TEST(ComboButtonTest, IsPressedWhenAllAreHeldAndReleasedWhenNoneIs) {
  InputMap map;
  map.m_actions = {{.m_id = Dodge}, {.m_id = Attack}};
  map.m_bindings = {{.m_id = 1, .m_action = Dodge, .m_element = Element::A},
                    {.m_id = 2, .m_action = Attack, .m_element = Element::B}};
  Device device;
  Input input(device, map);
  ComboButton chord, none;
  chord.CreateComboButton({Dodge, Attack});

  const struct {
    const char *m_keys, *m_chord, *m_none;  // P: pressed, R: released; lower-case letters: since this frame
  } frames[] = {{"0 A down", "R", "pP"}, {"0 B down", "pP", "P"}, {"", "P", "rR"},        {"0 A up", "P", "pP"},
                {"0 A down", "P", "P"},  {"0 A up", "P", "rR"},   {"0 B up", "rR", "pP"}, {"", "R", "P"}};
  const auto state = [](const ComboButton& button) {
    return std::string(button.IsJustPressed() ? "p" : "") + (button.IsPressed() ? "P" : "") +
           (button.IsJustReleased() ? "r" : "") + (button.IsReleased() ? "R" : "");
  };
  double now = 0;
  for (const auto& frame : frames) {
    InputScript keys(frame.m_keys);
    input.AddSource(keys);
    input.Update(++now);
    input.RemoveSource(keys);
    chord.UpdateButtons(input);
    none.UpdateButtons(input);
    EXPECT_EQ(state(chord), frame.m_chord) << now;
    EXPECT_EQ(state(none), frame.m_none) << now;
  }
}

}  // namespace
