#pragma once
#include "shared/netcode/ticks/ControlInputClass.h"

namespace Zanter {

/// Returns a command with the precision that is used for simulation. The server receives rounded values, so the client
/// must simulate with the same rounded values, or the two would drift apart. The stick's direction in world space isn't
/// sent. Client and server both calculate it here.
ControlInputClass GetSimulatedCommand(const ControlInputClass& command);

}  // namespace Zanter
