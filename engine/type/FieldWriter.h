#pragma once
#include "engine/type/JsonWriter.h"
#include "engine/type/TypeInfo.h"
#include "engine/type/WholeNumber.h"

namespace Engine {

/// On a field that is an enumerator: it is written as its number. Reading takes either.
struct WrittenAsNumber {};

/// Writes described objects as JSON, in the form that FieldReader reads. Listeners of events are left out.
class FieldWriter {
public:
  explicit FieldWriter(std::string& text) : m_json(text) {}
  virtual ~FieldWriter() = default;

  void Write(const FieldType& type, const void* field);
  /// `object` is the whole object. A name for its class makes its first key: `"type": "Gate"`.
  void WriteRecord(const TypeInfo& type, const void* object, std::string_view className = {});

protected:
  /// Plain JSON can't refer to objects, so it says null.
  virtual void WriteReference(JsonWriter& json, const RefBase&) { json.WriteNone(); }

private:
  void WriteWhole(Detail::Wide number);
  void WriteEnum(const EnumNames& names, Detail::Wide value);
  void WriteReals(std::span<const float> numbers);
  void WriteColour(const Colour& colour);
  void WriteList(const FieldType& type, const void* list);
  void WriteMap(const FieldType& type, const void* map);
  void WriteOwned(const OwnerAccess& access, const void* owner);

  JsonWriter m_json;
};

}  // namespace Engine
