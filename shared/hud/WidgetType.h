#pragma once
#include <cstdint>

namespace Zanter {

/// Widgets of the HUD that scripts can show and hide.
enum class WidgetType : int32_t {
  GameTimer,
  ScoreWidget,
  Swipepad,
  Attackpad,
  Scoreboard,
  ControlZones,
  PlayerAbilities,
  Dodge,
  Block,
  ObjectiveLogWidget,
  TargetLock,
  Camera,
  KillFeed,
  RecapWidget,
  GameModeStory,
  RespawnWidget,
};

}  // namespace Zanter
