#pragma once
#include "engine/text/Format.h"

#include <array>
#include <ostream>
#include <string>
#include <vector>

/// Describes how a player performs each action on one kind of device. Actions are lines of an InputScript without their
/// times. A test for another device only needs other Controls.
struct Controls {
  struct Gesture {
    std::vector<std::string> m_begin, m_end;
  };
  static Gesture Button(const std::string& element) { return {{element + " down"}, {element + " up"}}; }
  static Gesture Axis(const std::string& element) { return {{element + " 1"}, {element + " 0"}}; }

  std::string m_name;
  Gesture m_forward, m_lock, m_attack, m_block, m_dodge, m_sprint;
  std::array<Gesture, 3> m_powers;
  // Returns a script that turns to the right by up to 45 degrees in half a second.
  std::string (*m_turn)(float degrees);
  std::string m_choose;            // presses the selected button of a screen; empty for touch
  bool m_isSprintToggled = false;  // if true, a second press ends sprinting instead of releasing the button

  friend void PrintTo(const Controls& controls, std::ostream* out) { *out << controls.m_name; }

  static Controls KeysAndMouse() {
    return {"Keys",
            Button("W"),
            Button("R"),
            Button("E"),
            Button("Q"),
            Button("Space"),
            Button("LeftShift"),
            {Button("Digit1"), Button("Digit2"), Button("Digit3")},
            [](float degrees) {
              return Engine::Format(
                  "0 mouse 0.4 0.6\n0.1 MouseLeft down\n0.2 mouse {0} 0.6\n0.3 mouse {1} 0.6\n0.4 MouseLeft up",
                  0.4f + degrees / 450, 0.4f + degrees / 180);
            },
            "Enter"};
  }
  /// Returns the gesture of a finger that touches this position, and moves by three pixels as real fingers do.
  static Gesture Finger(int finger, float x, float y) {
    constexpr float Shake = 3.0f / 1280;
    return {{Engine::Format("finger {0} down {1} {2}", finger, x, y),
             Engine::Format("finger {0} at {1} {2}", finger, x + Shake, y)},
            {Engine::Format("finger {0} up", finger)}};
  }
  /// The left thumb is finger 1.
  static Controls Touch() {
    return {"Touch",
            Finger(1, 0.128f, 0.28f),
            Finger(2, 0.95f, 0.494f),
            Finger(2, 0.933f, 0.176f),
            Finger(2, 0.84f, 0.113f),
            Finger(2, 0.767f, 0.113f),
            {{"finger 1 at 0.128 0.35"}, {"finger 1 at 0.128 0.28"}},
            {Finger(2, 0.842f, 0.248f), Finger(2, 0.885f, 0.346f), Finger(2, 0.95f, 0.365f)},
            [](float degrees) {
              return Engine::Format(
                  "0 finger 2 down 0.4 0.6\n0.1 finger 2 at {0} 0.6\n0.2 finger 2 at {1} 0.6\n0.3 finger 2 up",
                  0.4f + degrees / 450, 0.4f + degrees / 180);
            }};
  }
  static Controls Pad() {
    return {"Pad",
            Axis("PadLeftY"),
            Button("PadRightStick"),
            Axis("PadRightTrigger"),
            Axis("PadLeftTrigger"),
            Button("PadA"),
            Button("PadLeftStick"),
            {Button("PadX"), Button("PadY"), Button("PadB")},
            [](float degrees) {
              return Engine::Format("0 PadRightX {0}\n{1} PadRightX 0", degrees < 0 ? -1 : 1, std::abs(degrees) / 196);
            },
            "PadA",
            true};
  }
};
