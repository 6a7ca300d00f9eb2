#include "engine/type/Json.h"

#include "engine/type/FieldWriter.h"

namespace Engine {

std::string ReadJson(std::string_view text, const FieldType& type, void* field, const FieldReader::Options& options) {
  const JsonDocument document{std::string(text)};
  if (!document.Error().empty()) return document.Error();
  FieldReader reader(document, options);
  reader.Read(document.Root(), type, field);
  return reader.Errors();
}

std::string WriteJson(const FieldType& type, const void* field) {
  std::string text;
  FieldWriter(text).Write(type, field);
  return text;
}

}  // namespace Engine
