#pragma once

namespace Zanter {

/// From now on, `lastWords` runs when the process crashes or aborts, on the thread that does. It may find any lock
/// taken and memory in disorder. Then the signal goes its usual way, to a debugger or a core dump.
void BeforeFatalSignals(void (*lastWords)());

}  // namespace Zanter
