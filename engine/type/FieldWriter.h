#pragma once
#include "engine/type/IntegerAccess.h"
#include "engine/type/JsonWriter.h"
#include "engine/type/TypeInfo.h"

namespace Engine {

/// Marks an enumeration field that is written as a number. Reading accepts both numbers and names.
struct WrittenAsNumber {};

/// Writes objects as JSON by their type descriptions, in the format that FieldReader reads. Event listeners are
/// omitted.
class FieldWriter {
public:
  explicit FieldWriter(std::string& text) : m_json(text) {}
  virtual ~FieldWriter() = default;

  void Write(const FieldType& type, const void* field);
  /// `object` is the complete object. If `className` isn't empty, it is written first: `"type": "Gate"`.
  void WriteRecord(const TypeInfo& type, const void* object, std::string_view className = {});

protected:
  /// Writes null, as plain JSON can't refer to objects.
  virtual void WriteReference(JsonWriter& json, const RefBase&) { json.WriteNull(); }

private:
  void WriteInteger(Detail::Wide number);
  void WriteEnum(const EnumNames& names, Detail::Wide value);
  void WriteReals(std::span<const float> numbers);
  void WriteColour(const Colour& colour);
  void WriteList(const FieldType& type, const void* list);
  void WriteMap(const FieldType& type, const void* map);
  void WriteOwned(const OwnerAccess& access, const void* owner);

  JsonWriter m_json;
};

}  // namespace Engine
