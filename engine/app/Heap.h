#pragma once
#include "engine/world/Routine.h"

namespace Engine {

/// Makes the C library keep freed memory, in one heap for all threads. Software drivers allocate and free a vertex
/// buffer for each draw call. By default, that memory is returned to the system each time, and the page faults of the
/// next allocation take longer than the drawing itself.
void KeepFreedMemory();

/// Writes to 12 MB of free memory on another thread, so that the next allocations of this size are fast. The first
/// write to new memory takes milliseconds for each megabyte. Run this before work that allocates about as much.
Routine WarmHeap();

}  // namespace Engine
