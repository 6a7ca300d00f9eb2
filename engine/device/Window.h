#pragma once
#include "engine/device/Device.h"

namespace Engine {

/// A device with a window and what is plugged in, ready for OpenGL 4.5 on this thread. None without a display; throws
/// when there is one that can't be drawn on.
std::unique_ptr<Device> OpenWindow(const DeviceOptions&);

/// Waits until the player has closed the dialog. For what keeps the game from starting: nobody who has clicked an icon
/// sees its log. Needs a display, but no graphics driver.
void ShowErrorBox(const std::string& title, std::string text);

}  // namespace Engine
