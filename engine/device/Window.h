#pragma once
#include "engine/device/Device.h"

namespace Engine {

/// A device with a window and what is plugged in, ready for OpenGL 4.5 on this thread. None without a display; throws
/// when there is one that can't be drawn on.
std::unique_ptr<Device> OpenWindow(const DeviceOptions&);

}  // namespace Engine
