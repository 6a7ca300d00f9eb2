#include "base/json/Json.h"

#include "engine/type/Types.h"

#include <gtest/gtest.h>

#include <limits>

using Quillon::Json;
using Quillon::JsonValue;

namespace {

std::string ReadAndWrite(const std::string& text) {
  return Json::SerializeJsonObject(Json::DeserializeJsonObject(text));
}

TEST(ClientJsonTest, ParsesLenientJson) {
  static const struct {
    std::string m_text, m_read;
  } table[] = {
      {R"( { "a" : [ 1 , -2.5, true ,false, null ] , "b":{ } } )", R"({"a":[1,-2.5,true,false,null],"b":{}})"},
      {"17", "17"},
      {"", "null"},
      {"nul", "null"},
      // Missing or additional commas and text after the value are ignored.
      {"[,1,,2 3,]x", "[1,2,3]"},
      {R"({,"a":1"b":2,,})", R"({"a":1,"b":2})"},
      // If a name occurs several times, the last value is used, at the position of the first.
      {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
      // Lists and objects without an end are read as null. A text ends with its quote or with the input.
      {R"([1,[2])", "null"},
      {R"({"a":1)", "null"},
      {R"("abc)", R"("abc")"},
      {R"("a\)", R"("a")"},
      // Lists and objects with invalid content are read as null.
      {"[[what],1]", "[null]"},
      {R"([{a:1}])", "null"},
      {R"({"a" 1})", "null"},
      {R"({"a":what,"b":1})", R"({"a":null,"b":1})"},
      // An unexpected character is read as null and skipped.
      {"[:", "null"},
      {"[1,:,2]", "[1,null,2]"},
      {R"({"a":,"b":1})", R"({"a":null,"b":1})"},
      // Escapes
      {R"("\"\\\/\b\f\n\r\t\q|\u00e9\uD83D\ude00")", R"("\"\\/\b\f\n\r\t|\u00e9\ud83d\ude00")"},
      {R"("\ud83d \ud83dA\ude00\u12")", R"("\ufffd \ufffdA\ufffd12")"},
      {std::string("\"a\0b\"", 5), R"("a\u0000b")"},
      {"\"\x7F\xC3\xA9\xFF\"", R"("\u007f\u00e9\ufffd")"},
      // Numbers
      {"[9223372036854775807,-9223372036854775808,9223372036854775808]",
       "[9223372036854775807,-9223372036854775808,0]"},
      {"[1e5,1E+20,2.5e-7,1e999,0.1,1.,-.5]", "[100000,1e+20,2.5e-07,0,0.1,1,-0.5]"},
      {"[12a,1.5x,-,--1,-nan(e),1.2.3,0x10]", "[0,0,0,0,0,0,0]"},
      {"[123456789.123456789,0.1234567890123456789,9007199254740993.0]",
       "[123456789.12345679,0.12345678901234568,9.007199254740992e+15]"},
  };
  for (const auto& [text, read] : table) EXPECT_EQ(ReadAndWrite(text), read) << text;
}

TEST(ClientJsonTest, LimitsNesting) {
  const auto nested = [](size_t levels) { return std::string(levels, '[') + std::string(levels, ']'); };
  EXPECT_EQ(ReadAndWrite(nested(256)), nested(256));
  EXPECT_EQ(ReadAndWrite(nested(257)), "null");
  EXPECT_EQ(ReadAndWrite("[1," + std::string(1'000'000, '[')), "null");
}

TEST(ClientJsonTest, RepeatedMembersAreJoined) {
  std::string text = "{";
  for (int i = 0; i < 100'000; ++i) text += "\"" + std::to_string(i % 70'000) + "\":" + std::to_string(i) + ",";
  const JsonValue read = Json::DeserializeJsonObject(text + "}");
  ASSERT_EQ(read.Members().size(), 70'000u);
  EXPECT_EQ(read.Members()[5].m_name.AsString(), "5");
  EXPECT_EQ(read.Members()[5].m_value.AsInteger(), 70'005);
  EXPECT_EQ(read.Members()[69'999].m_value.AsInteger(), 69'999);
}

TEST(ClientJsonTest, BuildsAndModifiesTrees) {
  JsonValue body;
  body["PlayerId"] = "a name that is longer than sixteen letters";
  body["Friends"].Add("Ann");
  for (int i = 0; i < 5; ++i) body["Friends"].Add(i);
  body["Rating"] = 0.1f;
  body["Nobody"];
  body["Far"] = std::numeric_limits<double>::infinity();
  body["Most"] = UINT64_MAX;
  body["Letter"] = 'x';
  JsonValue copy = body;
  copy["Friends"].Items()[0] = "Bob";
  copy["PlayerId"] = JsonValue::Object();
  EXPECT_EQ(Json::SerializeJsonObject(body),
            R"({"PlayerId":"a name that is longer than sixteen letters","Friends":["Ann",0,1,2,3,4],"Rating":0.1,)"
            R"("Nobody":null,"Far":null,"Most":18446744073709551615,"Letter":"x"})");
  EXPECT_EQ(Json::SerializeJsonObject(copy["Friends"]), R"(["Bob",0,1,2,3,4])");

  const JsonValue& read = body;
  EXPECT_EQ(read["Friends"]["x"]["y"].AsInteger(), 0);
  EXPECT_EQ(read["Letter"]["x"].AsString(), "");
  EXPECT_EQ(read["Friends"].Items()[3].AsNumber(), 2);
}

TEST(ClientJsonTest, RemovesEmptyStrings) {
  JsonValue json = Json::DeserializeJsonObject(R"({"a":"","b":null,"c":["",{"d":""},1,""],"e":"x"})");
  Json::RemoveNullOrEmptyStringValue(json);
  EXPECT_EQ(Json::SerializeJsonObject(json), R"({"b":null,"c":[{},1],"e":"x"})");
}

TEST(ClientJsonTest, PrettifiesJson) {
  EXPECT_EQ(Json::Prettify(R"({"a":[1,2],"b":"{,\"[:\\"})"), R"({
  "a": [
    1,
    2
  ],
  "b": "{,\"[:\\"
})");
}

// Data classes

enum class Rarity : uint8_t { Common = 1, Rare, Epic };

struct Item : Json::IOnSerialized {
  virtual ~Item() = default;
  int m_level = 1;
  void OnSerialized(JsonValue& json) override { json["seen"] = true; }
  static void Describe(Engine::Schema<Item>& s) { s.Named<&Item::m_level>("Level"); }
};
struct Skin : Item {
  Rarity m_rarity = Rarity::Epic;
  static void Describe(Engine::Schema<Skin>& s) { s.Fields<&Skin::m_rarity>(); }
};
struct Unrelated {
  virtual ~Unrelated() = default;
  static void Describe(Engine::Schema<Unrelated>&) {}
};
struct Stats {
  int m_goals = 7;
  double m_distance = 0;
  static void Describe(Engine::Schema<Stats>& s) { s.Fields<&Stats::m_goals, &Stats::m_distance>(); }
};
struct Player : Json::IOnDeSerialized {
  virtual ~Player() = default;
  std::string m_name;
  uint8_t m_team = 3;
  float m_rating = 0;
  Stats m_stats;
  std::vector<Stats> m_matches;
  std::map<std::string, Stats> m_byArena;
  std::map<int, int> m_byNumber;
  std::unique_ptr<Item> m_item;
  Engine::Vec3 m_position;
  std::optional<int> m_rank, m_club;
  size_t m_members = 0;
  void OnDeSerialized(const JsonValue& json) override { m_members = json.Members().size(); }
  static void Describe(Engine::Schema<Player>& s) {
    s.Fields<&Player::m_name, &Player::m_team, &Player::m_rating, &Player::m_stats, &Player::m_matches,
             &Player::m_byArena, &Player::m_byNumber, &Player::m_item, &Player::m_position, &Player::m_rank,
             &Player::m_club>();
  }
};

struct JsonClassTest : testing::Test {
  JsonClassTest() { Engine::g_types.Add<Player, Item, Skin, Unrelated>(); }
};

TEST_F(JsonClassTest, RoundTrip) {
  Player player;
  player.m_name = "Ann";
  player.m_rating = 0.1f;
  player.m_stats = {2, 0.1};
  player.m_matches = {{1, 2}, {3, 4}};
  player.m_byArena["Yard"] = {5, 6};
  player.m_byNumber[1] = 1;
  player.m_item = std::make_unique<Skin>();
  player.m_position = {1, 2, 3};
  player.m_rank = 4;
  const std::string text = Json::SerializeType(player);
  EXPECT_EQ(
      text,
      R"({"name":"Ann","team":3,"rating":0.1,"stats":{"goals":2,"distance":0.1},)"
      R"("matches":[{"goals":1,"distance":2},{"goals":3,"distance":4}],)"
      R"("byArena":{"Yard":{"goals":5,"distance":6}},"byNumber":{},)"
      R"("item":{"@type":"Skin","rarity":"Epic","Level":1,"seen":true},"position":[1,2,3],"rank":4,"club":null})");
  const auto read = Json::DeserializeType<Player>(text);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->m_members, 11u);
  EXPECT_EQ(Json::SerializeType(*read), text);

  const Item& item = *player.m_item;
  EXPECT_EQ(Json::SerializeTypeToJsonObject(item)["@type"].AsString(), "Skin");
  EXPECT_TRUE(Json::SerializeTypeToJsonObject(item, false)["@type"].IsNull());
  EXPECT_TRUE(Json::SerializeTypeToJsonObject(static_cast<const Skin&>(item))["@type"].IsNull());
}

TEST_F(JsonClassTest, MismatchedValuesKeepTheDefault) {
  const auto player = Json::DeserializeType<Player>(
      R"({"name":5,"team":2.5,"rating":3,"stats":null,"matches":{},"item":{"@type":"Skin","rarity":"rare"},"rank":"x"})");
  ASSERT_TRUE(player);
  EXPECT_EQ(std::tuple(player->m_name, player->m_team, player->m_rating, player->m_stats.m_goals),
            std::tuple("", 0, 3.0f, 7));
  EXPECT_EQ(dynamic_cast<Skin&>(*player->m_item).m_rarity, Rarity::Common);
  EXPECT_FALSE(player->m_rank);
  EXPECT_FALSE(Json::DeserializeType<Player>("[1]"));
  EXPECT_FALSE(Json::DeserializeType<Player>(""));
}

TEST_F(JsonClassTest, RejectsUnexpectedClassesAndNumbers) {
  for (const char* name : {"Unrelated", "Stats", "Player", "no such"}) {
    const std::string text = std::string(R"({"item":{"@type":")") + name + "\"}}";
    EXPECT_THROW(Json::DeserializeType<Player>(text), std::invalid_argument) << name;
  }
  EXPECT_THROW(Json::DeserializeType<Player>(R"({"team":256})"), std::out_of_range);
  EXPECT_THROW(Json::DeserializeType<Player>(R"({"rating":1e300})"), std::out_of_range);
}

TEST_F(JsonClassTest, UpdateKeepsMissingFields) {
  Player player;
  player.m_name = "Ann";
  player.m_stats = {2, 3};
  player.m_matches = {{1, 2}};
  player.m_byArena["Yard"] = {5, 6};
  player.m_item = std::make_unique<Skin>();
  const Item* item = player.m_item.get();
  Json::UpdateType(player, R"({"stats":{"distance":9},"byArena":{"Roof":{}},"item":{"@type":"Skin","Level":4}})");
  EXPECT_EQ(std::tuple(player.m_name, player.m_stats.m_goals, player.m_stats.m_distance, player.m_matches.size()),
            std::tuple("Ann", 2, 9, 1u));
  EXPECT_EQ(std::pair(player.m_byArena["Yard"].m_goals, player.m_byArena["Roof"].m_goals), std::pair(5, 7));
  EXPECT_EQ(player.m_item.get(), item);

  EXPECT_EQ(item->m_level, 4);
  Json::UpdateType(*player.m_item, R"({"rarity":"Rare"})");
  EXPECT_EQ(static_cast<Skin&>(*player.m_item).m_rarity, Rarity::Rare);
  Json::UpdateType(player, R"({"item":{"Level":5}})");
  EXPECT_EQ(dynamic_cast<Skin*>(player.m_item.get()), nullptr);
}

}  // namespace
