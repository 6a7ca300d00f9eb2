#pragma once
#include "base/json/JsonValue.h"
#include "engine/type/Schema.h"

#include <memory>

namespace Quillon {

/// The client's JSON, for what it sends to online services and receives from them. The parser accepts any text.
///
/// Data classes are those that describe themselves (engine/type/Schema.h). The fields in a class's description become
/// the members of the JSON object. Fields that are described with `Named` have that name:
///
///     if (auto team = Json::DeserializeType<PlayerTeam>(response)) Show(*team);
///
/// A field of type Item may hold an object of a derived class. The full name of the object's class is then written as
/// "@type". When it is read, it must be the name of a registered class that derives from Item.
class Json {
public:
  static constexpr std::string_view POLYMORPHISM_PROPERTY = "@type";
  static constexpr std::string_view PRETTY_INDENT = "  ";
  static constexpr int MaxDepth = 256;

  /// A data class can implement these interfaces to see the JSON object that was written from it, or that it was read
  /// from.
  class IOnSerialized {
  public:
    virtual void OnSerialized(JsonValue& jsonObject) = 0;

  protected:
    ~IOnSerialized() = default;
  };
  class IOnDeSerialized {
  public:
    virtual void OnDeSerialized(const JsonValue& jsonObject) = 0;

  protected:
    ~IOnDeSerialized() = default;
  };

  // JSON values

  /// Returns JSON without spaces and line breaks. Characters beyond ASCII are escaped. Infinity and NaN become null.
  static std::string SerializeJsonObject(const JsonValue& jsonObj);

  /// Parses a JSON text. This never fails, and tolerates mistakes that services make: missing or extra commas, a string
  /// without its end, and text after the value. A malformed array or object becomes null, and so does the whole text if
  /// it is nested more than MaxDepth levels deep. If several members have the same name, the last one counts.
  static JsonValue DeserializeJsonObject(const std::string& json);

  /// Removes empty strings from arrays and objects at any depth. Null values remain.
  static void RemoveNullOrEmptyStringValue(JsonValue& jsonObject);

  /// Adds line breaks and indentation to a compact JSON text.
  static std::string Prettify(std::string_view str, std::string_view indentation = PRETTY_INDENT);

  // Data classes

  /// Returns null if the JSON doesn't describe a T. A field gets its default value if its member is null or has the
  /// wrong type. Throws if a number is out of range or an object can't be created.
  template <class T> static std::unique_ptr<T> DeserializeType(const JsonValue& jsonObject) {
    std::unique_ptr<T> made;
    if constexpr (std::has_virtual_destructor_v<T>) {
      Read(jsonObject, Engine::FieldTypeOf<std::unique_ptr<T>>, &made, false);
    } else {
      made = std::make_unique<T>();
      if (!Read(jsonObject, Engine::FieldTypeOf<T>, made.get(), false)) made.reset();
    }
    return made;
  }
  template <class T, std::convertible_to<std::string_view> Text>
  static std::unique_ptr<T> DeserializeType(const Text& jsonStr) {
    return DeserializeType<T>(DeserializeJsonObject(std::string(jsonStr)));
  }

  /// Changes an object according to the JSON. Fields that the JSON doesn't contain keep their values.
  template <class T> static void UpdateType(T& obj, const JsonValue& updateJsonObject) {
    if (updateJsonObject.IsNull()) return;
    if constexpr (std::is_polymorphic_v<T>) {
      ReadObject(updateJsonObject, ClassOf(obj), dynamic_cast<void*>(&obj), true);
    } else {
      Read(updateJsonObject, Engine::FieldTypeOf<T>, &obj, true);
    }
  }
  template <class T, std::convertible_to<std::string_view> Text>
  static void UpdateType(T& obj, const Text& updateJson) {
    UpdateType(obj, DeserializeJsonObject(std::string(updateJson)));
  }

  /// If `polymorphism` is true, an object of a derived class gets the member "@type".
  template <class T> static JsonValue SerializeTypeToJsonObject(const T& obj, bool polymorphism = true) {
    if constexpr (std::is_polymorphic_v<T>) {
      return WriteObject(typeid(T), ClassOf(obj), dynamic_cast<const void*>(&obj), polymorphism);
    } else {
      return Write(Engine::FieldTypeOf<T>, &obj, polymorphism);
    }
  }
  template <class T> static std::string SerializeType(const T& obj, bool polymorphism = true) {
    return SerializeJsonObject(SerializeTypeToJsonObject(obj, polymorphism));
  }

private:
  /// Returns the description of the object's actual class. Derived classes must be registered.
  template <class T> static const Engine::TypeInfo& ClassOf(const T& obj) {
    return typeid(obj) == typeid(T) ? Engine::DescriptionOf<T>() : FindClass(typeid(obj));
  }
  static const Engine::TypeInfo& FindClass(const std::type_info& type);

  /// Returns false if the JSON doesn't fit the field, which then has its default value.
  static bool Read(const JsonValue& json, const Engine::FieldType& type, void* field, bool update);
  static bool ReadFitting(const JsonValue& json, const Engine::FieldType& type, void* field, bool update);
  static void ReadObject(const JsonValue& json, const Engine::TypeInfo& type, void* object, bool update);
  static void ReadOwned(const JsonValue& json, const Engine::OwnerAccess& access, void* owner, bool update);

  static JsonValue Write(const Engine::FieldType& type, const void* field, bool polymorphism);
  static JsonValue WriteObject(const std::type_info& expected, const Engine::TypeInfo& type, const void* object,
                               bool polymorphism);
  static void WriteFields(const Engine::TypeInfo& type, const void* object, bool polymorphism, JsonValue& json);
};

}  // namespace Quillon
