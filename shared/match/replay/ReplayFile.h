#pragma once
#include "engine/data/Bytes.h"

namespace Zanter {
using namespace Engine;

struct ArenaStartConfig;
struct TableSizes;

/// Where a match was played, in which mode and by whom: what its replay file holds.
Buffer WriteReplayFile(const ArenaStartConfig& match);

/// The file may come from anybody. False when it is no whole replay, or names what this build doesn't have.
[[nodiscard]] bool ReadReplayFile(Bytes file, const TableSizes& tables, ArenaStartConfig& match);

}  // namespace Zanter
