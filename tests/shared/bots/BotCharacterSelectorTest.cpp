#include "shared/bots/data/AISettings.h"
#include "shared/bots/data/BotCharacterSelector.h"
#include "shared/pawn/data/PawnUtils.h"

#include <gtest/gtest.h>

using namespace Zanter;

namespace {

TEST(BotCharacterSelectorTest, SelectsTheFirstSuitableOfficialBehaviour) {
  BehaviorData any, veteran, archer;
  for (BehaviorData* data : {&any, &veteran, &archer}) {
    data->m_AgentTypeAgnostic = data->m_BotLevelAgnostic = data->m_GameModeAgnostic = data->m_WeaponClassAgnostic =
        true;
  }
  veteran.m_BotLevelAgnostic = false;
  veteran.m_minLevel = BotDifficulty::Hard;
  veteran.m_teamId = 1;
  archer.m_WeaponClassAgnostic = false;
  archer.m_SupportedClasses = {WeaponClass::Archer};
  PawnUtils tables;
  tables.m_BehaviorData = AssetIds<BehaviorData>({&any, &veteran, &archer});
  AISettings settings;
  settings.m_OfficialBehaviorDatas = {nullptr, &archer, &veteran, &any};
  Random random;
  const BotCharacterSelector selector(tables, &settings, random);

  BehaviorDataSelection::SelectionCriteria criteria;
  EXPECT_EQ(selector.SelectBehaviorData(criteria), 0) << "who demands nothing gets what doesn't care";
  criteria.SetBotLevel(BotDifficulty::Hard);
  EXPECT_EQ(selector.SelectBehaviorData(criteria), 1);
  criteria.SetTeamId(0);
  EXPECT_EQ(selector.SelectBehaviorData(criteria), 0);
  criteria.SetWeaponClass(WeaponClass::Archer);
  EXPECT_EQ(selector.SelectBehaviorData(criteria), 2);
  criteria.Reset();
  settings.m_OfficialBehaviorDatas.pop_back();
  EXPECT_EQ(selector.SelectBehaviorData(criteria), -1);
}

}  // namespace
