#pragma once
#include "shared/ui_toolkit/data/ScreenType.h"

#include <any>

// What the UI test scene makes up for screens that are shown out of their place.

namespace Engine {
class Content;
}

namespace Zanter {

class DataManager;

/// The argument to open a screen with; empty for those that need none.
std::any SampleInfoOf(ScreenType screen, Engine::Content& content);

/// Leaves the records of an ended match of three teams, which the player's team has won.
void RecordSampleMatch(DataManager& data);

}  // namespace Zanter
