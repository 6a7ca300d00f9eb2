#include "client/ui/flow/screens/ScreenManagerMonitor.h"
#include "client/game/telemetry/events/AnalyticsReporter.h"
#include "shared/ui_toolkit/data/ScreenType.h"

#include <algorithm>

namespace Zanter {

bool ScreenManagerMonitor::IgnoreScreen(ScreenType screenType) const {
  using enum ScreenType;
  constexpr ScreenType IgnoredScreens[] = {Notification, Scoreboard, PopupObjective, PopupModal, PopupAnimatedOverlay};
  return screenType == m_PreviousScreenType || std::ranges::count(IgnoredScreens, screenType);
}

void ScreenManagerMonitor::OnNewScreenReady(ScreenType screenType, double now) {
  if (!IgnoreScreen(screenType)) SendTransitionData(screenType, now);
}

void ScreenManagerMonitor::SendTransitionData(ScreenType nextScreenType, double now) {
  const auto seconds = int32_t(now - std::exchange(m_OpeningTime, now));
  const ScreenType previous = std::exchange(m_PreviousScreenType, nextScreenType);
  if (auto* analytics = AnalyticsReporter::Current()) analytics->SendPlayerMenu(previous, nextScreenType, seconds);
  ScreenChanged.Raise(previous, nextScreenType, seconds);
}

}  // namespace Zanter
