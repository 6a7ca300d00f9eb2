#include "server/Pickups.h"

#include "client/match/arena/TriggerZone.h"
#include "server/ArenaPlan.h"
#include "server/Lineup.h"
#include "tests/client/GameContent.h"

#include <gtest/gtest.h>

using namespace Zanter;
using namespace Zanter::Server;

namespace {

TEST(PickupsTest, WhatIsTakenComesBackAfterAWhile) {
  GameContent content;
  const ContentTables tables(content);
  const ArenaPlan arena(tables, "Map_Yard");
  const MatchOrder order{.m_Players = std::vector<Seat>(1), .m_Bots = BotSpawnMode::Disabled};
  Lineup lineup(order, 3);
  lineup.SetUp({}, {});
  Pickups pickups(arena, lineup);
  const std::vector<Ref<Pickable>> things = arena.Scene()->FindAll<Pickable>();
  ASSERT_GT(things.size(), 1u);

  Vec3& skater = lineup.Pawns()[0]->m_position;
  const auto isThere = [&](size_t thing) { return things[thing]->NetworkedProperties().m_IsActive; };
  const auto play = [&](float seconds) {
    for (int tick = 0; tick < int(seconds * 60); ++tick) pickups.Play(1.0f / 60);
  };
  skater = {};
  play(1);
  EXPECT_TRUE(isThere(0));
  skater = things[0]->GetNode().Position();
  play(0.1f);
  EXPECT_FALSE(isThere(0));
  EXPECT_TRUE(isThere(1));
  skater = {};
  play(things[0]->Cooldown() - 0.5f);
  EXPECT_FALSE(isThere(0));
  play(1);
  EXPECT_TRUE(isThere(0));
}

}  // namespace
