#pragma once
#include "base/json/JsonValue.h"
#include "engine/type/Schema.h"

#include <memory>

namespace Quillon {

/// The client's JSON: what it sends to services and gets from them. Any text may come in.
///
/// Data classes are those that describe themselves (engine/type/Schema.h). The fields that a class lists are its
/// members here, `Named` ones under that name:
///
///     if (auto team = Json::DeserializeType<PlayerTeam>(answer)) Show(*team);
///
/// Where an Item is expected, there may be an object of a derived class. Its class's full name goes with it as "@type";
/// when it is read, that must be a registered class that derives from Item.
class Json {
public:
  static constexpr std::string_view POLYMORPHISM_PROPERTY = "@type";
  static constexpr std::string_view PRETTY_INDENT = "  ";
  static constexpr int MaxDepth = 256;

  /// What a data class may implement to see the object that was made of it, or that it was read from.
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

  // Plain trees

  /// Without blanks or line breaks. Everything beyond ASCII is escaped; numbers that JSON doesn't know are null.
  static std::string SerializeJsonObject(const JsonValue& jsonObj);

  /// Never fails, and is lenient where services are: commas may be missing or too many, a text may lack its end, and
  /// what follows the value doesn't matter. A list or object that makes no sense is none, and so is a text that is
  /// nested more than MaxDepth levels deep. Of members with the same name the last one counts.
  static JsonValue DeserializeJsonObject(const std::string& json);

  /// Removes empty texts from lists and objects, at any depth. None stays.
  static void RemoveNullOrEmptyStringValue(JsonValue& jsonObject);

  /// Lays a compact JSON text out on lines.
  static std::string Prettify(std::string_view str, std::string_view indentation = PRETTY_INDENT);

  // Data classes

  /// None when the JSON isn't about a T. A member that doesn't fit its field, or is null, gives the field's default.
  /// Throws when a number is out of range, and when an object can't be made.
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

  /// Changes only what the JSON mentions.
  template <class T> static void UpdateType(T& obj, const JsonValue& updateJsonObject) {
    if (updateJsonObject.IsNone()) return;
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

  /// With `polymorphism`, an object of a derived class carries "@type".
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
  /// The class that the object really is. Derived ones must be registered.
  template <class T> static const Engine::TypeInfo& ClassOf(const T& obj) {
    return typeid(obj) == typeid(T) ? Engine::DescriptionOf<T>() : FindClass(typeid(obj));
  }
  static const Engine::TypeInfo& FindClass(const std::type_info& type);

  /// False when the JSON doesn't fit. The field then has its default.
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
