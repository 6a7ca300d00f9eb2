#include "engine/type/Types.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Engine;
using testing::ElementsAre;

namespace TypeTests {

enum class Team { None = -1, Home, Away = 7 };
enum class Code { Success, InitTimeout = 1121 };
constexpr EnumSpan SpanOf(Code) { return {0, 1500}; }
enum class Tags : uint32_t { None, Sprint = 1, Block = 2, Far = 1u << 30, Top = 1u << 31 };
enum Plain { First, Second };

class OnlyDeclared;
struct Bindable {};
struct Shown {
  int m_priority;
};

struct Padding {
  virtual ~Padding() = default;
  int m_padding[3] = {};
};

struct IScore {
  virtual ~IScore() = default;
  virtual std::string Name(int team) const = 0;
  virtual const std::vector<int>& Points() const = 0;
  virtual float Share() const = 0;
  static void Describe(Schema<IScore>& s) {
    s.Members<&IScore::Name, &IScore::Points, &IScore::Share>().Annotate(Bindable());
    s.Annotate<&IScore::Share>(Shown{3});
  }
};

class Thing : public Object {
public:
  static void Describe(Schema<Thing>& s) { s.Fields<&Thing::m_weight>(); }

protected:
  float m_weight = 1;
};

class Unlisted : public Thing {};

class Lantern : public Padding, public Unlisted, public IScore {
public:
  Event<int, Team> m_switched;
  std::string m_trace;

  std::string Name(int team) const override { return "Lantern" + std::to_string(team); }
  const std::vector<int>& Points() const override { return m_points; }
  float Share() const override { return 0.5f; }
  void Flash(const std::string& text, Team team, int times) {
    m_trace += text + std::string(NameOf(team)) + std::to_string(times);
  }

  static void Describe(Schema<Lantern>& s) {
    s.Fields<&Lantern::m_next, &Lantern::m_points, &Lantern::m_weight2>().Named<&Lantern::m_id>("lanternID");
    s.Calls<&Lantern::Flash>();
  }

private:
  Ref<OnlyDeclared> m_next;
  std::vector<int> m_points = {1, 2};
  double m_weight2 = 0;
  uint16_t m_id = 0;
};

class Twice {
public:
  class Thing {};
};

const TypeInfo& LanternType() {
  g_types.Module("TypeTests").Add<IScore, Lantern, Thing>();
  return *g_types.Find("Lantern");
}

TEST(Type, TakesNamesFromTheCompiler) {
  struct Local {
    enum class Step { Wait, Go };
  };
  EXPECT_EQ(NameOf(Team::None), "None");
  EXPECT_EQ(NameOf(Team::Away), "Away");
  EXPECT_EQ(NameOf(Team(3)), "");
  EXPECT_EQ(NameOf(Code::InitTimeout), "InitTimeout");
  EXPECT_EQ(NameOf(Tags::Top), "Top");
  EXPECT_EQ(NameOf(Tags::Far), "Far");
  EXPECT_EQ(NameOf(Second), "Second");
  EXPECT_EQ(NameOf(Local::Step::Go), "Go");
  EXPECT_EQ(FromName<Tags>("Block"), Tags::Block);
  EXPECT_EQ(FromName<Tags>("block"), std::nullopt);

  EXPECT_EQ(TypeName<OnlyDeclared>(), "OnlyDeclared");
  EXPECT_EQ((TypeName<std::pair<Local, Local::Step>>()), "pair<Local, Step>");
  const Lantern lamp;
  EXPECT_EQ(ClassName(static_cast<const Thing&>(lamp)), "Lantern");
}

TEST(Type, IncludesMembersOfBasesAndInterfaces) {
  const TypeInfo& type = LanternType();
  std::vector<std::string> fields, parts;
  for (const Field& field : type.Fields()) fields.push_back(field.m_name);
  for (const TypeInfo::Base& base : type.Bases()) parts.push_back(base.m_name + (base.m_direct ? "!" : ""));
  EXPECT_THAT(fields, ElementsAre("weight", "next", "points", "weight2", "lanternID"));
  EXPECT_THAT(parts, ElementsAre("Padding!", "Object", "Thing", "Unlisted!", "IScore!", "Lantern"));

  Lantern lamp;
  const std::unique_ptr<Thing> other = type.Make<Thing>();
  *static_cast<float*>(type.FindField("weight")->In(&lamp)) = 5;
  *static_cast<float*>(type.FindField("weight")->In(dynamic_cast<void*>(other.get()))) = 5;
  EXPECT_EQ(*static_cast<float*>(DescriptionOf<Thing>().FindField("weight")->In(static_cast<Thing*>(&lamp))), 5);
  EXPECT_FALSE(type.Make<Twice>());
  EXPECT_FALSE(DescriptionOf<IScore>().Make<IScore>());
}

TEST(Type, CallsMembersWithTypedOrSimpleValues) {
  const TypeInfo& type = LanternType();
  Lantern lamp;
  const Member& name = *type.FindMember("Name");
  EXPECT_EQ(name.As<std::string(int)>()(name.In(&lamp), 4), "Lantern4");
  EXPECT_FALSE(name.As<std::string()>());
  EXPECT_EQ(name.Call(&lamp, std::array{Value(2)}), Value("Lantern2"));
  const Member& points = *type.FindMember("Points");
  EXPECT_THAT(points.As<std::vector<int>()>()(points.In(&lamp)), ElementsAre(1, 2));
  EXPECT_TRUE(points.Call(&lamp).IsNull());
  EXPECT_EQ(type.FindMember("Share")->m_attributes.Find<Shown>()->m_priority, 3);
  EXPECT_FALSE(type.FindMember("Share")->m_attributes.Find<Bindable>());

  EXPECT_FALSE(type.FindCall("Name"));
  type.FindCall("Flash")->Call(&lamp, std::array{Value("a"), Value("Away"), Value(1e99)});
  type.FindCall("Flash")->Call(&lamp, std::array{Value(5), Value(-1)});
  EXPECT_EQ(lamp.m_trace, "aAway2147483647None0");
}

TEST(Type, FindsTypesInTheOrderOfRegistration) {
  const TypeInfo& type = LanternType();
  EXPECT_THAT(g_types.InModule("TypeTests"), ElementsAre(g_types.Find("IScore"), &type, g_types.Find("Thing")));
  EXPECT_THAT(g_types.DerivedFrom(typeid(Thing)), ElementsAre(&type));
  EXPECT_TRUE(g_types.Find(typeid(IScore))->GetAttributes().Find<Bindable>());
  EXPECT_FALSE(g_types.Find("Unlisted"));
  EXPECT_THROW(g_types.Add<Twice::Thing>(), std::logic_error);
}

}  // namespace TypeTests
