#include "engine/math/Curve.h"
#include "engine/math/Quat.h"
#include "engine/math/Vec2.h"
#include "engine/type/Json.h"
#include "engine/type/JsonWriter.h"
#include "engine/type/Types.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

using namespace Engine;

namespace JsonTests {

enum class Class { None, Archer, Alchemist = 200 };
enum class Tags : uint32_t { None = 0, Block = 1, Sprint = 2, Air = 1u << 31 };

struct Effect {
  virtual ~Effect() = default;
  std::string m_name;
  static void Describe(Schema<Effect>& s) { s.Fields<&Effect::m_name>(); }
};
struct Heal : Effect {
  int8_t m_amount = 5;
  static void Describe(Schema<Heal>& s) { s.Fields<&Heal::m_amount>(); }
};
struct Unrelated {};

struct Everything {
  bool m_flag = false;
  int8_t m_small = 0;
  int64_t m_long = 0;
  uint64_t m_id = 0;
  float m_float = 0;
  double m_double = 0;
  std::string m_text = "default";
  Class m_class = Class::None;
  Tags m_tags = Tags::None;
  Vec2 m_flat;
  Vec3 m_position;
  Quat m_rotation;
  Colour m_colour;
  Curve m_curve;
  Ref<Object> m_reference;
  std::vector<Everything> m_children;
  std::array<int, 2> m_pair = {};
  std::map<int, std::string> m_lines;
  std::unordered_map<std::string, float> m_values;
  std::map<Class, int> m_counts;
  std::optional<int> m_none = 0, m_some;
  std::unique_ptr<Effect> m_effect;
  std::vector<std::unique_ptr<Effect>> m_effects;
  Event<int> m_changed;

