// Converts between JSON and described classes. The FieldType of a field determines its form in JSON.
#include "base/core/FullName.h"
#include "base/json/Json.h"
#include "engine/text/Format.h"
#include "engine/type/IntegerAccess.h"
#include "engine/type/Json.h"
#include "engine/type/Types.h"

#include <cmath>
#include <stdexcept>

namespace Quillon {

using namespace Engine;
using Kind = JsonValue::Kind;

namespace {

/// Searches by the last part of the name, which is unique among registered classes.
const TypeInfo* FindByFullName(std::string_view name) {
  const TypeInfo* type = g_types.Find(name.substr(name.rfind(':') + 1));
  return type && Zanter::FullName(type->Id()) == name ? type : nullptr;
}

/// Returns the object as interface I, or null if its class doesn't implement it.
template <class I> I* FindInterface(const TypeInfo& type, const void* object) {
  const TypeInfo::Base* base = type.FindBase(typeid(I));
  return base ? static_cast<I*>(base->In(const_cast<void*>(object))) : nullptr;
}

template <class T> bool ReadReal(const JsonValue& json, void* field) {
  if (!json.IsNumber()) return false;
  const T number = T(json.AsNumber());
  if (std::isinf(number)) throw std::out_of_range("JSON: a number is too large");
  *static_cast<T*>(field) = number;
  return true;
}

}  // namespace

const TypeInfo& Json::FindClass(const std::type_info& type) {
  if (const TypeInfo* found = g_types.Find(type)) return *found;
  throw std::invalid_argument("JSON: " + ClassName(type) + " isn't a registered class");
}

// Reading

bool Json::Read(const JsonValue& json, const FieldType& type, void* field, bool update) {
  const bool fits = ReadFitting(json, type, field, update);
  if (!fits && type.m_setDefault) type.m_setDefault(field);
  return fits;
}

bool Json::ReadFitting(const JsonValue& json, const FieldType& type, void* field, bool update) {
  const Kind kind = json.GetKind();
  switch (type.m_kind) {
    case FieldType::Bool:
      if (kind != Kind::Bool) return false;
      *static_cast<bool*>(field) = json.AsBool();
      return true;
    case FieldType::Integer:
      if (kind != Kind::Integer) return false;
      if (!Detail::StoreInteger(type, field, json.AsInteger()))
        throw std::out_of_range("JSON: a number is out of range");
      return true;
    case FieldType::Float:
      return type.m_size == sizeof(float) ? ReadReal<float>(json, field) : ReadReal<double>(json, field);
    case FieldType::String:
      if (kind != Kind::String) return false;
      *static_cast<std::string*>(field) = json.AsString();
      return true;
    case FieldType::Enum: {
      if (kind != Kind::String) return false;
      const EnumNames& names = type.m_names();
      const EnumNames::Entry* entry = names.Find(json.AsString());
      if (!entry && names.begin() != names.end()) entry = &*names.begin();
      return entry && Detail::StoreInteger(type, field, entry->m_value);
    }
    case FieldType::Record:
      if (kind != Kind::Object) return false;
      ReadObject(json, type.m_record(), field, update);
      return true;
    case FieldType::Owner:
      if (kind != Kind::Object) return false;
      ReadOwned(json, *type.m_owner, field, update);
      return true;
    case FieldType::Optional:
      return kind != Kind::Null && Read(json, *type.m_element, type.m_list->m_reset(field, 1), false);
    case FieldType::List: {
      if (kind != Kind::Array) return false;
      auto* element = static_cast<char*>(type.m_list->m_reset(field, json.Items().size()));
      if (!element) return json.Items().empty();
      for (const JsonValue& item : json.Items()) {
        Read(item, *type.m_element, element, false);
        element += type.m_list->m_stride;
      }
      return true;
    }
    case FieldType::Map:
      if (kind != Kind::Object) return false;
      if (!update) type.m_map->m_clear(field);
      if (type.m_key->m_kind != FieldType::String) return true;  // maps with other keys aren't supported
      for (const auto& [name, value] : json.Members()) {
        void* element = type.m_map->m_insert(field, {name.AsString()});
        if (type.m_element->m_setDefault) type.m_element->m_setDefault(element);
        Read(value, *type.m_element, element, false);
      }
      return true;
    default:  // vectors and similar types have the same form as in the game's other files
      return kind != Kind::Null && ReadJson(SerializeJsonObject(json), type, field, {}).empty();
  }
}

void Json::ReadObject(const JsonValue& json, const TypeInfo& type, void* object, bool update) {
  for (const auto& [name, value] : json.Members()) {
    if (const Field* field = type.FindField(name.AsString())) Read(value, *field->m_type, field->In(object), update);
  }
  if (auto* hook = FindInterface<IOnDeSerialized>(type, object)) hook->OnDeSerialized(json);
}

/// Creates an object of the class that the JSON names, if it names one. Only registered classes that derive from the
/// expected one are allowed, so that JSON from outside can't create anything else.
void Json::ReadOwned(const JsonValue& json, const OwnerAccess& access, void* owner, bool update) {
  const std::string_view name = json[POLYMORPHISM_PROPERTY].AsString();
  const TypeInfo* type = name.empty() ? &FindClass(*access.m_base) : FindByFullName(name);
  const TypeInfo::Base* base = type ? type->FindBase(*access.m_base) : nullptr;
  if (!base) throw std::invalid_argument(Format("JSON: \"{0}\" isn't a {1}", name, ClassName(*access.m_base)));

  const bool isSame = access.m_get(owner) && access.m_class(owner) == type->Id();
  if (!update || !isSame) {
    void* made = type->Make();
    if (!made) throw std::invalid_argument("JSON: " + type->Name() + " can't be made");
    access.m_reset(owner, base->In(made));
  }
  ReadObject(json, *type, const_cast<void*>(access.m_get(owner)), update && isSame);
}

// Writing

JsonValue Json::Write(const FieldType& type, const void* field, bool polymorphism) {
  switch (type.m_kind) {
    case FieldType::Bool: return *static_cast<const bool*>(field);
    case FieldType::Integer: {
      const Detail::Wide number = Detail::LoadInteger(type, field);
      return number < 0 ? JsonValue(int64_t(number)) : JsonValue(uint64_t(number));
    }
    case FieldType::Float:  // doubles are written as floats, because services and stored files contain these values
      return type.m_size == sizeof(float) ? *static_cast<const float*>(field)
                                          : float(*static_cast<const double*>(field));
    case FieldType::String: return *static_cast<const std::string*>(field);
    case FieldType::Enum: {
      const auto value = int64_t(Detail::LoadInteger(type, field));
      const std::string_view name = type.m_names().NameOf(value);
      return name.empty() ? JsonValue(std::to_string(value)) : JsonValue(name);
    }
    case FieldType::Record: {
      const TypeInfo& record = type.m_record();
      return WriteObject(record.Id(), record, field, polymorphism);
    }
    case FieldType::Owner: {
      const void* object = type.m_owner->m_get(field);
      if (!object) return {};
      return WriteObject(*type.m_owner->m_base, FindClass(type.m_owner->m_class(field)), object, polymorphism);
    }
    case FieldType::Optional:
      return type.m_list->m_count(field) ? Write(*type.m_element, type.m_list->m_begin(field), polymorphism)
                                         : JsonValue();
    case FieldType::List: {
      JsonValue list = JsonValue::Array();
      auto* element = static_cast<const char*>(type.m_list->m_begin(field));
      for (size_t i = type.m_list->m_count(field); i > 0; --i) {
        list.Add(Write(*type.m_element, element, polymorphism));
        element += type.m_list->m_stride;
      }
      return list;
    }
    case FieldType::Map: {
      JsonValue object = JsonValue::Object();
      if (type.m_key->m_kind != FieldType::String) return object;
      type.m_map->m_each(field, [&](const MapKey& key, const void* value) {
        object[key.m_text] = Write(*type.m_element, value, polymorphism);
      });
      return object;
    }
    default: return DeserializeJsonObject(WriteJson(type, field));
  }
}

JsonValue Json::WriteObject(const std::type_info& expected, const TypeInfo& type, const void* object,
                            bool polymorphism) {
  JsonValue json = JsonValue::Object();
  if (polymorphism && type.Id() != expected) json[POLYMORPHISM_PROPERTY] = Zanter::FullName(type.Id());
  WriteFields(type, object, polymorphism, json);
  if (auto* hook = FindInterface<IOnSerialized>(type, object)) hook->OnSerialized(json);
  return json;
}

/// Writes the fields of the class itself before those of its bases.
void Json::WriteFields(const TypeInfo& type, const void* object, bool polymorphism, JsonValue& json) {
  size_t inherited = 0;
  for (const TypeInfo::Base& base : type.Bases()) {
    if (base.m_direct && base.m_type) inherited += base.m_type->Fields().size();
  }
  for (const Field& field : type.Fields().subspan(inherited)) {
    json[field.m_name] = Write(*field.m_type, field.In(object), polymorphism);
  }
  for (const TypeInfo::Base& base : type.Bases()) {
    if (base.m_direct && base.m_type) WriteFields(*base.m_type, base.In(const_cast<void*>(object)), polymorphism, json);
  }
}

}  // namespace Quillon
