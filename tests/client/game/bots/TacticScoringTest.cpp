#include "client/game/bots/tactics/MatchScorings.h"
#include "client/game/bots/tactics/TacticData.h"
#include "shared/match/data/ZoneStates.h"
#include "tests/common/GameContent.h"
#include "tests/common/WrittenContent.h"
#include "tests/shared/pawn/SimulationFixture.h"

#include <gtest/gtest.h>

#include <cfloat>

using namespace Zanter;

namespace {

struct FixedScoring : AbstractTacticScoringBase {
  explicit FixedScoring(float score) : m_score(score) {}
  float GetScoreMultiplier(const PawnProto&, const IAITarget&) const override { return m_score; }
  float m_score;
};

struct Zone : IControlZoneAITarget {
  Node& GetTransform() const override { throw std::logic_error("it lies nowhere"); }
  CapturedStateInfo GetControlZoneCapturedStateInfo() const override { return m_holder; }
  ZoneStates CurrentZoneState() const override { return m_state; }
  Ref<AIPatrolMapData> GetPatrolMap() const override { return {}; }
  std::span<const Ref<WayPoint>> GetChokePoints() const override { return {}; }
  bool IsPawnInsideTarget(const PawnProto&) const override { return false; }
  std::vector<const PawnProto*> GetPawnsInsideTarget() const override { return m_inside; }

