#pragma once
#include "engine/type/JsonDocument.h"
#include "engine/type/TypeInfo.h"

namespace Engine {

class Curve;
struct LayerMask;
struct Quat;

/// Fills described objects from JSON. Missing keys and nulls leave a field as it is, and so does what doesn't fit,
/// which becomes an error. References and calls mean something only in content, whose reader derives from this one.
class FieldReader {
public:
  struct Options {
    bool m_ignoreCase = false;     // of keys and enumerators
    bool m_refuseUnknown = false;  // a key that no field has is an error
    bool m_skipNewNames = false;   // unknown enumerators are no error, neither as values nor as keys of maps
  };
  FieldReader(const JsonDocument& document, const Options& options) : m_document(document), m_options(options) {}
  virtual ~FieldReader() = default;

  void Read(const Json& json, const FieldType& type, void* field);
  /// `object` is the whole object, and `besides` are keys that aren't meant for fields, such as "type".
  void ReadFields(const Json& record, const TypeInfo& type, void* object,
                  std::initializer_list<std::string_view> besides = {});
  void ReadField(const Json& json, const TypeInfo& type, const Field& field, void* object);

  /// A line for each error: "3:12: Gate.delay: a number is expected, not a text".
  const std::string& Errors() const { return m_errors; }
  void Fail(const Json& at, std::string_view what);

protected:
  virtual void ReadReference(const Json& json, const FieldType& type, RefBase& reference);
  /// For an owned object, once its fields are filled.
  virtual void Finish(Object& object) { object.WhenLoaded(); }
  /// Only content knows the names of layers. Here they are a number.
  virtual void ReadLayers(const Json& json, const FieldType& type, LayerMask& layers);
  virtual void ReadColour(const Json& json, Colour& colour);
  virtual void ReadListeners(const Json& json, const FieldType& type, void* event);

private:
  void Expect(std::string_view expected, const Json& json);
  void ReadWhole(const Json& json, const FieldType& type, void* field);
  bool ReadReal(const Json& json, float& number);
  void ReadEnum(const Json& json, const FieldType& type, void* field);
  bool ReadReals(const Json& json, std::span<float> numbers);
  void ReadRotation(const Json& json, Quat& rotation);
  void ReadCurve(const Json& json, Curve& curve);
  void ReadOptional(const Json& json, const FieldType& type, void* optional);
  void ReadList(const Json& json, const FieldType& type, void* list);
  void ReadMap(const Json& json, const FieldType& type, void* map);
  void ReadOwned(const Json& json, const OwnerAccess& access, void* owner);
  const Field* FindField(const TypeInfo& type, std::string_view key) const;

  const JsonDocument& m_document;
  const Options m_options;
  std::string m_errors;
  const TypeInfo* m_type = nullptr;  // where the reader is
  const Field* m_field = nullptr;
};

/// For texts that a newer version of the game or of its services may have written.
constexpr FieldReader::Options LenientReading{.m_ignoreCase = true, .m_skipNewNames = true};

}  // namespace Engine