  static void Describe(Schema<Everything>& s) {
    using T = Everything;
    s.Fields<&T::m_flag, &T::m_small, &T::m_long, &T::m_id, &T::m_float, &T::m_double, &T::m_text, &T::m_class,
             &T::m_tags, &T::m_flat, &T::m_position, &T::m_rotation, &T::m_colour, &T::m_curve, &T::m_reference,
             &T::m_children, &T::m_pair, &T::m_lines, &T::m_values, &T::m_counts, &T::m_none, &T::m_some, &T::m_effect,
             &T::m_effects, &T::m_changed>();
  }
};

void AddTypes() { g_types.Module("JsonTests").Add<Effect, Heal, Unrelated>(); }

TEST(Json, EveryFieldTypeRoundTrips) {
  AddTypes();
  Everything full;
  full.m_flag = true;
  full.m_small = -128;
  full.m_long = INT64_MIN;
  full.m_id = UINT64_MAX;
  full.m_float = 0.1f;
  full.m_double = 1e-300;
  full.m_text = "\"Zoë\"\\\n\x01 \xF0\x9F\x8F\x92";
  full.m_class = Class::Alchemist;
  full.m_tags = Tags(0x80000003);
  full.m_flat = {1, -0.0f};
  full.m_position = {1e-38f, 3.4e38f, 16777217.0f};
  full.m_rotation = Quat::FromEuler(10, 20, 30);
  full.m_colour = {2, 0.3f, 0, 1};
  full.m_curve = Curve({{0, 0.15f, 0, 1}, {0.25f, 1, 2, 0}});
  full.m_children.resize(2);
  full.m_children[1].m_text = "child";
  full.m_children[1].m_class = Class(77);
  full.m_pair = {3, 4};
  full.m_lines = {{-1, "none"}, {123, "Victory"}};
  full.m_values = {{"a b", 1.5f}};
  full.m_counts = {{Class::Archer, 2}, {Class(9), 3}};
  full.m_none = {};
  full.m_some = 0;
  full.m_effect = std::make_unique<Heal>();
  full.m_effect->m_name = "own";
  full.m_effects.push_back(std::make_unique<Effect>());
  full.m_effects.push_back(nullptr);

  const std::string text = WriteJson(full);
  EXPECT_TRUE(nlohmann::json::accept(text)) << text;
  Everything read;
  EXPECT_EQ(ReadJson(text, read, {.m_refuseUnknown = true}), "");
  EXPECT_EQ(WriteJson(read), text);
  EXPECT_EQ(read.m_text, full.m_text);
  EXPECT_EQ(read.m_id, UINT64_MAX);
  EXPECT_EQ(read.m_none, std::nullopt);
  EXPECT_EQ(read.m_some, 0);
  EXPECT_EQ(read.m_children[1].m_class, Class(77));
  EXPECT_EQ(dynamic_cast<Heal&>(*read.m_effect).m_amount, 5);
}

TEST(Json, ErrorsReportTheirPositionAndKeepTheField) {
  AddTypes();
  struct {
    const char *m_text, *m_error;
  } cases[] = {
      {"{\"flag\": 1}", "1:10: Everything.flag: a boolean is expected, not a number"},
      {"{\n  \"small\": 128}", "2:12: Everything.small: the number is out of range"},
      {"{\"small\": 1.5}", "1:11: Everything.small: an integer is expected, not a number"},
      {"{\"id\": -1}", "1:8: Everything.id: the number is out of range"},
      {"{\"float\": 1e39}", "1:11: Everything.float: the number is too large"},
      {"{\"class\": \"archer\"}", "1:11: Everything.class: there is no enumerator called \"archer\""},
      {"{\"position\": [1, 2]}", "1:14: Everything.position: an array of 3 numbers is expected"},
      {"{\"colour\": \"red\"}", "1:12: Everything.colour: a colour is expected: \"#RRGGBBAA\""},
      {"{\"pair\": [1]}", "1:10: Everything.pair: the array must have another length"},
      {"{\"lines\": {\"x\": \"\"}}", "1:17: Everything.lines: \"x\" isn't a valid key here"},
      {"{\"some\": \"1\"}", "1:10: Everything.some: an integer is expected, not a string"},
      {"{\"effect\": {\"type\": \"Unrelated\"}}", "1:12: Everything.effect: \"Unrelated\" isn't a suitable type here"},
      {"{\"reference\": \"Props/Door\"}", "1:15: Everything.reference: this text can't refer to objects"},
      {"{\"children\": [{\"text\": 3}]}", "1:24: Everything.text: a string is expected, not a number"},
      {"{\"flags\": true}", "1:11: Everything has no field called flags"},
      {"[]", "1:1: an object is expected, not an array"},
      {"{\"flag\": tru}", "1:10: a value is expected"},
  };
  for (const auto& c : cases) {
    Everything read;
    EXPECT_EQ(ReadJson(c.m_text, read, {.m_refuseUnknown = true}), c.m_error) << c.m_text;
    read.m_children.clear();
    EXPECT_EQ(WriteJson(read), WriteJson(Everything())) << c.m_text;
  }
}

TEST(Json, LenientReadingIgnoresCaseAndMissingKeys) {
  Everything read;
  EXPECT_EQ(ReadJson(R"({"FLAG": true, "Class": "archer", "text": null, "unknown": {"deep": []}, "small": 3.0})", read,
                     {.m_ignoreCase = true}),
            "");
  EXPECT_TRUE(read.m_flag);
  EXPECT_EQ(read.m_class, Class::Archer);
  EXPECT_EQ(read.m_text, "default");
  EXPECT_EQ(read.m_small, 3);

  std::map<std::string, std::vector<int>> top;
  EXPECT_EQ(ReadJson(R"({"a": [1, 2], "b": []})", top), "");
  EXPECT_THAT(top["a"], testing::ElementsAre(1, 2));

  std::optional<Class> optional;
  EXPECT_EQ(ReadJson("\"ARCHER\"", optional, LenientReading), "");
  EXPECT_EQ(optional, Class::Archer);
  EXPECT_EQ(ReadJson("\"A class of a newer version\"", optional, LenientReading), "");
  EXPECT_EQ(optional, std::nullopt);
}

/// Our parser must accept the same texts as another parser, and read the same values.
TEST(Json, ParsesStringsLikeOtherParsers) {
  const std::string nested = std::string(255, '[') + std::string(255, ']');
  const std::string texts[] = {
      "",
      " ",
      "1",
      "-1",
      "-0",
      "01",
      "-",
      "+1",
      ".5",
      "5.",
      "1e",
      "1e+",
      "1E-2",
      "1.7976931348623157e308",
      "1e309",
      "-1e309",
      "1e-400",
      "4.9e-324",
      "123456789012345678901234567890",
      "18446744073709551615",
      "18446744073709551616",
      "9223372036854775808",
      "0.30000000000000004",
      "9007199254740993",
      "9007199254740993.0",
      "123456789.123456789e-15",
      "tru",
      "nul",
      "nullx",
      "[]",
      "[1,]",
      "[,]",
      "[1 2]",
      "{}",
      "{\"a\"}",
      "{\"a\":1,}",
      "{a:1}",
      "[1]]",
      "\"",
      "\"\\\"",
      "\"\\u00e9\\ud83c\\udfd2\\/\\b\"",
      "\"\\ud83c\"",
      "\"\\udfd2\"",
      "\"\\ud83cx\"",
      "\"\\u12g4\"",
      "\"\\x\"",
      "\"a\nb\"",
      "\"\x7f\"",
      "\"\xC3\xA9\"",
      "\"\xC3\"",
      "\"\xED\xA0\x80\"",
      "\"\xC0\x80\"",
      "// comment\n[1, /* two */ 2] // end",
      "/* open",
      "/",
      "\xEF\xBB\xBF{}",
      std::string("\"\0\"", 3),
      nested,
  };
  for (const std::string& text : texts) {
    const auto other = nlohmann::json::parse(text, nullptr, false, true);
    const JsonDocument ours(text);
    EXPECT_EQ(ours.Error().empty(), !other.is_discarded()) << text << ours.Error();
    EXPECT_EQ(ours.Root().AsNumber(), other.is_number() ? other.get<double>() : 0) << text;
    EXPECT_EQ(ours.Root().AsString(), other.is_string() ? other.get<std::string>() : "") << text;
    EXPECT_EQ(ours.Root().Size(), other.is_structured() ? other.size() : 0) << text;
  }
  EXPECT_EQ(JsonDocument("[" + nested + "]").Error(), "");
  EXPECT_EQ(JsonDocument("[[" + nested + "]]").Error(), "1:257: the text is nested too deeply");
}

TEST(Json, MissingValuesReadAsNull) {
  const JsonDocument document(R"({"stats": {"goals": 3}, "name": "a\tb", "list": [1, [2, 3], {"x": 4}, 5]})");
  const Json& json = document.Root();
  EXPECT_EQ(json["stats"]["goals"].AsNumber(), 3);
  EXPECT_EQ(json["stats"]["saves"]["none"].AsInteger(), 0);
  EXPECT_EQ(json["name"].AsString(), "a\tb");
  std::string seen;
  for (const Json& item : json["list"].Items()) seen += std::to_string(item.Size()) + " ";
  for (const auto [key, value] : json.Entries()) seen += key;
  EXPECT_EQ(seen, "0 2 1 0 statsnamelist");
  EXPECT_EQ(document.PositionOf(json["name"]), "1:33");
}

}  // namespace JsonTests
