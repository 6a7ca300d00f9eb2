#pragma once
#include "shared/netcode/ticks/ControlInputClass.h"

namespace Zanter {

/// A command as pawns simulate it. The server gets it with the few digits that travel, so the player's own client must
/// use no more of them, or both ends drift apart. Where the stick points in the world doesn't travel: both find it
/// here.
ControlInputClass GetSimulatedCommand(const ControlInputClass& command);

}  // namespace Zanter
