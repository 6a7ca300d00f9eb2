#pragma once
#include "engine/type/Enum.h"

namespace Engine {

/// Kinds of input devices. All on-screen controls together count as one controller of the kind Custom.
enum class ControllerKind : uint8_t { Keyboard = 0, Mouse = 1, Joystick = 2, Custom = 20 };

/// All keys, buttons and axes of all devices, such as `Space`, `MouseLeft` or `PadLeftX`. Keys are named by their
/// position on an American keyboard, regardless of their labels. The elements `Control0` to `Control31` are set by
/// on-screen controls; the game defines their meaning.
enum class Element : uint16_t {
  None = 0,

  // Keys have the numbers of the USB HID standard.
  // clang-format off
  A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
  Enter, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
  Semicolon = 51, Quote, Backquote, Comma, Period, Slash, CapsLock,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  PrintScreen, ScrollLock, Pause, Insert, Home, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
  NumLock, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
  Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0, KeypadPeriod,
  BesideLeftShift, Menu,
  LeftControl = 224, LeftShift, LeftAlt, LeftSystem, RightControl, RightShift, RightAlt, RightSystem,

  // Mouse movement is in pixels, and wheel movement in notches. Right and up are positive.
  MouseLeft = 256, MouseRight, MouseMiddle, MouseBack, MouseForward, MouseX, MouseY, MouseWheelX, MouseWheel,

  // Sticks have values from -1 to 1, where right and up are positive. Triggers have values from 0 to 1.
  PadA = 272, PadB, PadX, PadY, PadSelect, PadHome, PadStart, PadLeftStick, PadRightStick, PadLeftShoulder,
  PadRightShoulder, PadUp, PadDown, PadLeft, PadRight,
  PadLeftX, PadLeftY, PadRightX, PadRightY, PadLeftTrigger, PadRightTrigger,

  Control0 = 304, Control1, Control2, Control3, Control4, Control5, Control6, Control7, Control8, Control9, Control10,
  Control11, Control12, Control13, Control14, Control15, Control16, Control17, Control18, Control19, Control20,
  Control21, Control22, Control23, Control24, Control25, Control26, Control27, Control28, Control29, Control30,
  Control31,
  // clang-format on
};
inline constexpr int ElementCount = int(Element::Control31) + 1;
constexpr EnumSpan SpanOf(Element) { return {0, ElementCount - 1}; }

constexpr ControllerKind KindOf(Element e) {
  return e < Element::MouseLeft  ? ControllerKind::Keyboard
         : e < Element::PadA     ? ControllerKind::Mouse
         : e < Element::Control0 ? ControllerKind::Joystick
                                 : ControllerKind::Custom;
}
/// Returns whether the value is a movement since the last frame, so that it is 0 while the device rests.
constexpr bool IsMovement(Element e) { return e >= Element::MouseX && e <= Element::MouseWheel; }
/// Returns whether the element has continuous values, unlike a key or button. On-screen controls don't count.
constexpr bool IsAxis(Element e) { return IsMovement(e) || (e >= Element::PadLeftX && e <= Element::PadRightTrigger); }

}  // namespace Engine
