#pragma once
#include "engine/type/Schema.h"

#include <iosfwd>
#include <map>
#include <optional>

namespace Tessaryn::Utilities {

/// A remark that makes a described field configurable.
struct ConfigAttribute {
  std::string m_key;                          // in capitals or not
  std::optional<std::string> m_default = {};  // as a file would write it
  std::string m_category = {};                // the section that it is written in
  std::string m_description = {};
};

struct ObjectExtensions {
  /// Sets the fields of a described object that have a default.
  static void InitializePropertyDefaultValues(const Engine::TypeInfo& type, void* object);
};

/// Base of classes whose fields are read from and written to INI texts: lines of `key = value ; comment`. Fields may be
/// flags, 32-bit numbers, texts, enumerations, and classes with a TypeConverterAttribute.
class ConfigINI {
public:
  ConfigINI(const ConfigINI&) = delete;

  /// By its key in small letters; none when there is no such.
  const Engine::Field* GetPropertyInfo(std::string_view key) const;
  /// Passes over empty values and unknown keys. What doesn't fit its field is told on the standard output.
  void SetPropertyValue(std::string_view key, std::string_view value);
  /// Stops, and is false, at a key that comes a second time.
  bool LoadFromIni(std::istream& reader);
  void SaveToIni(std::ostream& writer) const;

protected:
  ConfigINI() = default;
  ~ConfigINI() = default;
  /// For the constructor of the derived class. Its fields get their defaults.
  template <class T> void InitPropertyMapping(T& self) { InitPropertyMapping(Engine::DescriptionOf<T>(), &self); }

private:
  void InitPropertyMapping(const Engine::TypeInfo& type, void* object);

  const Engine::TypeInfo* m_type = nullptr;
  void* m_object = nullptr;
  std::map<std::string, std::string, std::less<>> m_PropertyNameMapping;
};

}  // namespace Tessaryn::Utilities
