#include "base/core/TypeSafeID.h"

#include "base/logging/Logs.h"
#include "engine/data/Crc32.h"
#include "engine/text/Utf8.h"

namespace Zanter {

uint32_t IdOfName(std::string_view name) {
  std::string ascii;  // the server computes the checksum of this text too
  for (std::string_view rest = name; !rest.empty();) {
    const char32_t character = TakeCharacter(rest);
    ascii += character < 0x80 ? char(character) : '?';
  }
  const uint32_t id = Crc32::Get(ascii);
  if (id == 0) {
    Logs::LogError(Logs::Cat::SYSTEM, "CRC generated from ({0}) evaluates to an invalid value. Use a different string.",
                   name);
  }
  return id;
}

}  // namespace Zanter
