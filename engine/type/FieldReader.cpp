#include "engine/type/FieldReader.h"

#include "engine/math/Curve.h"
#include "engine/math/Quat.h"
#include "engine/text/Format.h"
#include "engine/type/IntegerAccess.h"
#include "engine/type/Types.h"

#include <strings.h>

#include <charconv>
#include <optional>
#include <tuple>

namespace Engine {
namespace {

using Detail::Wide;

constexpr size_t MaxErrorText = 10'000;  // a limit, as a malicious text can contain millions of errors

std::string_view Describe(const Json& json) {
  switch (json.GetKind()) {
    case Json::Null: return "null";
    case Json::Bool: return "a boolean";
    case Json::String: return "a string";
    case Json::Array: return "an array";
    case Json::Object: return "an object";
    default: return "a number";
  }
}

/// Returns nullopt if the value isn't an integer.
std::optional<Wide> ToInteger(const Json& json) {
  if (json.GetKind() == Json::Integer) return json.AsInteger();
  if (json.GetKind() == Json::Unsigned) return uint64_t(json.AsInteger());
  const double number = json.AsNumber();
  if (json.GetKind() != Json::Real || std::abs(number) > 1e30 || number != std::floor(number)) return {};
  return Wide(number);
}

std::optional<int64_t> ToInteger(std::string_view text) {
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

void FieldReader::Fail(const Json& at, std::string_view what) {
  if (m_errors.size() > MaxErrorText) return;
  if (!m_errors.empty()) m_errors += '\n';
  m_errors += m_document.PositionOf(at);
  if (m_field) m_errors += Format(": {0}.{1}", m_type->Name(), m_field->m_name);
  m_errors += ": ";
  m_errors += what;
}

void FieldReader::Expect(std::string_view expected, const Json& json) {
  Fail(json, Format("{0} is expected, not {1}", expected, Describe(json)));
}

const Field* FieldReader::FindField(const TypeInfo& type, std::string_view key) const {
  if (!m_options.m_ignoreCase) return type.FindField(key);
  for (const Field& field : type.Fields()) {
    const std::string& name = field.m_name;
    if (name.size() == key.size() && !strncasecmp(name.data(), key.data(), key.size())) return &field;
  }
  return nullptr;
}

void FieldReader::ReadFields(const Json& json, const TypeInfo& type, void* object,
                             std::initializer_list<std::string_view> besides) {
  if (json.GetKind() != Json::Object) return Expect("an object", json);
  for (const auto [key, value] : json.Entries()) {
    if (std::find(besides.begin(), besides.end(), key) != besides.end()) continue;
    if (const Field* field = FindField(type, key)) {
      ReadField(value, type, *field, object);
    } else if (m_options.m_refuseUnknown) {
      Fail(value, Format("{0} has no field called {1}", type.Name(), key));
    }
  }
}

void FieldReader::ReadField(const Json& json, const TypeInfo& type, const Field& field, void* object) {
  const auto outer = std::tuple(m_type, m_field);
  m_type = &type;
  m_field = &field;
  Read(json, *field.m_type, field.In(object));
  std::tie(m_type, m_field) = outer;
}

void FieldReader::Read(const Json& json, const FieldType& type, void* field) {
  const bool canBeNone =
      type.m_kind == FieldType::Reference || type.m_kind == FieldType::Owner || type.m_kind == FieldType::Optional;
  if (json.IsNull() && !canBeNone) return;
  switch (type.m_kind) {
    case FieldType::Bool:
      if (json.GetKind() != Json::Bool) return Expect("a boolean", json);
      *static_cast<bool*>(field) = json.AsBool();
      return;
    case FieldType::String:
      if (json.GetKind() != Json::String) return Expect("a string", json);
      *static_cast<std::string*>(field) = json.AsString();
      return;
    case FieldType::Integer: return ReadInteger(json, type, field);
    case FieldType::Float:
      if (type.m_size == sizeof(float)) {
        ReadReal(json, *static_cast<float*>(field));
      } else if (json.IsNumber()) {
        *static_cast<double*>(field) = json.AsNumber();
      } else {
        Expect("a number", json);
      }
      return;
    case FieldType::Enum: ReadEnum(json, type, field); return;
    case FieldType::Vector: ReadReals(json, {static_cast<float*>(field), type.m_size}); return;
    case FieldType::Rotation: return ReadRotation(json, *static_cast<Quat*>(field));
    case FieldType::Colour: return ReadColour(json, *static_cast<Colour*>(field));
    case FieldType::Curve: return ReadCurve(json, *static_cast<Curve*>(field));
    case FieldType::Layers: return ReadLayers(json, type, *static_cast<LayerMask*>(field));
    case FieldType::Reference: return ReadReference(json, type, *static_cast<RefBase*>(field));
    case FieldType::Record: return ReadFields(json, type.m_record(), field);
    case FieldType::Owner: return ReadOwned(json, *type.m_owner, field);
    case FieldType::Optional: return ReadOptional(json, type, field);
    case FieldType::List: return ReadList(json, type, field);
    case FieldType::Map: return ReadMap(json, type, field);
    case FieldType::Listeners: return ReadListeners(json, type, field);
  }
}

void FieldReader::ReadInteger(const Json& json, const FieldType& type, void* field) {
  const std::optional<Wide> number = ToInteger(json);
  if (!number) return Expect("an integer", json);
  if (!Detail::StoreInteger(type, field, *number)) Fail(json, "the number is out of range");
}

bool FieldReader::ReadReal(const Json& json, float& number) {
  if (!json.IsNumber()) {
    Expect("a number", json);
  } else if (std::isinf(float(json.AsNumber()))) {
    Fail(json, "the number is too large");
  } else {
    number = float(json.AsNumber());
    return true;
  }
  return false;
}

bool FieldReader::ReadReals(const Json& json, std::span<float> numbers) {
  float read[4];
  if (json.GetKind() != Json::Array || json.Size() != numbers.size()) {
    Fail(json, Format("an array of {0} numbers is expected", numbers.size()));
    return false;
  }
  size_t i = 0;
  for (const Json& number : json.Items()) {
    if (!ReadReal(number, read[i++])) return false;
  }
  std::copy_n(read, numbers.size(), numbers.begin());
  return true;
}

/// Reads an enumerator by its name, or a set of flags as a list of names. Numbers are accepted, too.
bool FieldReader::ReadEnum(const Json& json, const FieldType& type, void* field) {
  if (json.IsNumber()) {
    ReadInteger(json, type, field);
    return true;
  }
  uint64_t bits = 0;
  auto add = [&](const Json& name) {
    const EnumNames::Entry* entry = type.m_names().Find(name.AsString(), m_options.m_ignoreCase);
    if (entry) {
      bits |= uint64_t(entry->m_value);
    } else if (!m_options.m_skipNewNames) {
      Fail(name, Format("there is no enumerator called \"{0}\"", name.AsString()));
    }
    return entry != nullptr;
  };
  if (json.GetKind() == Json::Array) {
    for (const Json& name : json.Items()) {
      if (!add(name)) return false;
    }
  } else if (json.GetKind() != Json::String) {
    Expect("a name", json);
    return false;
  } else if (!add(json)) {
    return false;
  }
  std::memcpy(field, &bits, type.m_size);
  return true;
}

/// Reads a rotation from three angles in degrees, or from the four numbers of a quaternion.
void FieldReader::ReadRotation(const Json& json, Quat& rotation) {
  float numbers[4] = {};
  if (!ReadReals(json, std::span(numbers, json.Size() == 4 ? 4 : 3))) return;
  const auto [x, y, z, w] = numbers;
  const Quat quaternion{x, y, z, w};
  if (json.Size() == 3) {
    rotation = Quat::FromEuler(x, y, z);
  } else if (std::abs(Dot(quaternion, quaternion) - 1) < 1e-5f) {
    rotation = quaternion;  // unchanged, so that writing and reading preserves every bit
  } else {
    rotation = quaternion.Normalized();
  }
}

/// Reads a colour from "#RRGGBBAA", or from four numbers if its values are outside the range of that format.
void FieldReader::ReadColour(const Json& json, Colour& colour) {
  if (json.GetKind() == Json::Array) {
    float parts[4] = {};
    if (ReadReals(json, parts)) colour = {parts[0], parts[1], parts[2], parts[3]};
  } else if (const std::optional<Colour> parsed = Colour::Parse(json.AsString())) {
    colour = *parsed;
  } else {
    Fail(json, "a colour is expected: \"#RRGGBBAA\"");
  }
}

void FieldReader::ReadCurve(const Json& json, Curve& curve) {
  if (json.GetKind() != Json::Array) return Expect("an array of keys", json);
  std::vector<Curve::Key> keys;
  for (const Json& key : json.Items()) {
    float parts[4] = {};
    if (!ReadReals(key, parts)) return;
    keys.push_back({parts[0], parts[1], parts[2], parts[3]});
  }
  curve = Curve(std::move(keys));
}

void FieldReader::ReadOptional(const Json& json, const FieldType& type, void* optional) {
  void* value = type.m_list->m_reset(optional, json.IsNull() ? 0 : 1);
  if (!value) return;
  const size_t errors = m_errors.size();
  bool isKnown = true;
  if (type.m_element->m_kind == FieldType::Enum) {
    isKnown = ReadEnum(json, *type.m_element, value);
  } else {
    Read(json, *type.m_element, value);
  }
  if (!isKnown || m_errors.size() > errors) type.m_list->m_reset(optional, 0);
}

void FieldReader::ReadList(const Json& json, const FieldType& type, void* list) {
  if (json.GetKind() != Json::Array) return Expect("an array", json);
  auto* element = static_cast<char*>(type.m_list->m_reset(list, json.Size()));
  if (!element && json.Size()) return Fail(json, "the array must have another length");
  for (const Json& value : json.Items()) {
    Read(value, *type.m_element, element);
    element += type.m_list->m_stride;
  }
}

void FieldReader::ReadMap(const Json& json, const FieldType& type, void* map) {
  if (json.GetKind() != Json::Object) return Expect("an object", json);
  type.m_map->m_clear(map);
  for (const auto [key, value] : json.Entries()) {
    std::optional<int64_t> number = 0;
    if (type.m_key->m_kind == FieldType::Enum) {
      const EnumNames::Entry* entry = type.m_key->m_names().Find(key, m_options.m_ignoreCase);
      number = entry ? entry->m_value : ToInteger(key);
    } else if (type.m_key->m_kind == FieldType::Integer) {
      number = ToInteger(key);
    }
    if (number) {
      Read(value, *type.m_element, type.m_map->m_insert(map, {key, *number}));
    } else if (type.m_key->m_kind != FieldType::Enum || !m_options.m_skipNewNames) {
      Fail(value, Format("\"{0}\" isn't a valid key here", key));
    }
  }
}

void FieldReader::ReadOwned(const Json& json, const OwnerAccess& access, void* owner) {
  if (json.IsNull()) return access.m_reset(owner, nullptr);
  const std::string_view name = json["type"].AsString();
  if (g_types.IsSkipped(name)) return access.m_reset(owner, nullptr);
  const TypeInfo* type = name.empty() ? g_types.Find(*access.m_base) : g_types.Find(name);
  const TypeInfo::Base* base = type ? type->FindBase(*access.m_base) : nullptr;
  void* object = base ? type->Make() : nullptr;
  if (!object) return Fail(json, Format("\"{0}\" isn't a suitable type here", name));
  access.m_reset(owner, base->In(object));
  ReadFields(json, *type, object, {"type"});
  if (const TypeInfo::Base* asObject = type->FindBase(typeid(Object)))
    Finish(*static_cast<Object*>(asObject->In(object)));
}

void FieldReader::ReadReference(const Json& json, const FieldType&, RefBase& reference) {
  if (!json.IsNull()) return Fail(json, "this text can't refer to objects");
  reference = RefBase();
}

void FieldReader::ReadLayers(const Json& json, const FieldType& type, LayerMask& layers) {
  ReadInteger(json, type, &layers);
}

void FieldReader::ReadListeners(const Json& json, const FieldType&, void*) { Fail(json, "this text can't list calls"); }

}  // namespace Engine
