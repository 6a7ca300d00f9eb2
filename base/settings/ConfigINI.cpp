#include "base/settings/ConfigINI.h"

#include "base/settings/ParseValue.h"
#include "base/utils/Helpers.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/type/IntegerAccess.h"

#include <algorithm>
#include <iostream>
#include <set>
#include <stdexcept>

namespace Tessaryn::Utilities {
using namespace Engine;

namespace {

const ConfigAttribute* ConfigOf(const Field& field) {
  return ConfigExtensions::GetCustomAttribute<ConfigAttribute>(field);
}

const TypeConverterAttribute* ConverterOf(const FieldType& type) {
  return type.m_record ? type.m_record().GetAttributes().Find<TypeConverterAttribute>() : nullptr;
}

template <class T> bool ReadNumber(std::string_view text, const FieldType& type, void* value) {
  const auto number = type.m_size == sizeof(T) ? Zanter::ParseNumber<T>(text) : std::nullopt;
  if (number) *static_cast<T*>(value) = *number;
  return bool(number);
}

void ReadValue(std::string_view text, const Field& field, void* object) {
  const FieldType& type = *field.m_type;
  void* value = field.In(object);
  if (const auto* converter = ConverterOf(type)) return converter->m_fromText(text, value);
  if (type.m_kind == FieldType::Bool) {
    const std::string word = ToLowerCase(text);
    *static_cast<bool*>(value) = word != "no" && word != "false" && word != "0";
  } else if (type.m_kind == FieldType::String) {
    *static_cast<std::string*>(value) = text;
  } else if (type.m_kind == FieldType::Enum) {
    const auto* named = type.m_names().Find(text, true);
    Detail::StoreInteger(type, value, named ? named->m_value : 0);
  } else if (!(type.m_kind == FieldType::Integer && ReadNumber<int32_t>(text, type, value)) &&
             !(type.m_kind == FieldType::Float && ReadNumber<float>(text, type, value))) {
    throw std::invalid_argument(Format("\"{0}\" isn't a valid value for {1}", text, field.m_name));
  }
}

/// Returns an empty string if the type has no text form.
std::string ValueText(const Field& field, const void* object) {
  const FieldType& type = *field.m_type;
  const void* value = field.In(object);
  if (const auto* converter = ConverterOf(type)) return converter->m_toText(value);
  switch (type.m_kind) {
    case FieldType::Bool: return Format("{0}", *static_cast<const bool*>(value));
    case FieldType::String: return *static_cast<const std::string*>(value);
    case FieldType::Enum: return std::string(type.m_names().NameOf(int64_t(Detail::LoadInteger(type, value))));
    case FieldType::Integer: return Format("{0}", int64_t(Detail::LoadInteger(type, value)));
    case FieldType::Float: return type.m_size == sizeof(float) ? Format("{0}", *static_cast<const float*>(value)) : "";
    default: return {};
  }
}

}  // namespace

void ObjectExtensions::InitializePropertyDefaultValues(const TypeInfo& type, void* object) {
  for (const Field& field : type.Fields()) {
    const ConfigAttribute* config = ConfigOf(field);
    if (config && config->m_default) ReadValue(*config->m_default, field, object);
  }
}

void ConfigINI::InitPropertyMapping(const TypeInfo& type, void* object) {
  m_type = &type;
  m_object = object;
  ObjectExtensions::InitializePropertyDefaultValues(type, object);
  for (const Field& field : type.Fields()) {
    if (const ConfigAttribute* config = ConfigOf(field))
      m_PropertyNameMapping[ToLowerCase(config->m_key)] = field.m_name;
  }
}

const Field* ConfigINI::GetPropertyInfo(std::string_view key) const {
  const auto found = m_PropertyNameMapping.find(key);
  return found == m_PropertyNameMapping.end() ? nullptr : m_type->FindField(found->second);
}

void ConfigINI::SetPropertyValue(std::string_view key, std::string_view value) {
  const Field* field = GetPropertyInfo(key);
  if (!field || value.empty()) return;
  try {
    ReadValue(value, *field, m_object);
  } catch (const std::exception& error) { std::cout << error.what() << std::endl; }
}

bool ConfigINI::LoadFromIni(std::istream& reader) {
  std::set<std::string> seen;
  for (std::string rawLine; std::getline(reader, rawLine);) {
    const std::string_view line = std::string_view(rawLine).substr(0, rawLine.find(';'));
    if (line.starts_with('[') || std::ranges::count(line, '=') != 1) continue;
    const std::string key = ToLowerCase(Trimmed(line.substr(0, line.find('='))));
    if (!seen.insert(key).second) {
      Log(LogKind::Error, Format("The property {0} is present twice in the config file !", key));
      return false;
    }
    SetPropertyValue(key, Trimmed(line.substr(line.find('=') + 1)));
  }
  return true;
}

void ConfigINI::SaveToIni(std::ostream& writer) const {
  std::multimap<std::string_view, const Field*> byCategory;  // equal keys keep their order
  for (const Field& field : m_type->Fields()) {
    if (const ConfigAttribute* config = ConfigOf(field)) byCategory.emplace(config->m_category, &field);
  }
  std::string_view section;
  for (const auto& [category, field] : byCategory) {
    const std::string value = ValueText(*field, m_object);
    if (value.empty()) continue;
    if (std::exchange(section, category) != category) writer << "\n[" << category << "]\n";
    writer << field->m_name << " = " << value;
    if (const ConfigAttribute& config = *ConfigOf(*field); !config.m_description.empty()) {
      writer << (config.m_default ? Format("; Default({0})\t ; {1}", *config.m_default, config.m_description)
                                  : Format("; {0}", config.m_description));
    }
    writer << '\n';
  }
}

}  // namespace Tessaryn::Utilities
