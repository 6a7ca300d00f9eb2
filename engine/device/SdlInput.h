#pragma once
#include "engine/device/InputEvent.h"

#include <map>

union SDL_Event;
struct _SDL_GameController;  // NOLINT(bugprone-reserved-identifier): a name of SDL

namespace Engine {

/// Converts SDL's events of keyboard, mouse, fingers and gamepads to InputEvents. Opens gamepads when they are plugged
/// in.
class SdlInput {
public:
  ~SdlInput();
  void Translate(const SDL_Event&, double time, std::vector<InputEvent>& to);

  int m_pressedAtX = 0, m_pressedAtY = 0;  // where the left mouse button was pressed last, in the window's own units

private:
  struct Pad {
    _SDL_GameController* m_opened;
    Vec2 m_sticks[2];  // raw values of the hardware
  };
  void AddPad(int index, InputEvent, std::vector<InputEvent>& to);
  void RemovePad(InputEvent, std::vector<InputEvent>& to);
  void MoveAxis(int axis, float value, InputEvent, std::vector<InputEvent>& to);

  std::map<int, Pad> m_pads;
};

}  // namespace Engine
