/*
 * Fills in the player's ladder, level, points and tier bar from the saved progression and the
 * progression scale, and can let the bar run up to its new value after a short pause.
 */
#include "client/flow/menus/UIProgressionWidget.h"

#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/Main.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {

void UIProgressionWidget::Describe(Schema<UIProgressionWidget>& schema) {
  using T = UIProgressionWidget;
  schema.Fields<&T::m_ladder, &T::m_level, &T::m_points, &T::m_track, &T::m_fill>();
}

void UIProgressionWidget::Initialize(bool isAnimated) {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  const Progression::ProgressionCalculator& scale = Main::Instance->PlayerStatsTracker().ProgressionCalculator();
  if (!slots || !scale.ProgressionConfiguration()) {
    return Logs::LogError(Logs::Cat::UI, "UIProgressionWidget - ProgressionData or ProgressionConfiguration was NULL");
  }
  const int64_t most = scale.GetMaxNumberOfTrophyPoints();
  // Both totals are kept within the scale, so that the lookups below stay between its first and
  // last point.
  const int64_t points = std::clamp<int64_t>(slots->Progression().m_CurrentTrophyPoints, 0, most);
  const int64_t before = std::clamp<int64_t>(slots->Progression().m_PreviousTrophyPoints, 0, most);
  const Progression::ProgressionStep& step = *scale.GetProgressionStep(points);
  m_ladder->SetText(Tessaryn::Localization::LocalizationDB::Localize(
      scale.ProgressionConfiguration()->m_Ladders[size_t(step.m_LadderIndex)].m_Id));
  m_level->SetText(std::to_string(step.m_Level));
  m_points->SetText(std::to_string(points));
  // At the very top there is nothing left to fill towards, so the bar is one full segment.
  // Elsewhere it has at least one, even if the level counts no tiers.
  m_track->m_segments = m_fill->m_segments = points == most ? 1 : std::max(scale.GetLevel(step).m_TiersCount, 1);
  m_fill->m_fill = points == most ? 1 : scale.GetLevelCompletion(points);
  // The bar shows the present level only, so after a change of level it starts from empty.
  const bool isSameLevel = scale.GetProgressionStep(before)->m_Level == step.m_Level;
  if (isAnimated && before != points) Run(RunUp(isSameLevel ? scale.GetLevelCompletion(before) : 0, m_fill->m_fill));
}

Routine UIProgressionWidget::RunUp(float from, float to) {
  constexpr float Pause = 0.5f, Length = 1;  // seconds
  for (float elapsed = 0; elapsed < Pause + Length; elapsed += GetWorld().GetTime().RealDelta()) {
    // During the pause the difference is negative and the bar rests at its start. At 1 second it
    // stands halfway: (1 - 0.5) / 1.
    m_fill->m_fill = Lerp(from, to, Max(elapsed - Pause, 0) / Length);
    co_await NextFrame();
  }
  // The last pass of the loop can fall short of the end, for example 0.98 of the way at 1.48
  // seconds.
  m_fill->m_fill = to;
}

}  // namespace Zanter
