#include "engine/type/FieldWriter.h"

#include "engine/math/Curve.h"
#include "engine/math/Quat.h"
#include "engine/type/IntegerAccess.h"
#include "engine/type/Types.h"

#include <array>
#include <bit>

namespace Engine {

void FieldWriter::WriteRecord(const TypeInfo& type, const void* object, std::string_view className) {
  m_json.BeginObject();
  if (!className.empty()) m_json.Key("type").Write(className);
  for (const Field& field : type.Fields()) {
    if (field.m_type->m_kind == FieldType::Listeners) continue;
    m_json.Key(field.m_name);
    if (field.m_attributes.Find<WrittenAsNumber>()) {
      WriteInteger(Detail::LoadInteger(*field.m_type, field.In(object)));
    } else {
      Write(*field.m_type, field.In(object));
    }
  }
  m_json.End();
}

void FieldWriter::Write(const FieldType& type, const void* field) {
  switch (type.m_kind) {
    case FieldType::Bool: m_json.Write(*static_cast<const bool*>(field)); break;
    case FieldType::String: m_json.Write(*static_cast<const std::string*>(field)); break;
    case FieldType::Layers:
    case FieldType::Integer: WriteInteger(Detail::LoadInteger(type, field)); break;
    case FieldType::Float:
      if (type.m_size == sizeof(float)) {
        m_json.Write(*static_cast<const float*>(field));
      } else {
        m_json.Write(*static_cast<const double*>(field));
      }
      break;
    case FieldType::Enum: WriteEnum(type.m_names(), Detail::LoadInteger(type, field)); break;
    case FieldType::Vector: WriteReals({static_cast<const float*>(field), type.m_size}); break;
    case FieldType::Rotation: WriteReals({static_cast<const float*>(field), 4}); break;
    case FieldType::Colour: WriteColour(*static_cast<const Colour*>(field)); break;
    case FieldType::Curve:
      m_json.BeginArray();
      for (const Curve::Key& key : static_cast<const Curve*>(field)->Keys()) {
        WriteReals(std::array{key.m_time, key.m_value, key.m_inTangent, key.m_outTangent});
      }
      m_json.End();
      break;
    case FieldType::Reference: WriteReference(m_json, *static_cast<const RefBase*>(field)); break;
    case FieldType::Record: WriteRecord(type.m_record(), field); break;
    case FieldType::Owner: WriteOwned(*type.m_owner, field); break;
    case FieldType::Optional:
      if (type.m_list->m_count(field)) {
        Write(*type.m_element, type.m_list->m_begin(field));
      } else {
        m_json.WriteNull();
      }
      break;
    case FieldType::List: WriteList(type, field); break;
    case FieldType::Map: WriteMap(type, field); break;
    case FieldType::Listeners: break;
  }
}

void FieldWriter::WriteList(const FieldType& type, const void* list) {
  auto* element = static_cast<const char*>(type.m_list->m_begin(list));
  m_json.BeginArray();
  for (size_t i = type.m_list->m_count(list); i > 0; --i) {
    Write(*type.m_element, element);
    element += type.m_list->m_stride;
  }
  m_json.End();
}

void FieldWriter::WriteMap(const FieldType& type, const void* map) {
  m_json.BeginObject();
  type.m_map->m_each(map, [&](const MapKey& key, const void* value) {
    std::string_view name = key.m_text;
    if (type.m_key->m_kind == FieldType::Enum) name = type.m_key->m_names().NameOf(key.m_number);
    const bool isNumber = name.empty() && type.m_key->m_kind != FieldType::String;
    m_json.Key(isNumber ? std::to_string(key.m_number) : std::string(name));
    Write(*type.m_element, value);
  });
  m_json.End();
}

void FieldWriter::WriteInteger(Detail::Wide number) {
  if (number < 0) {
    m_json.Write(int64_t(number));
  } else {
    m_json.Write(uint64_t(number));
  }
}

/// Writes the name of the value. If it has none, writes the names of its bits, or a number if one of them has no name.
void FieldWriter::WriteEnum(const EnumNames& names, Detail::Wide value) {
  if (const std::string_view name = names.NameOf(int64_t(value)); !name.empty()) {
    m_json.Write(name);
    return;
  }
  auto rest = uint64_t(value);
  std::vector<std::string_view> flags;
  for (const EnumNames::Entry& entry : names) {
    const auto bit = uint64_t(entry.m_value);
    if (!std::has_single_bit(bit) || !(rest & bit)) continue;
    flags.push_back(entry.m_name);
    rest &= ~bit;
  }
  if (rest) return WriteInteger(value);
  m_json.BeginArray();
  for (const std::string_view name : flags) m_json.Write(name);
  m_json.End();
}

void FieldWriter::WriteReals(std::span<const float> numbers) {
  m_json.BeginArray();
  for (const float number : numbers) m_json.Write(number);
  m_json.End();
}

void FieldWriter::WriteColour(const Colour& colour) {
  const std::string text = colour.ToText();
  if (Colour::Parse(text) == colour) {
    m_json.Write(text);
  } else {
    WriteReals(std::array{colour.r, colour.g, colour.b, colour.a});
  }
}

void FieldWriter::WriteOwned(const OwnerAccess& access, const void* owner) {
  const void* object = access.m_get(owner);
  const TypeInfo* type = object ? g_types.Find(access.m_class(owner)) : nullptr;
  if (type) {
    WriteRecord(*type, object, type->Name());
  } else {
    m_json.WriteNull();
  }
}

}  // namespace Engine