  CapturedStateInfo m_holder;
  ZoneStates m_state = ZoneStates::Free;
  std::vector<const PawnProto*> m_inside;
};

struct TacticScoringTest : testing::Test, SimulationFixture {
  std::unique_ptr<PawnProto> Bot(BotDifficulty difficulty = BotDifficulty::Easy, uint8_t team = 0) {
    SpawnInfoMessageData spawn;
    spawn.m_isReplacementBot = true;
    spawn.m_botDifficulty = int32_t(difficulty);
    spawn.m_team = team;
    return MakePawn(std::make_unique<AppliedMovementSystemHandler>(), spawn);
  }
  Zone m_zone;
};

TEST_F(TacticScoringTest, ATableHasScoresForMissingValues) {
  using enum TacticScoringTable::EvaluationType;
  using enum BotDifficulty;
  const struct {
    TacticScoringTable::EvaluationType m_type;
    std::vector<float> m_scores;  // one score for each difficulty, from Easy to Master
  } rows[] = {{Equal, {0, 0.2f, 0, 1, 0}},
              {LowerOrEqual, {0, 0.2f, 0.2f, 1, 1}},
              {HigherOrEqual, {0.2f, 0.2f, 1, 1, 0}},
              {LowerOrEqualClamped, {0.2f, 0.2f, 0.2f, 1, 1}},
              {HigherOrEqualClamped, {0.2f, 0.2f, 1, 1, 1}}};
  DifficultyTacticScoring scoring;
  scoring.m_Scores = {{Medium, 0.2f}, {VeryHard, 3.0f}};
  for (const auto& row : rows) {
    scoring.m_EvaluationType = row.m_type;
    std::vector<float> scores;
    for (const auto level : {Easy, Medium, Hard, VeryHard, Master})
      scores.push_back(scoring.GetScoreMultiplier(*Bot(level), m_zone));
    EXPECT_EQ(scores, row.m_scores) << int(row.m_type);
  }
  scoring.m_ClampValue = false;
  EXPECT_EQ(scoring.GetScoreMultiplier(*Bot(Master), m_zone), 3);
}

TEST_F(TacticScoringTest, BotsAttackOnlyHumansLess) {
  IsTargetPlayerDifficultyTacticScoring scoring;
  EXPECT_EQ(scoring.GetScoreMultiplier(*Bot(), *Bot()), 0) << "an empty table holds over everything";
  scoring.m_Scores = {{BotDifficulty::Easy, 0.25f}};
  EXPECT_EQ(scoring.GetScoreMultiplier(*Bot(), *Bot()), 1);
  EXPECT_EQ(scoring.GetScoreMultiplier(*Bot(), *MakePawn()), 0.25f);
}

TEST_F(TacticScoringTest, ScoringsAreComposed) {
  FixedScoring half(0.5f), fifth(0.2f);
  const auto bot = Bot();
  CompositeTacticScoring composite;
  EXPECT_EQ(composite.GetScoreMultiplier(*bot, m_zone), FLT_MAX);
  composite.m_ScoreComposition = {&half, &fifth};
  composite.m_Constant = 0.1f;
  EXPECT_EQ(composite.GetScoreMultiplier(*bot, m_zone), 0.2f);
  composite.m_IncludeConstant = true;
  EXPECT_EQ(composite.GetScoreMultiplier(*bot, m_zone), 0.1f);
  composite.m_Operator = CompositeTacticScoring::Operator::Max;

  TacticScoringWeightedModifier tripled;
  tripled.m_Weight = 3;
  tripled.m_Score = &composite;
  EXPECT_EQ(tripled.GetScoreMultiplier(*bot, m_zone), 1.5f);
  TacticScoringBinaryConverter converter;
  converter.m_ScoreToConvert = &tripled;
  converter.m_Comparand = 1.5f;
  converter.m_TrueValue = 7;
  std::vector<float> byOperator;
  for (int each = 0; each < 6; ++each) {
    converter.m_Operator = TacticScoringBinaryConverter::Operator(each);
    byOperator.push_back(converter.GetScoreMultiplier(*bot, m_zone));
  }
  EXPECT_EQ(byOperator, (std::vector<float>{0, 7, 7, 7, 0, 0}));
}

TEST_F(TacticScoringTest, ZonesAreScoredByStateOwnerAndNumberOfSkaters) {
  const auto bot = Bot(), foe = Bot(BotDifficulty::Easy, 1);
  ControlZoneStatusTacticScoring captured;
  captured.m_AnyCapturedState = true;
  std::string byState;
  for (int state = 0; state < 10; ++state) {
    m_zone.m_state = ZoneStates(state);
    byState += captured.IsConditionMet(*bot, m_zone) ? '1' : '0';
  }
  EXPECT_EQ(byState, "0011111110");

  IsTeamOwningTargetTacticScoring enemy;
  enemy.m_TargetOwner = IsTeamOwningTargetTacticScoring::TargetOwner::Enemy;
  EXPECT_TRUE(enemy.IsConditionMet(*bot, m_zone)) << "no team owns it";
  m_zone.m_holder = {0, true};
  EXPECT_FALSE(enemy.IsConditionMet(*bot, m_zone));
  EXPECT_TRUE(enemy.IsConditionMet(*foe, m_zone));
  EXPECT_THROW(enemy.IsConditionMet(*bot, *foe), std::bad_cast);

  IsTargetContestedTacticScoring contested;
  contested.m_Curve = Curve::Line(0, 0, 1, 0.5f);
  m_zone.m_inside = {bot.get(), foe.get()};
  EXPECT_NEAR(contested.GetScoreMultiplier(*bot, m_zone), 0.25f, 1e-6);
}

TEST_F(TacticScoringTest, ATacticsFileContainsWeightsAndScorings) {
  GameContent content;
  WrittenContent written(content);
  written.Write<Asset>(R"({ "type": "GameStatusTacticScoring", "Multiplier": 3, "GameStatuses": ["IsTeamLeading"] })");
  written.Write<Asset>(R"({ "type": "LKPStateTacticScoring", "Scores": { "Stale": 0.5 } })");
  const auto tactic = written.Write<TacticData>(R"({ "type": "TacticData", "TacticTargetType": "ControlZones",
      "ControlZoneOpeningWeights": { "EnemyHome": -2 }, "DefaultScoring": ["File1", "File2"] })");
  int32_t weight = 0;
  EXPECT_FALSE(tactic->TryGetControlZoneOpeningWeight(TacticData::ControlZoneOpeningType::Home, weight));
  EXPECT_TRUE(tactic->TryGetControlZoneOpeningWeight(TacticData::ControlZoneOpeningType::EnemyHome, weight));
  EXPECT_EQ(weight, -2);
  // Conditions that only a server can check either leave the score unchanged or exclude the tactic.
  EXPECT_EQ(tactic->m_DefaultScoring.at(0)->GetScoreMultiplier(*Bot(), m_zone), 1);
  EXPECT_EQ(tactic->m_DefaultScoring.at(1)->GetScoreMultiplier(*Bot(), m_zone), 0);
}

}  // namespace
