#include "engine/device/SdlInput.h"

#include <SDL2/SDL.h>

#include <cmath>

namespace Engine {
namespace {

// Keys, gamepad buttons and gamepad axes are in the same order in SDL and in Element.
constexpr Element PadButton(int button) { return Element(int(Element::PadA) + button); }
constexpr Element PadAxis(int axis) { return Element(int(Element::PadLeftX) + axis); }
static_assert(Element(SDL_SCANCODE_RGUI) == Element::RightSystem);
static_assert(PadButton(SDL_CONTROLLER_BUTTON_DPAD_RIGHT) == Element::PadRight);
static_assert(PadAxis(SDL_CONTROLLER_AXIS_TRIGGERRIGHT) == Element::PadRightTrigger);

Element MouseButton(int button) {
  switch (button) {
    case SDL_BUTTON_LEFT: return Element::MouseLeft;
    case SDL_BUTTON_RIGHT: return Element::MouseRight;
    case SDL_BUTTON_MIDDLE: return Element::MouseMiddle;
    case SDL_BUTTON_X1: return Element::MouseBack;
    case SDL_BUTTON_X2: return Element::MouseForward;
    default: return Element::None;
  }
}

/// Converts pixels from the upper left corner of a window, as SDL reports them, to a fraction of the screen.
Vec2 ToScreenFraction(uint32_t window, int x, int y) {
  int width = 0, height = 0;
  SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, &height);
  return width > 0 && height > 0 ? Vec2{float(x) / float(width), 1 - float(y) / float(height)} : Vec2();
}

/// Dead zones of sticks and triggers, as these are never exactly at rest.
constexpr float StickDeadZone = 0.15f, TriggerDeadZone = 0.05f;
float ApplyDeadZone(float value, float size) {
  return value <= size ? 0 : std::fmin((value - size) / (1 - size), 1.0f);
}

}  // namespace

SdlInput::~SdlInput() {
  for (auto& [id, pad] : m_pads) SDL_GameControllerClose(pad.m_opened);
}

void SdlInput::Translate(const SDL_Event& event, double time, std::vector<InputEvent>& to) {
  InputEvent out;
  out.m_time = time;
  const auto change = [&](Element element, float value) {
    if (element == Element::None || (IsMovement(element) && value == 0)) return;
    out.m_kind = InputKind::Change;
    out.m_element = element;
    out.m_value = value;
    to.push_back(out);
  };
  const auto point = [&](uint32_t window, int x, int y) {
    out.m_kind = InputKind::Point;
    out.m_position = ToScreenFraction(window, x, y);
    to.push_back(out);
  };
  const auto finger = [&](InputKind kind) {
    out.m_kind = kind;
    out.m_device = int(event.tfinger.fingerId);
    out.m_position = {event.tfinger.x, 1 - event.tfinger.y};
    to.push_back(out);
  };

  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      if (event.key.keysym.scancode >= int(Element::MouseLeft)) return;  // ignore media keys
      out.m_repeated = event.key.repeat != 0;
      return change(Element(event.key.keysym.scancode), event.type == SDL_KEYDOWN);
    case SDL_TEXTEDITING:
      out.m_kind = InputKind::Unfinished;
      out.m_text = event.edit.text;
      return to.push_back(out);
    case SDL_TEXTINPUT:
      out.m_kind = InputKind::Text;
      out.m_text = event.text.text;
      return to.push_back(out);

    case SDL_MOUSEMOTION:
      change(Element::MouseX, float(event.motion.xrel));
      change(Element::MouseY, float(-event.motion.yrel));
      out.m_movement = {float(event.motion.xrel) / 1280, float(-event.motion.yrel) / 720};
      return point(event.motion.windowID, event.motion.x, event.motion.y);
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button == SDL_BUTTON_LEFT) {
        m_pressedAtX = event.button.x;
        m_pressedAtY = event.button.y;
      }
      [[fallthrough]];
    case SDL_MOUSEBUTTONUP:
      point(event.button.windowID, event.button.x, event.button.y);
      return change(MouseButton(event.button.button), event.type == SDL_MOUSEBUTTONDOWN);
    case SDL_MOUSEWHEEL:
      change(Element::MouseWheelX, event.wheel.preciseX);
      return change(Element::MouseWheel, event.wheel.preciseY);

    case SDL_FINGERDOWN: return finger(InputKind::FingerDown);
    case SDL_FINGERMOTION: return finger(InputKind::FingerMove);
    case SDL_FINGERUP: return finger(InputKind::FingerUp);

    case SDL_CONTROLLERDEVICEADDED: return AddPad(event.cdevice.which, out, to);
    case SDL_CONTROLLERDEVICEREMOVED: out.m_device = event.cdevice.which; return RemovePad(out, to);
    case SDL_CONTROLLERAXISMOTION:
      out.m_device = event.caxis.which;
      return MoveAxis(event.caxis.axis, float(event.caxis.value) / SDL_JOYSTICK_AXIS_MAX, out, to);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
      if (event.cbutton.button > SDL_CONTROLLER_BUTTON_DPAD_RIGHT) return;  // ignore paddles
      out.m_device = event.cbutton.which;
      return change(PadButton(event.cbutton.button), event.type == SDL_CONTROLLERBUTTONDOWN);
    default: return;
  }
}

void SdlInput::AddPad(int index, InputEvent out, std::vector<InputEvent>& to) {
  SDL_GameController* pad = SDL_GameControllerOpen(index);
  if (!pad) return;
  SDL_Joystick* joystick = SDL_GameControllerGetJoystick(pad);
  const int id = SDL_JoystickInstanceID(joystick);
  // SDL can report a gamepad twice.
  if (!m_pads.try_emplace(id, Pad{pad, {}}).second) return SDL_GameControllerClose(pad);

  char model[33];
  SDL_JoystickGetGUIDString(SDL_JoystickGetGUID(joystick), model, sizeof model);
  const char* name = SDL_GameControllerName(pad);
  out.m_kind = InputKind::PadAdded;
  out.m_device = id;
  out.m_text = name ? name : "";
  out.m_model = model;
  to.push_back(std::move(out));
}

void SdlInput::RemovePad(InputEvent out, std::vector<InputEvent>& to) {
  const auto pad = m_pads.find(out.m_device);
  if (pad == m_pads.end()) return;
  SDL_GameControllerClose(pad->second.m_opened);
  m_pads.erase(pad);
  out.m_kind = InputKind::PadRemoved;
  to.push_back(std::move(out));
}

void SdlInput::MoveAxis(int axis, float value, InputEvent out, std::vector<InputEvent>& to) {
  const auto pad = m_pads.find(out.m_device);
  if (pad == m_pads.end()) return;
  const auto change = [&](int of, float moved) {
    out.m_element = PadAxis(of);
    out.m_value = moved;
    to.push_back(out);
  };
  if (axis >= SDL_CONTROLLER_AXIS_TRIGGERLEFT) return change(axis, ApplyDeadZone(value, TriggerDeadZone));

  // The dead zone of a stick is a circle, so both axes change together. SDL's y axis points down.
  const int x = axis & ~1;
  Vec2& stick = pad->second.m_sticks[x / 2];
  stick[axis & 1] = axis == x ? value : -value;
  const Vec2 push = stick.Normalized() * ApplyDeadZone(stick.Length(), StickDeadZone);
  change(x, push.x);
  change(x + 1, push.y);
}

}  // namespace Engine
