// Reads arbitrary texts as JSON. Whatever was read must be written as text that reads back the same. Valid JSON must
// have the same values as in another parser.
#include "base/json/Json.h"
#include "engine/text/Utf8.h"
#include "engine/type/Types.h"

#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>

using Quillon::Json;
using Quillon::JsonValue;

namespace {

enum class Colour : int8_t { Blue = -1, Red, Green };

struct Item {
  virtual ~Item() = default;
  int16_t m_level = 0;
  static void Describe(Engine::Schema<Item>& s) { s.Named<&Item::m_level>("l"); }
};
struct Skin : Item {
  Colour m_colour = Colour::Red;
  std::vector<std::unique_ptr<Item>> m_items;
  std::map<std::string, Skin> m_skins;
  float m_real = 0;
  std::string m_text;
  bool m_flag = false;
  Engine::Vec3 m_position;
  static void Describe(Engine::Schema<Skin>& s) {
    s.Named<&Skin::m_colour>("c").Named<&Skin::m_items>("i").Named<&Skin::m_skins>("s").Named<&Skin::m_real>("r");
    s.Named<&Skin::m_text>("t").Named<&Skin::m_flag>("f").Named<&Skin::m_position>("p");
  }
};

void Require(bool holds, const char* what) {
  if (holds) return;
  std::fprintf(stderr, "%s\n", what);
  std::abort();
}

bool IsSame(const JsonValue& ours, const nlohmann::json& other) {
  using Kind = JsonValue::Kind;
  switch (ours.GetKind()) {
    case Kind::Null: return other.is_null();
    case Kind::Bool: return other == ours.AsBool();
    case Kind::String: return other.is_string() && other.get_ref<const std::string&>() == ours.AsString();
    case Kind::Array:
      return other.is_array() &&
             std::equal(ours.Items().begin(), ours.Items().end(), other.begin(), other.end(), IsSame);
    case Kind::Object:
      if (!other.is_object() || other.size() != ours.Members().size()) return false;
      for (const auto& [name, value] : ours.Members()) {
        const auto found = other.find(std::string(name.AsString()));
        if (found == other.end() || !IsSame(value, *found)) return false;
      }
      return true;
    case Kind::Integer:  // numbers that are too large are read as 0
      return other.is_number_integer() ? other.get<int64_t>() == ours.AsInteger() || other.get<double>() > 9e18
                                       : other.is_number_float() && ours.AsInteger() == 0;
    default: return other.is_number_float() && other.get<double>() == ours.AsNumber();
  }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const bool added = (Engine::g_types.Add<Item, Skin>(), true);
  (void)added;
  const std::string text(reinterpret_cast<const char*>(data), size);

  JsonValue read = Json::DeserializeJsonObject(text);
  const std::string written = Json::SerializeJsonObject(read);
  const JsonValue again = Json::DeserializeJsonObject(written);
  if (!Engine::IsUtf8(text)) return 0;  // names with different invalid bytes can be written as the same text
  Require(Json::SerializeJsonObject(again) == written, "it reads back differently");
  const auto other = nlohmann::json::parse(text, nullptr, false);
  const bool isTooDeep = read.IsNull();
  if (!other.is_discarded() && !isTooDeep) Require(IsSame(read, other), "values differ");
  Require(!nlohmann::json::parse(written, nullptr, false).is_discarded(), "another parser refuses what was written");

  try {
    if (const auto skin = Json::DeserializeType<Skin>(read)) {
      const std::string ofSkin = Json::SerializeType(*skin);
      const auto second = Json::DeserializeType<Skin>(ofSkin);
      Require(second && Json::SerializeType(*second) == ofSkin, "an object reads back differently");
      Json::UpdateType(*skin, again);
    }
  } catch (const std::logic_error&) {  // thrown for numbers that are out of range and for unknown classes
  }

  Json::RemoveNullOrEmptyStringValue(read);
  const JsonValue pretty = Json::DeserializeJsonObject(Json::Prettify(written));
  Require(Json::SerializeJsonObject(pretty) == written, "laid out on lines it reads differently");
  return 0;
}
