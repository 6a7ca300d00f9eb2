#pragma once
#include "engine/type/JsonDocument.h"
#include "engine/type/TypeInfo.h"

namespace Engine {

class Curve;
struct LayerMask;
struct Quat;

/// Reads objects from JSON by their type descriptions. A missing key leaves a field unchanged. So does null, except
/// that it clears references, owned objects and optional values. A value of the wrong type is reported as an error and
/// not used. References and event listeners are supported only by the derived ContentReader.
class FieldReader {
public:
  struct Options {
    bool m_ignoreCase = false;     // for keys and enumerators
    bool m_refuseUnknown = false;  // reports keys that match no field as errors
    bool m_skipNewNames = false;   // ignores unknown enumerators, both as values and as keys of maps
  };
  FieldReader(const JsonDocument& document, const Options& options) : m_document(document), m_options(options) {}
  virtual ~FieldReader() = default;

  void Read(const Json& json, const FieldType& type, void* field);
  /// `object` is the complete object. `besides` are keys that don't belong to fields, such as "type".
  void ReadFields(const Json& json, const TypeInfo& type, void* object,
                  std::initializer_list<std::string_view> besides = {});
  void ReadField(const Json& json, const TypeInfo& type, const Field& field, void* object);

  /// All errors, one on each line: "3:12: Gate.delay: a number is expected, not a string".
  const std::string& Errors() const { return m_errors; }
  void Fail(const Json& at, std::string_view what);

protected:
  virtual void ReadReference(const Json& json, const FieldType& type, RefBase& reference);
  /// Called for an object in a std::unique_ptr after its fields have been read.
  virtual void Finish(Object& object) { object.WhenLoaded(); }
  /// Reads a number. ContentReader overrides this to read the names of layers.
  virtual void ReadLayers(const Json& json, const FieldType& type, LayerMask& layers);
  virtual void ReadColour(const Json& json, Colour& colour);
  virtual void ReadListeners(const Json& json, const FieldType& type, void* event);

private:
  void Expect(std::string_view expected, const Json& json);
  void ReadInteger(const Json& json, const FieldType& type, void* field);
  bool ReadReal(const Json& json, float& number);
  /// Returns false if the JSON is neither a number nor the name of a known enumerator, or a list of such names.
  bool ReadEnum(const Json& json, const FieldType& type, void* field);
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
  const TypeInfo* m_type = nullptr;  // the type and field that are being read, for error messages
  const Field* m_field = nullptr;
};

/// For JSON that may come from a newer version of the game or of its services.
constexpr FieldReader::Options LenientReading{.m_ignoreCase = true, .m_skipNewNames = true};

}  // namespace Engine
