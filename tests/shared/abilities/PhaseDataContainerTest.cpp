#include "shared/abilities/phases/PhaseDataContainer.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

template <class T> T Phase(float from, float to) {
  T phase;
  phase.m_FullDuration = false;
  phase.m_TimeRange = {from, to};
  return phase;
}

TEST(PhaseDataContainerTest, PhasesIncludeTheirStartButNotTheirEnd) {
  const struct {
    BasePhaseData m_phase;
    float m_time;
    bool m_holds;
  } table[] = {
      {{}, -1, true},
      {Phase<BasePhaseData>(0.2f, 0.5f), 0.19f, false},
      {Phase<BasePhaseData>(0.2f, 0.5f), 0.2f, true},
      {Phase<BasePhaseData>(0.2f, 0.5f), 0.49f, true},
      {Phase<BasePhaseData>(0.2f, 0.5f), 0.5f, false},
      {Phase<BasePhaseData>(0.2f, -1), 0.2f, false},  // if a phase has no end, its start time is exclusive
      {Phase<BasePhaseData>(0.2f, -1), 0.2001f, true},
      {Phase<BasePhaseData>(0.2f, -1), 1000, true},
  };
  for (const auto& [phase, time, holds] : table) EXPECT_EQ(phase.IsInTimeRange(time), holds) << time;
}

TEST(PhaseDataContainerTest, TheEarlierOfTwoPhasesWins) {
  PhaseDataContainer container;
  const MovementPhaseData defaultMovement;
  const MovementPhaseData* movement = &defaultMovement;
  auto& phases = container.m_MovementPhaseOverride;
  EXPECT_EQ(container.GetPhaseOverride(phases, 0, movement), -1);
  phases = {Phase<MovementPhaseData>(0, 1), Phase<MovementPhaseData>(0.5f, 2)};
  EXPECT_EQ(container.GetPhaseOverride(phases, 3, movement), -1);
  EXPECT_EQ(movement, &defaultMovement);
  EXPECT_EQ(container.GetPhaseOverride(phases, 0.7f, movement), 0);
  EXPECT_EQ(movement, &phases[0]);
  EXPECT_EQ(container.GetPhaseOverride(phases, 1, movement), 1);
}

TEST(PhaseDataContainerTest, EachHandHasSeparateCollisionPhases) {
  PhaseDataContainer container;
  const auto find = [&](WeaponAnchors hand) { return container.GetCollisionPhaseIndexInTimeRange(hand, 0.5f); };
  EXPECT_EQ(find(WeaponAnchors::LeftAnchor), 2147483647);
  container.m_CollisionPhaseData = {Phase<CollisionPhaseData>(0, 1), Phase<CollisionPhaseData>(0, 1)};
  container.m_CollisionPhaseData[1].m_WeaponAnchor = WeaponAnchors::LeftAnchor;
  EXPECT_EQ(find(WeaponAnchors::RightAnchor), 0);
  EXPECT_EQ(find(WeaponAnchors::LeftAnchor), 1);
  EXPECT_EQ(container.GetCollisionPhaseOverrideData(2147483647), nullptr);
}

TEST(PhaseDataContainerTest, TagsAddUp) {
  PhaseDataContainer container;
  auto ranged = Phase<TagsPhaseData>(0.2f, 0.5f);
  ranged.m_Tags = AbilityTags::Power3;
  TagsPhaseData always;
  always.m_Tags = AbilityTags::Attacking | AbilityTags::Sprint;
  container.m_PhaseTags = {ranged, always};
  EXPECT_EQ(container.GetCurrentTags(0), always.m_Tags);
  EXPECT_EQ(container.GetCurrentTags(0.3f), always.m_Tags | ranged.m_Tags);
  EXPECT_EQ(container.GetAllPhasesTags(), always.m_Tags | ranged.m_Tags);
  EXPECT_EQ(container.GetCurrentCancelTags(0.3f), AbilityTags::None);
}

}  // namespace
