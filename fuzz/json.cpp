// Parses arbitrary texts as JSON. Each must be rejected or have the same values as in another parser. Reading them into
// described classes must not crash, and the result must be the same after writing and reading it back.
#include "engine/type/Json.h"
#include "engine/math/Curve.h"
#include "engine/math/Quat.h"
#include "engine/type/Types.h"

#include <cstdio>
#include <cstdlib>
#include <nlohmann/json.hpp>

using namespace Engine;

namespace {

enum class Flags : uint8_t { None, One = 1, Two = 2, Top = 128 };

struct Part {
  virtual ~Part() = default;
  float m_x = 0;
  static void Describe(Schema<Part>& s) { s.Fields<&Part::m_x>(); }
};
struct Thing : Part {
  bool m_b = false;
  int16_t m_i = 0;
  uint64_t m_u = 0;
  double m_d = 0;
  std::string m_t;
  Flags m_f = Flags::None;
  Vec3 m_v;
  Quat m_q;
  Colour m_c;
  Curve m_k;
  Ref<Object> m_r;
  std::vector<Thing> m_l;
  std::array<int, 2> m_a = {};
  std::map<int, std::string> m_m;
  std::map<Flags, int> m_e;
  std::unique_ptr<Part> m_p;
  Event<> m_n;
  static void Describe(Schema<Thing>& s) {
    using T = Thing;
    s.Fields<&T::m_b, &T::m_i, &T::m_u, &T::m_d, &T::m_t, &T::m_f, &T::m_v, &T::m_q, &T::m_c, &T::m_k, &T::m_r, &T::m_l,
             &T::m_a, &T::m_m, &T::m_e, &T::m_p, &T::m_n>();
  }
};

void Require(bool holds, const char* what) {
  if (holds) return;
  std::fprintf(stderr, "%s\n", what);
  std::abort();
}

bool IsSame(const Json& ours, const nlohmann::json& other) {
  if (ours.Size() != (other.is_structured() ? other.size() : 0)) return false;
  switch (ours.GetKind()) {
    case Json::Null: return other.is_null();
    case Json::Bool: return other == ours.AsBool();
    case Json::String: return other.is_string() && other.get_ref<const std::string&>() == ours.AsString();
    case Json::Array: return std::equal(ours.Items().begin(), ours.Items().end(), other.begin(), IsSame);
    case Json::Object:
      for (const auto [key, value] : ours.Entries()) {
        if (!IsSame(value, other.at(std::string(key)))) return false;
      }
      return true;
    default: return other.is_number() && other.get<double>() == ours.AsNumber();
  }
}

/// Such texts aren't compared, because the other parser keeps only the last of several equal keys.
bool HasEqualKeys(const Json& json) {
  std::map<std::string_view, int> keys;
  for (const auto [key, value] : json.Entries()) {
    if (keys[key]++ || HasEqualKeys(value)) return true;
  }
  for (const Json& item : json.Items()) {
    if (HasEqualKeys(item)) return true;
  }
  return false;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const bool added = (g_types.Add<Part, Thing>(), true);
  (void)added;
  const std::string text(reinterpret_cast<const char*>(data), size);

  const JsonDocument ours(text);
  const bool isTooDeep = ours.Error().ends_with("deeply");
  if (text.find('\0') == text.npos && !isTooDeep) {  // the other parser treats a null character as the end of the text
    const auto other = nlohmann::json::parse(text, nullptr, false, true);
    Require(ours.Error().empty() == !other.is_discarded(), "one of the parsers refuses it");
    if (ours.Error().empty() && !HasEqualKeys(ours.Root())) Require(IsSame(ours.Root(), other), "values differ");
  }

  Thing read, again;
  ReadJson(text, read);
  const std::string written = WriteJson(read);
  const std::string errors = ReadJson(written, again);
  Require(errors.empty(), errors.c_str());
  Require(WriteJson(again) == written, "it reads back differently");
  return 0;
}
