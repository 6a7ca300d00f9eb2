#include "base/containers/Tags.h"
#include "base/core/LinearStateMachine.h"
#include "base/events/PlayerEventContainer.h"
#include "base/utils/EnumMapper.h"
#include "base/utils/EnumeratorWrapper.h"
#include "base/utils/Helpers.h"
#include "base/utils/InspectorAttributes.h"
#include "base/utils/IntVector2.h"
#include "base/utils/ListExtensions.h"
#include "base/utils/ObjectId.h"
#include "base/utils/RandomOrderEnumerator.h"
#include "base/utils/URIHelpers.h"
#include "engine/type/Json.h"
#include "engine/world/Clock.h"
#include "engine/world/World.h"
#include "shared/pawn/data/EnumValues.h"

#include <gtest/gtest.h>

#include <set>

using namespace Zanter;
using namespace Tessaryn::Utilities;

namespace UtilitiesTests {

enum class Team { Red, Green, Blue };
using TeamScores = EnumMapper<Team, int>;

/// Loads a mapper from a file that may have been written for an older version of the enumeration.
std::unique_ptr<TeamScores> Loaded(const std::string& teams, const std::string& scores) {
  auto mapper = std::make_unique<TeamScores>();
  ReadJson(R"({"SerializedT":)" + teams + R"(,"SerializedU":)" + scores + "}", *mapper);
  static_cast<Object&>(*mapper).WhenLoaded();
  return mapper;
}

TEST(EnumMapperTest, FollowsChangesOfTheEnumeration) {
  const auto grown = Loaded(R"(["Red","Blue"])", "[1,3]");
  EXPECT_EQ(std::tuple((*grown)[Team::Red], (*grown)[Team::Green], (*grown)[Team::Blue]), std::tuple(1, 0, 3));

  // Two values that follow each other no longer exist in the enumeration. They are removed together with their data.
  const auto shrunk = Loaded("[7,0,8,1,2]", "[70,1,80,2,3]");
  EXPECT_EQ(std::tuple((*shrunk)[Team::Red], (*shrunk)[Team::Green], (*shrunk)[Team::Blue]), std::tuple(1, 2, 3));
  EXPECT_EQ(WriteJson(*shrunk), R"({"SerializedT":["Red","Green","Blue"],"SerializedU":[1,2,3]})");
  EXPECT_THROW((*shrunk)[Team(7)], std::out_of_range);
}

TEST(EnumeratorWrapperTest, KeepsTheException) {
  int next = 0;
  EnumeratorWrapper<int> numbers([&]() -> std::optional<int> {
    if (++next == 3) throw std::runtime_error("third");
    return next;
  });
  EXPECT_TRUE(numbers.MoveNext() && numbers.MoveNext());
  EXPECT_FALSE(numbers.Result.Exception);
  EXPECT_FALSE(numbers.MoveNext());
  EXPECT_EQ(numbers.Result.Data, 2);
  EXPECT_THROW(std::rethrow_exception(numbers.Result.Exception), std::runtime_error);
}

struct Act : Tessaryn::Core::IState<std::string> {
  Act(char name, int updates) : m_name(name), m_updates(updates) {}
  void PreStartState() override { FAIL(); }
  void StartState(std::string* trace) override { *(m_trace = trace) += char(std::toupper(m_name)); }
  void UpdateState() override { *m_trace += m_name, --m_updates; }
  void StopState() override { FAIL(); }
  void PostStopState() override { FAIL(); }
  bool IsRunning() const override { return m_updates > 0; }
  char m_name;
  int m_updates;
  std::string* m_trace = nullptr;
};

TEST(LinearStateMachineTest, RunsQueuedStates) {
  std::string trace;
  Tessaryn::Core::LinearStateMachine<std::string> machine;
  machine.InitializeMachine(&trace, 3);
  machine.StartStateMachine();
  EXPECT_FALSE(machine.IsRunning());
  machine.AddRangeInQueue({std::make_shared<Act>('a', 2), std::make_shared<Act>('b', 1)});
  machine.StartStateMachine();
  machine.AddRangeInQueue({std::make_shared<Act>('c', 1)});
  for (int i = 0; i < 5; ++i, trace += machine.IsRunning() ? ' ' : '.') machine.UpdateStateMachine();
  EXPECT_EQ(trace, "Aa aB bC c..");
  static_assert(Tessaryn::Utilities::Helpers::IsAssignableToGenericType<Act, Tessaryn::Core::IState>());
  static_assert(!Tessaryn::Utilities::Helpers::IsAssignableToGenericType<Act, std::vector>());
}

TEST(InspectorAttributesTest, HaveDefaults) {
  const InspectorHeaderBoxedAttribute plain("Doors"), given("Doors", "", "1,2,3", "255, 0, 51, 255", 25);
  EXPECT_EQ(plain.BackgroundTexture, PropertyAttributeUtils::BlackTexture());
  EXPECT_EQ(std::pair(plain.SubtitleFontSize, given.SubtitleFontSize), std::pair(9, 12));
  EXPECT_EQ(given.TextColor, Colour::White);
  EXPECT_EQ(given.BackgroundTexture->Pixels(), (Buffer{255, 0, 51, 255}));
  EXPECT_THROW(InspectorColoredAttribute("1,2,3,256"), std::invalid_argument);
}

TEST(PlayerEventsTest, HandlersReceiveSenderAndArguments) {
  PlayerEventContainer events(nullptr);
  static Tags heard;
  heard.Clear();
  events.PlayerHealthStateChanged.Subscribe(
      +[](PlayerEventContainer&, const PlayerHealthStateChangedArgs& args) { heard.Set(args); });
  events.FirePlayerGrab(true);
  EXPECT_FALSE(heard.Exist<PlayerHealthStateChangedArgs>());
  events.FirePlayerHealthStateChanged(HealthState::Stagger, 2);
  EXPECT_EQ(heard.Get<PlayerHealthStateChangedArgs>().duration, 2);
}

TEST(RandomOrderTest, VisitsEveryIndexOnce) {
  Random random(3);
  for (const uint32_t length : {1u, 8u, 1024u}) {
    RandomOrderEnumerator order(length, random);
    std::set<uint32_t> seen;
    for (uint32_t i = 0; i < length; ++i) seen.insert(order.Next());
    EXPECT_EQ(std::pair(seen.size(), *seen.rbegin()), std::pair(size_t(length), length - 1));
  }
  RandomOrderEnumerator known(8, 1, 1, 2);  // the order is (3 + 13 * x) mod 8
  EXPECT_EQ(known.Next(0), 3u);
  EXPECT_EQ(known.Next(), 5u);
  EXPECT_EQ(known.Next(), 4u);
}

TEST(RandomOrderTest, ShuffleIsUniform) {
  Random random(3);
  std::map<std::vector<int>, int> orders;
  for (int i = 0; i < 60'000; ++i) {
    std::vector<int> list{1, 2, 3};
    ListExtensions::Shuffle(list, random);
    ++orders[list];
  }
  ASSERT_EQ(orders.size(), 6u);
  for (const auto& [order, count] : orders) EXPECT_NEAR(count, 10'000, 500);
}

TEST(IntVector2Test, ReadsSizes) {
  EXPECT_EQ(IntVector2::ConvertToIntVector2("1280x720"), (IntVector2{1280, 720}));
  for (const char* text : {"1280X720", "1280", "1x2x3", ""})
    EXPECT_EQ(IntVector2::ConvertToIntVector2(text), IntVector2());
  for (const char* text : {"axb", "1x", "1x2.5"})
    EXPECT_THROW(IntVector2::ConvertToIntVector2(text), std::invalid_argument);
  EXPECT_EQ((IntVector2{-1, 2}.ToString()), "-1x2");
}

TEST(ObjectIdTest, PacksLikeABsonObjectId) {
  const ObjectId id{0x01020304, 0x050607, 0x0809, 0x0A0B0C};
  EXPECT_EQ(id.ToString(), "0102030405060708090a0b0c");
  std::array<uint8_t, 12> bytes;
  id.Pack(bytes);
  EXPECT_EQ(ObjectId::Unpack(bytes), id);
  EXPECT_THROW(ObjectId::Unpack(Bytes(bytes).first(11)), std::out_of_range);
  EXPECT_FALSE(ObjectId().IsValid());

  const std::chrono::sys_seconds time{std::chrono::seconds(1'500'000'000)};
  const ObjectId made = ObjectId::Create(time, 0xFF000001);
  EXPECT_EQ(std::pair(made.CreationTime(), made.Increment), std::pair(time, 1u));
}

TEST(URIHelpersTest, ReturnsThePathOfAnObject) {
  SteppedClock clock;
  World world(clock);
  world.AddScene("Yard", std::make_unique<Node>("top"));
  const Ref<Node> hinge = world.Create("Hinge"), gate = world.Create("Gate", {.m_parent = hinge});
  EXPECT_EQ(URIHelpers::GetLocalPath(hinge), "Hinge");
  EXPECT_EQ(URIHelpers::GetPath(gate), "Yard.engine/Hinge/Gate");
  URIHelpers::CopyLocalPath(gate);
  EXPECT_EQ(URIHelpers::ClipBoard(), "Hinge/Gate");
  EXPECT_EQ(URIHelpers::GetPath({}), "");
}

}  // namespace UtilitiesTests
