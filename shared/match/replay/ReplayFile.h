#pragma once
#include "engine/data/Bytes.h"

namespace Zanter {
using namespace Engine;

struct ArenaStartConfig;
struct TableSizes;

/// Writes the arena, the game mode and the players of a match in the format of a replay file.
Buffer WriteReplayFile(const ArenaStartConfig& match);

/// Reads a replay file, which may come from an untrusted source. Returns false if it is incomplete, or refers to
/// content that this build doesn't have.
[[nodiscard]] bool ReadReplayFile(Bytes file, const TableSizes& tables, ArenaStartConfig& match);

}  // namespace Zanter
