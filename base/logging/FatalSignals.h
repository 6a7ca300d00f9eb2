#pragma once

namespace Zanter {

/// Registers a function that runs when the process crashes or aborts, on the thread that does so. At that time any lock
/// may be held and memory may be corrupted. Afterwards the signal is handled as usual, for example by a debugger or
/// with a core dump.
void BeforeFatalSignals(void (*callback)());

}  // namespace Zanter
