#include "base/json/Json.h"

#include <algorithm>

namespace Quillon {

void Json::RemoveNullOrEmptyStringValue(JsonValue& jsonObject) {
  const auto isEmptyText = [](const JsonValue& value) {
    return value.GetKind() == JsonValue::Kind::String && value.AsString().empty();
  };
  jsonObject.RemoveIf(isEmptyText);
  for (JsonValue& item : jsonObject.Items()) RemoveNullOrEmptyStringValue(item);
  for (auto& [name, value] : jsonObject.Members()) RemoveNullOrEmptyStringValue(value);
}

std::string Json::Prettify(std::string_view str, std::string_view indentation) {
  std::string pretty;
  int depth = 0;
  const auto startLine = [&] {
    pretty += '\n';
    for (int i = 0; i < depth; ++i) pretty += indentation;
  };
  bool isInText = false, isEscaped = false;
  for (const char c : str) {
    if (isInText) {
      pretty += c;
      isInText = c != '"' || isEscaped;
      isEscaped = c == '\\' && !isEscaped;
      continue;
    }
    if (c == '}' || c == ']') {
      depth = std::max(depth - 1, 0);
      startLine();
    }
    pretty += c;
    if (c == '"') isInText = true;
    if (c == '{' || c == '[') ++depth;
    if (c == '{' || c == '[' || c == ',') startLine();
    if (c == ':') pretty += ' ';
  }
  return pretty;
}

}  // namespace Quillon
