#pragma once
#include "engine/device/Device.h"

namespace Engine {

/// Opens a window with an OpenGL 4.5 context that is current on this thread, and the connected input devices. Returns
/// null if there is no display. Throws an exception if the display can't be drawn on.
std::unique_ptr<Device> OpenWindow(const DeviceOptions&);

/// Shows an error dialog and waits until the player has closed it. For errors that keep the game from starting, as a
/// player who clicked its icon doesn't see the log. From then on, Ctrl+C and other termination signals end the program
/// immediately. Needs a display, but no graphics driver.
void ShowErrorBox(const std::string& title, std::string text);

}  // namespace Engine
