#pragma once
#include "engine/type/Schema.h"

#include <iosfwd>
#include <map>
#include <optional>

namespace Tessaryn::Utilities {

/// An attribute that makes a field configurable.
struct ConfigAttribute {
  std::string m_key;                          // not case-sensitive
  std::optional<std::string> m_default = {};  // in the format of the file
  std::string m_category = {};                // section of the file in which the key is written
  std::string m_description = {};
};

struct ObjectExtensions {
  /// Sets those fields of a described object that have a default value.
  static void InitializePropertyDefaultValues(const Engine::TypeInfo& type, void* object);
};

/// Base of classes whose fields are read from and written to INI files, with lines such as `key = value ; comment`.
/// Fields may be bools, 32-bit numbers, texts, enumerations, and classes with a TypeConverterAttribute.
class ConfigINI {
public:
  ConfigINI(const ConfigINI&) = delete;

  /// Finds a field by its key in lower case. Null if not found.
  const Engine::Field* GetPropertyInfo(std::string_view key) const;
  /// Ignores empty values and unknown keys. If the value doesn't fit its field, prints a message to the standard
  /// output.
  void SetPropertyValue(std::string_view key, std::string_view value);
  /// Reads all keys of a file. Stops and returns false if a key occurs a second time.
  bool LoadFromIni(std::istream& reader);
  void SaveToIni(std::ostream& writer) const;

protected:
  ConfigINI() = default;
  ~ConfigINI() = default;
  /// Call this in the constructor of the derived class. It sets all fields to their defaults.
  template <class T> void InitPropertyMapping(T& self) { InitPropertyMapping(Engine::DescriptionOf<T>(), &self); }

private:
  void InitPropertyMapping(const Engine::TypeInfo& type, void* object);

  const Engine::TypeInfo* m_type = nullptr;
  void* m_object = nullptr;
  std::map<std::string, std::string, std::less<>> m_PropertyNameMapping;
};

}  // namespace Tessaryn::Utilities
