#pragma once
#include "engine/event/Event.h"

namespace Zanter {

enum class ScreenType : int32_t;

/// Reports to analytics how long the player stayed on each screen. Times are seconds of real time since the program
/// started.
class ScreenManagerMonitor {
public:
  /// Arguments: the screen that was left, the screen that was entered, and the whole seconds spent on the former.
  Engine::Event<ScreenType, ScreenType, int32_t> ScreenChanged;

  void OnNewScreenReady(ScreenType screenType, double now);
  /// Sends the last report when the program ends.
  void Terminate(double now) { SendTransitionData({}, now); }

private:
  bool IgnoreScreen(ScreenType screenType) const;
  void SendTransitionData(ScreenType nextScreenType, double now);

  double m_OpeningTime = 0;
  ScreenType m_PreviousScreenType{};
};

}  // namespace Zanter
