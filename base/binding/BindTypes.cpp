#include "base/binding/BindTypes.h"

#include "engine/text/Format.h"
#include "engine/type/Json.h"

namespace Velk::Corvale::Loomark {

bool ReadHeldValue(std::string_view json, std::string_view key, const FieldType& type, void* value) {
  const JsonDocument document{std::string(json)};
  const Json* held = document.Root().Find(key);
  if (!held) return false;
  FieldReader reader(document, {});
  reader.Read(*held, type, value);
  return reader.Errors().empty();
}

std::string WriteHeldValue(std::string_view key, const FieldType& type, const void* value) {
  return '{' + Format("\"{0}\":{1}", key, WriteJson(type, value)) + '}';
}

}  // namespace Velk::Corvale::Loomark
