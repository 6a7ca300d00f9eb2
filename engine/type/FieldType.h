#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>

namespace Engine {

class EnumNames;
class TypeInfo;
struct FileCall;

/// How to reach into a list, whose elements lie side by side.
struct ListAccess {
  size_t m_stride;  // from one element to the next
  /// Gives the list so many new elements and tells where they begin; none when it can't have that many.
  void* (*m_reset)(void* list, size_t count);
  const void* (*m_begin)(const void* list);
  size_t (*m_count)(const void* list);
};

/// How to reach into a map. Keys are texts in files; the map may hold them as numbers or enumerators.
struct MapKey {
  std::string_view m_text;
  int64_t m_number = 0;
};
struct MapAccess {
  void (*m_clear)(void* map);
  void* (*m_insert)(void* map, const MapKey& key);
  void (*m_each)(const void* map, const std::function<void(const MapKey& key, const void* value)>& visit);
};

/// How to reach into a pointer that owns an object of its own class or of a derived one.
struct OwnerAccess {
  const std::type_info* m_base;
  void (*m_reset)(void* owner, void* objectAsBase);  // without an object it becomes empty
  const void* (*m_get)(const void* owner);           // the whole object
  const std::type_info& (*m_class)(const void* owner);
};

/// How files reach an event: they list calls for it.
struct EventAccess {
  size_t m_arguments;
  void (*m_add)(void* event, const std::shared_ptr<FileCall>& call);
};

/// What a field is, as plain data. One reader and one writer serve the fields of all classes by it, so that describing
/// a class costs little to compile.
struct FieldType {
  enum Kind : uint8_t {
    Flag,
    Integer,
    Real,
    Text,
    Enum,
    Vector,
    Rotation,
    Colour,
    Curve,
    Layers,     // a LayerMask
    Reference,  // a Ref
    Record,     // a described class, held by value
    Owner,      // a std::unique_ptr
    Optional,   // a std::optional; reached like a list that has room for one
    List,
    Map,
    Listeners,  // an Event
  };
  Kind m_kind;
  uint8_t m_size = 0;  // bytes of a number or enumerator; how many numbers a vector has
  bool m_isSigned = false;
  const EnumNames& (*m_names)() = nullptr;     // of an enumeration
  const std::string& (*m_target)() = nullptr;  // name of the class that a reference leads to
  TypeInfo& (*m_record)() = nullptr;
  const FieldType* m_key = nullptr;      // of a map
  const FieldType* m_element = nullptr;  // of a list, map or optional
  const ListAccess* m_list = nullptr;
  const MapAccess* m_map = nullptr;
  const OwnerAccess* m_owner = nullptr;
  const EventAccess* m_event = nullptr;
  void (*m_setDefault)(void* field) = nullptr;  // to what a new object of the C++ type is; none when there is no such
};

}  // namespace Engine
