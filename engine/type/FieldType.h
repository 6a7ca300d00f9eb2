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
struct ListenerFromFile;

/// Functions to access a list whose elements are contiguous in memory.
struct ListAccess {
  size_t m_stride;  // distance between two elements in bytes
  /// Replaces the list by `count` new elements and returns the first one. Null if the list can't have that size.
  void* (*m_reset)(void* list, size_t count);
  const void* (*m_begin)(const void* list);
  size_t (*m_count)(const void* list);
};

/// The key of a map's element. It is a text in files, while the map may use numbers or enumerators.
struct MapKey {
  std::string_view m_text;
  int64_t m_number = 0;
};
struct MapAccess {
  void (*m_clear)(void* map);
  void* (*m_insert)(void* map, const MapKey& key);
  void (*m_each)(const void* map, const std::function<void(const MapKey& key, const void* value)>& visit);
};

/// Functions to access a std::unique_ptr to an object of its class or a derived one.
struct OwnerAccess {
  const std::type_info* m_base;
  void (*m_reset)(void* owner, void* objectAsBase);  // null empties the pointer
  const void* (*m_get)(const void* owner);           // address of the complete object
  const std::type_info& (*m_class)(const void* owner);
};

/// Functions to add the calls that a content file lists to an event.
struct EventAccess {
  size_t m_arguments;
  void (*m_add)(void* event, const std::shared_ptr<ListenerFromFile>& listener);
};

/// The type of a field, as plain data. One reader and one writer use it for the fields of all classes, which keeps
/// compile times short.
struct FieldType {
  enum Kind : uint8_t {
    Bool,
    Integer,
    Float,  // float or double
    String,
    Enum,
    Vector,
    Rotation,
    Colour,
    Curve,
    Layers,     // a LayerMask
    Reference,  // a Ref
    Record,     // a described class, held by value
    Owner,      // a std::unique_ptr
    Optional,   // a std::optional, accessed like a list with at most one element
    List,
    Map,
    Listeners,  // an Event
  };
  Kind m_kind;
  uint8_t m_size = 0;  // bytes of a number or enumerator, or the number of components of a vector
  bool m_isSigned = false;
  const EnumNames& (*m_names)() = nullptr;     // names of an enumeration
  const std::string& (*m_target)() = nullptr;  // name of the class that a reference refers to
  TypeInfo& (*m_record)() = nullptr;
  const FieldType* m_key = nullptr;      // type of a map's keys
  const FieldType* m_element = nullptr;  // type of the elements of a list, map or optional
  const ListAccess* m_list = nullptr;
  const MapAccess* m_map = nullptr;
  const OwnerAccess* m_owner = nullptr;
  const EventAccess* m_event = nullptr;
  // Resets the field to a default-constructed value. Null if the type has no default constructor.
  void (*m_setDefault)(void* field) = nullptr;
};

}  // namespace Engine
