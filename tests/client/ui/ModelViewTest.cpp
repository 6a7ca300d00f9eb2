#include "base/binding/BaseMockData.h"
#include "base/binding/BindingText.h"
#include "base/binding/DataManagerFactory.h"
#include "client/ui/binding/tables/HelperFunctions.h"
#include "tests/common/BindingFixture.h"

using namespace Zanter;
using namespace Zanter::Loomark;
using testing::HasSubstr;
using testing::Not;

namespace {

class IProbeData : public virtual IBaseDataManager {
public:
  virtual int Score(int team) const = 0;
  virtual int Tick() const = 0;
  virtual void Act() = 0;
  static void Describe(Schema<IProbeData>& s) {
    Bindable<&IProbeData::Score, &IProbeData::Tick, &IProbeData::Act>(s);
    s.Annotate<&IProbeData::Tick>(LMUpdate{LMUpdate::UpdateType::EveryFrame});
  }
};

/// Its data is available later, and it depends on another data manager.
struct ProbeData : BaseDataManager, IProbeData {
  ProbeData(bool fillParameters, IGalleryDataManager* gallery) : BaseDataManager(fillParameters), m_gallery(gallery) {}
  int Score(int team) const override { return 10 * team + m_gallery->Points(); }
  int Tick() const override { return 0; }
  void Act() override { m_action(); }
  bool AutoIntialised() const override { return false; }
  IGalleryDataManager* m_gallery;
  Callback<void()> m_action;
};

struct ProbeDataMock : BaseMockData, IProbeData {
  int Score(int) const override { return m_score; }
  int Tick() const override { return 0; }
  void Act() override {}
  static void Describe(Schema<ProbeDataMock>& s) { s.Fields<&ProbeDataMock::m_score>(); }
  int m_score = 0;
};

/// Counts how often it is configured.
struct ProbeBinder : BaseBinder {
  void Configure(int) override {
    ++m_count;
    m_then();
  }
  std::vector<TypeDefinition> GetSupportedTypeDefinitions() const override { return {{}}; }
  std::string_view GetToolTip() const override { return ""; }
  int m_count = 0;
  Callback<void()> m_then;
};

class ModelViews : public BindingFixture {
protected:
  ModelViews() { g_types.Add<IProbeData, ProbeData, ProbeDataMock, ProbeBinder>(); }

  Ref<ProbeData> MakeProbeData() {
    const Ref<ProbeData> data = m_injector.InitiateObject<ProbeData>();
    data->SetInitialised(true);
    return data;
  }
  void Watch(std::vector<std::string> bindings) {
    std::string components;
    for (const std::string& binding : bindings)
      components += R"(,{ "components": [ { "type": "ProbeBinder", "bindings": [")" + binding + "\"] } ] }";
    m_view = Show(R"({ "components": [ { "type": "BaseModelView" } ], "children": [ {} )" + components + "] }");
    m_probes = m_view->FindAll<ProbeBinder>();
    CountsOfFrame();
  }
  /// Runs one frame. Returns for each probe how often it was configured since the last call.
  std::vector<int> CountsOfFrame() {
    m_app.RunFrames(1);
    std::vector<int> counts;
    for (const auto& probe : m_probes) counts.push_back(std::exchange(probe->m_count, 0));
    return counts;
  }
  Ref<Node> m_view;
  std::vector<Ref<ProbeBinder>> m_probes;
};

TEST_F(ModelViews, AnAnnouncedMemberConfiguresExactlyItsBinders) {
  MakeProbeData();
  Watch({"IGalleryDataManager.Points", "IGalleryDataManager.IsReady",
         "IHelperFunctions.Add(1, IGalleryDataManager.Points)", "7", "IProbeData.Tick"});
  EXPECT_EQ(CountsOfFrame(), (std::vector{0, 0, 0, 0, 1}));
  m_data->SetPoints(5);
  EXPECT_EQ(m_probes[0]->m_count, 0) << "not before the late frame";
  EXPECT_EQ(CountsOfFrame(), (std::vector{1, 0, 1, 0, 1}));
  m_data->SetReady(false);
  m_data->SetReady(true);
  EXPECT_EQ(CountsOfFrame(), (std::vector{0, 2, 0, 0, 1}));
  m_data->SetInitialised(true);
  EXPECT_EQ(CountsOfFrame(), (std::vector{1, 1, 1, 0, 1}));
}

