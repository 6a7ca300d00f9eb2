/*
 * Turns trophy points into ladders, levels and tiers, and draws them as bars. A level container
 * builds one bar for each tier and passes the points on to them, and each bar works out its own
 * share. UIProgressionWidget shows a single level and moves its points towards the goal tier by
 * tier, changing the level on the way. PopupProgression lists the levels of all ladders at the
 * player's current points. A container needs Initialize before SetFillAmount, because the tiers
 * and their ranges come from there.
 */
#include "client/flow/postmatch/ProgressionScreens.h"

#include "client/flow/screens/ScreenManager.h"
#include "client/foundation/events/UIEvents.h"
#include "client/online/core/OnlineManager.h"
#include "client/online/profile/PlayerSlotModule.h"
#include "client/online/progression/PlayerStatsTracker.h"
#include "client/startup/boot/Main.h"
#include "client/startup/logging/Logs.h"
#include "client/ui_toolkit/localization/LocalizationDB.h"
#include "client/ui_toolkit/widgets/ZanterButton.h"
#include "engine/canvas/drawing/Image.h"
#include "engine/canvas/text/Label.h"
#include "engine/text/Strings.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {
namespace {

constexpr int32_t TierLine = 374, LevelOfLadderLine = 2602;

const Progression::ProgressionCalculator& Scale() {
  return Main::Instance->PlayerStatsTracker().ProgressionCalculator();
}

/// None while nobody is signed in, and when the game has no progression.
const PlayerSlot::ProgressionData* PlayersProgression() {
  PlayerSlotModule* slots = OnlineManager::Current()->PlayerSlotModule();
  return slots && Scale().ProgressionConfiguration() ? &slots->Progression() : nullptr;
}

/// The end of the scale belongs to the last level.
Progression::ProgressionStep LevelAt(int64_t points) {
  // The result is dereferenced, so the points are first kept within the scale. With a maximum of
  // 1000, 1000 points are looked up as 999, and negative points as 0.
  Progression::ProgressionStep step =
      *Scale().GetProgressionStep(std::clamp<int64_t>(points, 0, Scale().GetMaxNumberOfTrophyPoints() - 1));
  // Levelling the tier makes all points of a level give an equal step, so that callers can compare
  // levels with ==.
  step.m_Tier = 1;
  return step;
}

}  // namespace

void ShowUnlockIcon(Image& image, const UnlockData& unlock) {
  image.GetNode().SetActive(unlock.m_Type != UnlockData::UnlockType::None);
  // An unlock without a character gets the shirt icon.
  const std::string icon = unlock.m_CharacterUnlocked ? LowerCase(NameOf(unlock.m_CharacterUnlocked->m_PawnWeaponClass))
                                                      : std::string("tshirt-crew");
  image.m_sprite = image.GetWorld().Get<Content>()->Load<Sprite>("Sprites/Icons/" + icon);
}

// Tiers and levels ---------------------------------------------------------------------------------------------------

void UIProgressionBarItemContainer::Initialize(int32_t tier, int64_t begin, int64_t end) {
  m_begin = begin;
  m_end = end;
  m_ItemText->SetText(LocalizationDB::LocalizeFormat(TierLine, tier));
  m_TrophyPoints->SetText(std::to_string(end));
}

void UIProgressionBarItemContainer::SetFillAmount(double trophyPoints) {
  // For a tier from 200 to 300, 250 points give 0.5. 150 points give -0.5, drawn as empty, and 340
  // give 1.4, drawn as full. The end must lie above the beginning, or this divides by zero.
  const double fill = (trophyPoints - double(m_begin)) / double(m_end - m_begin);
  m_fill->m_fill = float(std::clamp(fill, 0.0, 1.0));
  // The upper bound is excluded, so at 300 points the number stands on the tier that begins there
  // and not also on the one that ends there.
  m_CurrentTrophyPoints->SetText(fill >= 0 && fill < 1 ? std::to_string(int64_t(trophyPoints)) : "");
}

