#pragma once
#include "engine/world/Routine.h"

namespace Engine {

/// Software drivers allocate and free a vertex buffer for every draw call. By default the C library hands that memory
/// back to the system each time, and the page faults of the next call cost more than all the drawing. From now on it
/// keeps it, in one heap for all threads: what a worker has freed serves the others.
void KeepFreedMemory();

/// The first write to fresh memory costs milliseconds for each megabyte, far more than filling it. This has another
/// thread see to it that the next twelve that are allocated have been written before. For work that is about to keep
/// about as much.
Routine WarmHeap();

}  // namespace Engine