TEST_F(ModelViews, ABinderThatThrowsAffectsNoOtherAndIsNotRetried) {
  Watch({"IGalleryDataManager.Points", "IGalleryDataManager.Points"});
  const Ref<Node> other =
      ShowBound(R"({ "type": "Label" }, { "type": "IntToTextBinder", "bindings": ["IGalleryDataManager.Points"] })");
  m_probes[0]->m_then = [] { throw std::runtime_error("broken"); };
  m_data->SetPoints(8);
  EXPECT_EQ(CountsOfFrame(), (std::vector{1, 1}));
  EXPECT_EQ(TextOn(other), "8");
  EXPECT_THAT(m_log, HasSubstr("Error configuring a binding: broken"));
  EXPECT_EQ(CountsOfFrame(), (std::vector{0, 0}));
}

TEST_F(ModelViews, WhatABinderAnnouncesWaitsForTheNextFrame) {
  Watch({"IGalleryDataManager.IsReady", "IGalleryDataManager.Points"});
  m_probes[1]->m_then = [this] { m_data->SetReady(false); };
  m_data->SetPoints(1);
  EXPECT_EQ(CountsOfFrame(), (std::vector{0, 1}));
  EXPECT_EQ(CountsOfFrame(), (std::vector{1, 0}));
}

TEST_F(ModelViews, ADisabledViewDropsAnnouncementsAndReadsOnceWhenItIsBack) {
  Watch({"IGalleryDataManager.Points"});
  m_view->Find<BaseModelView>()->SetEnabled(false);
  for (int i = 0; i < 1000; ++i) m_data->SetPoints(i);
  EXPECT_EQ(CountsOfFrame(), std::vector{0});
  m_view->Find<BaseModelView>()->SetEnabled(true);
  EXPECT_EQ(CountsOfFrame(), std::vector{1});
}

TEST_F(ModelViews, AButtonOrAConditionMayDestroyItsOwnScreen) {
  const Ref<ProbeData> data = MakeProbeData();
  const auto open = [&] {
    return ShowBound(R"({ "type": "Image" }, { "type": "Button" },
      { "type": "ButtonClickBinder", "bindings": ["IProbeData.Act", "IGalleryDataManager.AddPoint"] },
      { "type": "CallOnTrueBinder", "bindings": ["IGalleryDataManager.IsReady", "IProbeData.Act"] },
      { "type": "Label" }, { "type": "StringToTextBinder", "bindings": ["IGalleryDataManager.PlayerName"] })");
  };
  m_data->SetReady(false);
  Ref<Node> screen;
  data->m_action = [&] { DestroyNow(screen); };
  screen = open();
  m_app.Click("bound");
  m_app.RunFrames(3);
  EXPECT_FALSE(screen);
  EXPECT_EQ(m_data->Points(), 3) << "the second action went with the screen";

  m_app.Mark();
  screen = open();
  m_data->SetReady(true);
  m_data->SetPlayerName("Kim");
  m_app.RunFrames(3);
  EXPECT_FALSE(screen);
  EXPECT_EQ(m_app.Growth(), "");
  EXPECT_EQ(m_log, "");
}

