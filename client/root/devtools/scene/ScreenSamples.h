#pragma once
#include <any>
#include <cstdint>

// Sample data for the UI test scene, which shows screens outside their normal context.

namespace Engine {
class Content;
}

namespace Zanter {

class DataManager;
enum class ScreenType : int32_t;

/// Returns a sample of the `info` that the screen expects (see BaseScreen::Initialize). Empty if it expects none.
std::any SampleInfoOf(ScreenType screen, Engine::Content& content);

/// Stores the results of a sample match with three teams, which the player's team has won.
void RecordSampleMatch(DataManager& data);

}  // namespace Zanter
