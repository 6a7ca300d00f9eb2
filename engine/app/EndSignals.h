#pragma once

namespace Engine {

/// From now on Ctrl+C, a shutdown of the system and the closing of the terminal no longer kill the program, which asks
/// IsAskedToEnd instead and ends in order. A program started with `nohup` stays when the terminal closes.
void CatchEndSignals();
bool IsAskedToEnd();

}  // namespace Engine