TEST_F(ModelViews, AManagerThatIsNotInitialisedGivesDefaultsAndRunsNoAction) {
  const Ref<ProbeData> data = m_injector.InitiateObject<ProbeData>();
  int actions = 0;
  data->m_action = [&] { ++actions; };
  const Ref<Node> node =
      ShowBound(R"J({ "type": "Label" }, { "type": "OnEnableBinder", "bindings": ["IProbeData.Act"] },
    { "type": "IntToTextBinder", "bindings": ["IHelperFunctions.Add(IProbeData.Score(2), 100)"] })J");
  EXPECT_EQ(TextOn(node), "0");
  EXPECT_EQ(actions, 0);
  EXPECT_EQ(data->GetObject<Colour>("Score"), Colour::Transparent);
  EXPECT_THAT(m_log, HasSubstr("non initialized manager:- ProbeData"));

  data->SetInitialised(true);
  m_app.RunFrames(1);
  EXPECT_EQ(TextOn(node), "123");
  const BoundValue team[] = {1}, none[] = {{}};
  EXPECT_EQ(data->GetObject<int>("Score", team), 13);
  EXPECT_EQ(data->GetObject<int>("Score", none), 0);
  EXPECT_EQ(data->GetObject<int>("Score"), 0);
  EXPECT_EQ(data->GetObject<float>("Score", team), 0);
}

TEST_F(ModelViews, WithoutAManagerTheMockIsUsedAndStaysInUse) {
  Write("Mocks/ProbeDataMock", R"({ "type": "ProbeDataMock", "score": 42 })");
  Watch({"IProbeData.Tick"});
  EXPECT_EQ(CountsOfFrame(), std::vector{1}) << "mocks announce in every frame, too";
  MakeProbeData();
  EXPECT_THAT(m_log, HasSubstr("IProbeData Being ignored by injector"));
  const Ref<IProbeData> served = m_injector.GetDependency<IProbeData>();
  EXPECT_EQ(served->Score(0), 42);
  m_injector.DeRegisterInterfaces(*served);
  EXPECT_FALSE(served);
}

TEST_F(ModelViews, WithoutAnyManagerABindingShowsTheDefault) {
  EXPECT_EQ(TextOn(ShowBound(R"({ "type": "Label" }, { "type": "IntToTextBinder", "bindings": ["IProbeData.Tick"] })")),
            "0");
  EXPECT_THAT(m_log, HasSubstr("No object of type IProbeData"));
}

TEST_F(ModelViews, IdsDependOnlyOnTheExpressionAndAreValidOnlyForTheirType) {
  EXPECT_EQ(BindingRows::IdOf("IGameModeDataManager.GameModeStoryVisibility"), 2354680671301504605);
  MakeProbeData();
  const BoundMember fixed = BindingText::Parse("IProbeData.Score(1)", {});
  EXPECT_EQ(fixed.functionGUID, BindingText::Parse(" IProbeData.Score( key ) ", {}).functionGUID);
  EXPECT_EQ(BindingRows::TextOf(BindingText::Parse("IHelperFunctions.LessThan(IProbeData.Tick, 3)", {})),
            "Velk.Corvale.Loomark.IHelperFunctions.LessThan(IProbeData.Tick, System.Int32)");

  CompiledBinders table;
  IntBindType second;
  second.SetActualValue(2);
  IBindType* const handed[] = {&second};
  EXPECT_EQ(table.GetIntValue(fixed, {}), 13);
  EXPECT_EQ(table.GetIntValue(fixed, handed), 23);
  EXPECT_FALSE(table.GetBoolValue(fixed, {}));
  EXPECT_EQ(table.GetColorValue(BoundMember(), {}), Colour::Transparent);
  EXPECT_EQ(table.GetStringValue(BindingText::Parse("'it''s (a, b)'", {}), {}), "it's (a, b)");
}

TEST_F(ModelViews, BindingsThatMakeNoSenseAreRefusedWithTheReason) {
  const std::pair<const char*, const char*> cases[] = {
      {"INobody.Points", "no data interface called INobody"},
      {"Label.Text", "no data interface called Label"},
      {"IGalleryDataManager.Pionts", "no member called Pionts"},
      {"IGalleryDataManager.Health", "Health is a Single, where a Int32 is needed"},
      {"IProbeData.Score", "takes 1 arguments"},
      {"IProbeData.Score(1, 2)", "takes 1 arguments"},
      {"IProbeData.Score('a')", "is a String"},
      {"IProbeData.Score(int)", "hands over no Int32"},
      {"IProbeData.Tick 3", "left over"},
      {"'open", "no end"},
      {"$0", "no object"},
      {"", "missing"},
  };
  for (const auto& [text, reason] : cases) {
    EXPECT_THAT([&] { BindingText::Parse(text, {SuperType::Create<int>()}); },
                testing::ThrowsMessage<std::invalid_argument>(HasSubstr(reason)))
        << text;
  }
}

