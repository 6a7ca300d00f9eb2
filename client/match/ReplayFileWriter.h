#pragma once
#include "engine/content/Files.h"

namespace Zanter {
using namespace Engine;

struct ArenaStartConfig;

/// Keeps where and by whom a match was played, in the player's own folder. ReplayFileReader reads it.
Files::Result WriteReplayFile(const Files& files, const ArenaStartConfig& match);

}  // namespace Zanter
