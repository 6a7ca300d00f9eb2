#pragma once
#include "engine/log/LogListener.h"

#include <malloc.h>

/// Returns how many bytes the program has allocated, without those that the log's thread needs for the entries of
/// earlier tests.
inline size_t AllocatedBytes() {
  Engine::FlushErrorStream();
  return ::mallinfo2().uordblks;
}
