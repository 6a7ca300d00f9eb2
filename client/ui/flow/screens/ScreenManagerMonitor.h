#pragma once
#include "engine/event/Event.h"
#include "shared/ui_toolkit/data/ScreenType.h"

namespace Zanter {

/// Tells analytics how long the player stayed on which screen. Times are real seconds since start-up.
class ScreenManagerMonitor {
public:
  /// The screen that was left, the one that was entered, and the whole seconds spent on the first.
  Engine::Event<ScreenType, ScreenType, int32_t> ScreenChanged;

  void OnNewScreenReady(ScreenType screenType, double now);
  /// The last report, when the program ends.
  void Terminate(double now) { SendTransitionData(ScreenType::None, now); }

private:
  bool IgnoreScreen(ScreenType screenType) const;
  void SendTransitionData(ScreenType nextScreenType, double now);

  double m_OpeningTime = 0;
  ScreenType m_PreviousScreenType = ScreenType::None;
};

}  // namespace Zanter
