#include "base/json/Json.h"
#include "shared/online/SessionPlayers.h"

#include <gmock/gmock.h>

using namespace Zanter;

namespace {

TEST(SessionPlayersTest, ReadsATeamWithTheOutfitsOfItsMembers) {
  std::optional<PlayerTeam> team = PlayerTeam::fromJson(R"({ "Name": "Owls", "Full": true, "OwnerID": "p1", "Members": [
      { "PlayerName": "Robin", "ProfileID": "p1", "MMR": 1200, "Custom": { "head": "cap", "skate": "" } } ] })");
  ASSERT_TRUE(team);
  EXPECT_EQ(std::tie(team->m_Name, team->m_Full, team->m_OwnerID), std::tuple("Owls", true, "p1"));
  ASSERT_EQ(team->m_Members.size(), 1u);
  EXPECT_EQ(team->m_Members[0].m_MMR, 1200);

  CustomizationData& worn = team->m_Members[0].m_Custom;
  worn.InstantiateCustomizationItemsList();
  EXPECT_THAT(worn.m_ListPlayerItems, testing::ElementsAre(testing::Pair("head", "cap")));
  EXPECT_THROW(worn.InstantiateCustomizationItemsList(), std::invalid_argument);
}

}  // namespace