TEST_F(ModelViews, AFixedValueSurvivesOnlyWithItsType) {
  FixedType stored;
  stored.currentType = "System.Int32";
  stored.jsonString = R"({"intValue":2})";
  EXPECT_EQ(stored.GetFastIBindType<IntBindType>()->GetActualValue(), 2);
  stored.SetValue(1.5f);
  EXPECT_EQ(stored.GetValue(), BoundValue(2)) << "nothing is converted";
  EXPECT_EQ(stored.GetFastIBindType<FloatBindType>(), nullptr);
  EXPECT_THAT(m_log, HasSubstr("m_BindType was of type IntBindType"));
  stored.GenerateIBindType(typeid(float));
  EXPECT_EQ(stored.GetValue(), BoundValue(0.0f));
  EXPECT_THAT(stored.jsonString, HasSubstr("floatValue"));
}

TEST_F(ModelViews, TypesAreFoundByTheirFullName) {
  EXPECT_EQ(AssemblyManager::GetType("Velk.Corvale.Loomark.IHelperFunctions"), SuperType::Create<IHelperFunctions>());
  EXPECT_EQ(SuperType::FindType("System.String"), SuperType::Create<std::string_view>());
  EXPECT_FALSE(AssemblyManager::GetType("IHelperFunctions"));
  EXPECT_EQ(SuperString("IHudDataManager", "HealthValue"), SuperString("IHudDataManagerHealthValue", ""));
  EXPECT_EQ(SuperString("A", "BC").GetHashCode(), 65 << 8 ^ 67 << 16 ^ 69);
}

TEST(HelperFunctionsTest, EndsOfTheRangesAreDefined) {
  const HelperFunctions f(false);
  constexpr int Min = INT32_MIN, Max = INT32_MAX;
  EXPECT_EQ(f.Add(Max, 1), Min);
  EXPECT_EQ(f.Negative(Min), Min);
  EXPECT_EQ(f.MultiplyInt(65536, 65536), 0);
  EXPECT_EQ(f.AddModulus(Min, 0, -1), 0);
  EXPECT_EQ(f.AddModulus(-5, 0, 4), -1);
  EXPECT_EQ(f.AddModulus(3, 2, 0), 5);
  EXPECT_EQ(f.IntRound(2.5f), 2);
  EXPECT_EQ(f.IntRoundUp(1e20f), Max);
  EXPECT_EQ(f.IntRoundDown(NAN), 0);
  EXPECT_EQ(f.LerpInt(0, -10, 0.55f), -5);
  EXPECT_EQ(f.LerpInt(0, Max, 1.7f), Max);
  EXPECT_EQ(f.Divide(7, 0), 7);
  EXPECT_EQ(f.ClampInt(20, 10, 0), 0);
  EXPECT_TRUE(f.EqualFloat(NAN, NAN));
  EXPECT_TRUE(f.NotEqualString({}, ""));
  EXPECT_EQ(f.StringFormatFloat2("{1:f1} {0}", 2, 0.25f), "0.2 2");
  EXPECT_THROW(f.StringFormatInt1("{9}", 1), std::invalid_argument);
}

TEST_F(ModelViews, AFactoryCreatesTheManagersThatItNamesAndLeavesTheOthersNull) {
  Loomark::DataManagerFactoryReal factory;
  factory.m_dataTypesToCreate = {"NoSuchManager", "GalleryDataManager", "PawnSettings"};
  factory.GenerateDataManagers();
  ASSERT_EQ(factory.m_dataManagers.size(), 3u);
  EXPECT_FALSE(factory.m_dataManagers[0] || factory.m_dataManagers[2]);
  EXPECT_TRUE(dynamic_cast<GalleryDataManager*>(factory.m_dataManagers[1].Get()));
  EXPECT_THAT(m_log, HasSubstr("already contains this")) << "it is offered to the injector, which has the fixture's";
}

}  // namespace
