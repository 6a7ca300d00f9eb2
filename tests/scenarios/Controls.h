#pragma once
#include "engine/text/Format.h"

#include <array>
#include <ostream>
#include <string>
#include <vector>

/// How a player does things on one kind of device, as lines of an InputScript without their times. Another device
/// needs another of these, and nothing else.
struct Controls {
  struct Gesture {
    std::vector<std::string> m_begin, m_end;
  };
  static Gesture Button(const std::string& element) { return {{element + " down"}, {element + " up"}}; }
  static Gesture Axis(const std::string& element) { return {{element + " 1"}, {element + " 0"}}; }

  std::string m_name;
  Gesture m_forward, m_lock, m_attack, m_block, m_dodge, m_sprint;
  std::array<Gesture, 3> m_powers;
  std::string (*m_turn)(float degrees);  // a whole script: to the right, by up to 45, within half a second
  std::string m_choose;                  // what presses the selected button of a screen; nothing for fingers
  bool m_isSprintToggled = false;        // a second press ends it, not the release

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
  /// The left thumb is finger 1.
  static Controls Touch() {
    const auto thumb = [](const std::string& place) { return Gesture{{"finger 2 down " + place}, {"finger 2 up"}}; };
    return {"Touch",
            {{"finger 1 down 0.128 0.28"}, {"finger 1 up"}},
            thumb("0.95 0.494"),
            thumb("0.933 0.176"),
            thumb("0.84 0.113"),
            thumb("0.767 0.113"),
            {{"finger 1 at 0.128 0.35"}, {"finger 1 at 0.128 0.28"}},
            {thumb("0.842 0.248"), thumb("0.885 0.346"), thumb("0.95 0.365")},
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