void UIProgressionBarItemContainer::Describe(Schema<UIProgressionBarItemContainer>& schema) {
  using T = UIProgressionBarItemContainer;
  schema.Fields<&T::m_ItemText, &T::m_TrophyPoints, &T::m_CurrentTrophyPoints, &T::m_fill>();
}

void UIProgressionLevelContainer::Initialize(int32_t ladderIndex, int32_t level) {
  // Ladders count from 0 but levels from 1, hence the subtraction below. An index outside the
  // configuration throws.
  const Progression::Ladder& ladder = Scale().ProgressionConfiguration()->m_Ladders.at(size_t(ladderIndex));
  const Progression::Level& data = ladder.m_Levels.at(size_t(level - 1));
  m_Title->SetText(LocalizationDB::LocalizeFormat(LevelOfLadderLine, LocalizationDB::Localize(ladder.m_Id), level));

  // The widget uses one container for successive levels, so the tiers of the previous one have to
  // go first.
  for (const auto& tier : std::exchange(m_tiers, {})) DestroyNow(tier->GetNode());
  // m_end serves as a running border. A level that starts at 200 with three tiers of 100 points
  // gets 200 to 300, 300 to 400 and 400 to 500, and m_end is left at 500, the end of the level.
  m_end = Scale().GetTrophyPoints(ladderIndex, level, 1);
  for (int32_t tier = 1; tier <= data.m_TiersCount; ++tier) {
    m_tiers.push_back(GetWorld().Instantiate(m_TierTemplate, {.m_parent = m_ProgressionContainer}));
    m_tiers.back()->Initialize(tier, m_end, m_end + data.m_RankingTrophyPointsPerTier);
    m_end += data.m_RankingTrophyPointsPerTier;
  }
  const bool isLast = m_end >= Scale().GetMaxNumberOfTrophyPoints();
  // The points at the end of this level already belong to the next one, so the icon shows what
  // reaching that level unlocks. The last level has none after it and passes an empty unlock.
  ShowUnlockIcon(*m_UnlockImage, isLast ? UnlockData{} : Scale().GetLevel(LevelAt(m_end)).m_UnlockData);
}

void UIProgressionLevelContainer::SetFillAmount(double trophyPoints) {
  for (const auto& tier : m_tiers) tier->SetFillAmount(trophyPoints);
  m_LockIcon->SetActive(trophyPoints < double(m_end));
}

void UIProgressionLevelContainer::Describe(Schema<UIProgressionLevelContainer>& schema) {
  using T = UIProgressionLevelContainer;
  schema.Fields<&T::m_Title, &T::m_TierTemplate, &T::m_ProgressionContainer, &T::m_LockIcon, &T::m_UnlockImage>();
}

// UIProgressionWidget ------------------------------------------------------------------------------------------------

void UIProgressionWidget::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, true, 1000);
  LocalizationDB::OnActiveLanguageChanged.Add(Bind<&UIProgressionWidget::OnLanguageChanged>(this));
}

// The event is static and outlives the widget, so a handler left behind would be called on a
// destroyed object.
void UIProgressionWidget::OnDestroying() { LocalizationDB::OnActiveLanguageChanged.RemoveAllOf(this); }

// Builds the texts again in the new language. A running animation is cut short and the bar jumps
// to its goal.
void UIProgressionWidget::OnLanguageChanged(LanguageID) { Initialize(false); }

void UIProgressionWidget::OpenPopupProgression() { ScreenManager::Get()->OpenScreen(ScreenType::PopupProgression); }

void UIProgressionWidget::Initialize(bool isAnimated) {
  const PlayerSlot::ProgressionData* progression = PlayersProgression();
  if (!progression) {
    return Logs::LogError(Logs::Cat::UI, "UIProgressionWidget - ProgressionData or ProgressionConfiguration was NULL");
  }
  m_goal = std::min(progression->m_CurrentTrophyPoints, Scale().GetMaxNumberOfTrophyPoints());
  // Capped by the goal, so the bar does not run backwards: with 900 points before and 850 now, it
  // starts and stays at 850.
  m_shownPoints = double(isAnimated ? std::min(progression->m_PreviousTrophyPoints, m_goal) : m_goal);
  m_speed = 0;
  // Forces Show to build the level again even if it is the same one, which a change of language
  // needs.
  m_shownLevel.reset();
  Show();
}

