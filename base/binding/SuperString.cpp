#include "base/binding/SuperString.h"

#include "engine/log/Log.h"

namespace Velk::Corvale::Loomark {

void SuperString::SetStringValue(std::string_view value1, std::string_view value2) {
  constexpr size_t Room = 256;
  if (value1.size() + value2.size() >= Room) {
    Log(LogKind::Error, "String to long for super string to hold, consider smaller names");
    value1 = value1.substr(0, Room);
    value2 = value2.substr(0, Room - value1.size());
  }
  int32_t hash = 0, position = 0, shift = 0;
  for (const std::string_view text : {value1, value2}) {
    for (const char unit : text) {
      shift = shift == 16 ? 0 : shift + 8;
      hash ^= ((position++ & 127) + uint8_t(unit)) << shift;
    }
  }
  m_hash = hash;
  m_hasValue = position > 0;
}

}  // namespace Velk::Corvale::Loomark
