#pragma once
#include "engine/event/Event.h"
#include "engine/type/FieldType.h"
#include "engine/type/ListenerFromFile.h"
#include "engine/type/Names.h"

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

namespace Engine {

class Curve;
struct LayerMask;
struct Quat;
struct Vec2;
struct Vec3;
struct Vec4;

/// The description of a class. A class with a Describe can be read and written without being registered in Types.
template <class T> TypeInfo& DescriptionOf();

/// Maps a C++ type to its FieldType. There is a specialization for each family of types.
template <class T> struct FieldTypeFor;
template <class T> constexpr FieldType MakeFieldType() {
  FieldType type = FieldTypeFor<T>::s_type;
  if constexpr (std::default_initializable<T> && std::is_move_assignable_v<T>) {
    type.m_setDefault = [](void* field) { *static_cast<T*>(field) = T(); };
  }
  return type;
}
template <class T> inline constexpr FieldType FieldTypeOf = MakeFieldType<T>();

/// Numbers, enumerations, texts, the engine's mathematical types, and classes with a Describe.
template <class T> struct FieldTypeFor {
  static constexpr FieldType Make() {
    using Kind = FieldType::Kind;
    if constexpr (std::same_as<T, bool>) {
      return {.m_kind = Kind::Bool};
    } else if constexpr (std::is_integral_v<T>) {
      return {.m_kind = Kind::Integer, .m_size = sizeof(T), .m_isSigned = std::is_signed_v<T>};
    } else if constexpr (std::is_floating_point_v<T>) {
      return {.m_kind = Kind::Float, .m_size = sizeof(T)};
    } else if constexpr (std::is_enum_v<T>) {
      return {.m_kind = Kind::Enum,
              .m_size = sizeof(T),
              .m_isSigned = std::is_signed_v<std::underlying_type_t<T>>,
              .m_names = &EnumNamesOf<T>};
    } else if constexpr (std::same_as<T, std::string>) {
      return {.m_kind = Kind::String};
    } else if constexpr (std::same_as<T, Vec2>) {
      return {.m_kind = Kind::Vector, .m_size = 2};
    } else if constexpr (std::same_as<T, Vec3>) {
      return {.m_kind = Kind::Vector, .m_size = 3};
    } else if constexpr (std::same_as<T, Vec4>) {
      return {.m_kind = Kind::Vector, .m_size = 4};
    } else if constexpr (std::same_as<T, Quat>) {
      return {.m_kind = Kind::Rotation};
    } else if constexpr (std::same_as<T, Colour>) {
      return {.m_kind = Kind::Colour};
    } else if constexpr (std::same_as<T, Curve>) {
      return {.m_kind = Kind::Curve};
    } else if constexpr (std::same_as<T, LayerMask>) {
      return {.m_kind = Kind::Layers, .m_size = sizeof(T)};
    } else {
      static_assert(
          requires(Schema<T> & s) { T::Describe(s); }, "a field's class needs `static void Describe(Schema<T>&)`");
      return {.m_kind = Kind::Record, .m_record = &DescriptionOf<T>};
    }
  }
  static constexpr FieldType s_type = Make();
};

template <class T> struct FieldTypeFor<Ref<T>> {
  static constexpr FieldType s_type{.m_kind = FieldType::Reference, .m_target = &TypeName<T>};
};

template <class T> struct FieldTypeFor<std::vector<T>> {
  static_assert(!std::same_as<T, bool>, "flags in a std::vector have no address: use another type");
  using List = std::vector<T>;
  static void* Reset(void* list, size_t count) {
    *static_cast<List*>(list) = List(count);
    return static_cast<List*>(list)->data();
  }
  static const void* Begin(const void* list) { return static_cast<const List*>(list)->data(); }
  static size_t Count(const void* list) { return static_cast<const List*>(list)->size(); }
  static constexpr ListAccess s_access{sizeof(T), &Reset, &Begin, &Count};
  static constexpr FieldType s_type{.m_kind = FieldType::List, .m_element = &FieldTypeOf<T>, .m_list = &s_access};
};

template <class T, size_t N> struct FieldTypeFor<std::array<T, N>> {
  using List = std::array<T, N>;
  static void* Reset(void* list, size_t count) {
    if (count != N) return nullptr;
    *static_cast<List*>(list) = List();
    return list;
  }
  static const void* Begin(const void* list) { return list; }
  static size_t Count(const void*) { return N; }
  static constexpr ListAccess s_access{sizeof(T), &Reset, &Begin, &Count};
  static constexpr FieldType s_type{.m_kind = FieldType::List, .m_element = &FieldTypeOf<T>, .m_list = &s_access};
};

template <class T> struct FieldTypeFor<std::optional<T>> {
  using Optional = std::optional<T>;
  static void* Reset(void* optional, size_t count) {
    auto& value = *static_cast<Optional*>(optional);
    value.reset();
    return count ? &value.emplace() : nullptr;
  }
  static const void* Begin(const void* optional) { return &**static_cast<const Optional*>(optional); }
  static size_t Count(const void* optional) { return static_cast<const Optional*>(optional)->has_value(); }
  static constexpr ListAccess s_access{sizeof(T), &Reset, &Begin, &Count};
  static constexpr FieldType s_type{.m_kind = FieldType::Optional, .m_element = &FieldTypeOf<T>, .m_list = &s_access};
};

template <class Map> struct FieldTypeForMap {
  using Key = typename Map::key_type;
  static void Clear(void* map) { static_cast<Map*>(map)->clear(); }
  static void* Insert(void* map, const MapKey& key) {
    if constexpr (std::same_as<Key, std::string>) {
      return &(*static_cast<Map*>(map))[Key(key.m_text)];
    } else {
      return &(*static_cast<Map*>(map))[Key(key.m_number)];
    }
  }
  static void Each(const void* map, const std::function<void(const MapKey&, const void*)>& visit) {
    for (const auto& [key, value] : *static_cast<const Map*>(map)) {
      if constexpr (std::same_as<Key, std::string>) {
        visit({.m_text = key}, &value);
      } else {
        visit({.m_number = int64_t(key)}, &value);
      }
    }
  }
  static constexpr MapAccess s_access{&Clear, &Insert, &Each};
  static constexpr FieldType s_type{.m_kind = FieldType::Map,
                                    .m_key = &FieldTypeOf<Key>,
                                    .m_element = &FieldTypeOf<typename Map::mapped_type>,
                                    .m_map = &s_access};
};
template <class K, class V> struct FieldTypeFor<std::map<K, V>> : FieldTypeForMap<std::map<K, V>> {};
template <class K, class V>
struct FieldTypeFor<std::unordered_map<K, V>> : FieldTypeForMap<std::unordered_map<K, V>> {};

template <class T> struct FieldTypeFor<std::unique_ptr<T>> {
  static_assert(std::has_virtual_destructor_v<T>, "files choose among derived classes: give the base a virtual one");
  using Owner = std::unique_ptr<T>;
  static void Reset(void* owner, void* object) { static_cast<Owner*>(owner)->reset(static_cast<T*>(object)); }
  static const void* Get(const void* owner) {
    return dynamic_cast<const void*>(static_cast<const Owner*>(owner)->get());
  }
  static const std::type_info& Class(const void* owner) { return typeid(**static_cast<const Owner*>(owner)); }
  static constexpr OwnerAccess s_access{&typeid(T), &Reset, &Get, &Class};
  static constexpr FieldType s_type{.m_kind = FieldType::Owner, .m_owner = &s_access};
};

template <class... A> struct FieldTypeFor<Event<A...>> {
  static void Run(void* listener, A... eventArguments) {
    const std::array<Value, sizeof...(A)> values{Value::From(eventArguments)...};
    static_cast<const ListenerFromFile*>(listener)->Run(values);
  }
  static void Add(void* event, const std::shared_ptr<ListenerFromFile>& listener) {
    static_cast<EventBase*>(static_cast<Event<A...>*>(event))
        ->AddFromFile(Callback<void(A...)>::OfFunction(listener->m_target.Get(), listener, &Run));
  }
  static constexpr EventAccess s_access{sizeof...(A), &Add};
  static constexpr FieldType s_type{.m_kind = FieldType::Listeners, .m_event = &s_access};
};

}  // namespace Engine