void UIProgressionWidget::PlayProgressWidgetAnimation() {
  if (m_speed > 0) return Logs::LogWarning(Logs::Cat::UI, "Progress bar animation is already running.");
  BeginTier();
}

void UIProgressionWidget::BeginTier() {
  m_speed = 0;
  if (m_shownPoints >= double(m_goal)) return;
  // The way is cut at each milestone. From 250 to 430 points with milestones at 300 and 400, the
  // legs are 250 to 300, 300 to 400 and 400 to 430. Each takes AnimationDuration, so a short leg
  // moves more slowly, and each fires its own start and finish events.
  m_tierGoal = std::min(m_goal, Scale().GetNextTrophyPointsMilestone(int64_t(m_shownPoints)));
  m_speed = (double(m_tierGoal) - m_shownPoints) / AnimationDuration;
  EventsContainer::UI::FireProgressionAnimationStart();
}

void UIProgressionWidget::OnUpdate(float deltatime) {
  if (m_speed <= 0) return;
  // A long frame would overshoot the leg. The cap makes the points land exactly on its goal, which
  // the test below relies on.
  m_shownPoints = std::min(m_shownPoints + m_speed * deltatime, double(m_tierGoal));
  Show();
  if (m_shownPoints < double(m_tierGoal)) return;
  EventsContainer::UI::FireProgressionAnimationFinished();
  // Starts the next leg, or leaves the speed at 0 when the goal is reached, which ends the
  // updates.
  BeginTier();
}

void UIProgressionWidget::Show() {
  const Progression::ProgressionStep level = LevelAt(int64_t(m_shownPoints));
  // Stores the new level and compares the old one with it, so the tiers are rebuilt when the level
  // changes and not in every frame. After a reset the old value is empty and differs from any
  // level.
  if (std::exchange(m_shownLevel, level) != level) {
    m_CurrentLevelContainer->Initialize(level.m_LadderIndex, level.m_Level);
  }
  // Comes after the rebuild, since new tiers have no fill yet.
  m_CurrentLevelContainer->SetFillAmount(m_shownPoints);
}

void UIProgressionWidget::Describe(Schema<UIProgressionWidget>& schema) {
  schema.Fields<&UIProgressionWidget::m_CurrentLevelContainer>();
  schema.Calls<&UIProgressionWidget::OpenPopupProgression>();
}

// PopupProgression ---------------------------------------------------------------------------------------------------

void PopupProgression::Initialize(const std::any& info, ScreenType type, Ref<Camera> uiCamera) {
  BaseScreen::Initialize(info, type, uiCamera);
  const PlayerSlot::ProgressionData* progression = PlayersProgression();
  if (!progression) return Logs::LogError(Logs::Cat::GAMEPLAY, "PopupProgression - Missing Progression Data");
  const int64_t points = progression->m_CurrentTrophyPoints;
  const auto& ladders = Scale().ProgressionConfiguration()->m_Ladders;
  for (int32_t ladder = 0; ladder < int32_t(ladders.size()); ++ladder) {
    for (int32_t level = 1; level <= int32_t(ladders[size_t(ladder)].m_Levels.size()); ++level) {
      const auto line = GetWorld().Instantiate(m_Level, {.m_parent = m_ProgressionContent});
      line->Initialize(ladder, level);
      // Every line gets the same total: levels already passed show full, later ones empty and
      // locked.
      line->SetFillAmount(double(points));
      // The list scrolls to what is selected.
      if (LevelAt(points) == Progression::ProgressionStep{ladder, level}) {
        SetFirstSelectableSelected(line->GetNode().Find<Widget>());
      }
    }
  }
}

bool PopupProgression::BackInternal() {
  Close();
  return true;
}

void PopupProgression::Describe(Schema<PopupProgression>& schema) {
  schema.Fields<&PopupProgression::m_Level, &PopupProgression::m_ProgressionContent>();
}

}  // namespace Zanter
