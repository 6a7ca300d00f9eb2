#include "engine/type/JsonWriter.h"

#include "engine/text/Shortest.h"
#include "engine/text/Utf8.h"

#include <charconv>
#include <cmath>

namespace Engine {
namespace {

template <class N> std::string_view Print(char (&room)[32], N number) {
  if constexpr (std::floating_point<N>) {
    return std::isfinite(number) ? std::string_view(room, PrintShortest(room, number)) : "null";
  } else {
    return {room, std::to_chars(room, room + sizeof room, number).ptr};
  }
}

}  // namespace

JsonWriter& JsonWriter::Add(std::string_view written) {
  if (m_needsComma) m_text += ',';
  m_text += written;
  m_needsComma = true;
  return *this;
}

JsonWriter& JsonWriter::Begin(char bracket) {
  Add({&bracket, 1});
  m_open += bracket;
  m_needsComma = false;
  return *this;
}

JsonWriter& JsonWriter::End() {
  m_text += m_open.back() == '{' ? '}' : ']';
  m_open.pop_back();
  m_needsComma = true;
  return *this;
}

JsonWriter& JsonWriter::Key(std::string_view key) {
  Write(key);
  m_text += ':';
  m_needsComma = false;
  return *this;
}

JsonWriter& JsonWriter::Write(std::string_view text) {
  Add("\"");
  while (!text.empty()) {
    size_t plain = 0;
    while (plain < text.size() && text[plain] >= 0x20 && text[plain] != '"' && text[plain] != '\\') ++plain;
    m_text += text.substr(0, plain);
    text.remove_prefix(plain);
    if (text.empty()) break;
    const char32_t character = TakeCharacter(text);  // also puts something readable in the place of broken bytes
    if (character == '"' || character == '\\') {
      m_text += '\\';
      m_text += char(character);
    } else if (character == '\n') {
      m_text += "\\n";
    } else if (character < 0x20) {
      m_text += "\\u00";
      m_text += "0123456789abcdef"[character / 16];
      m_text += "0123456789abcdef"[character % 16];
    } else {
      AppendCharacter(m_text, character);
    }
  }
  m_text += '"';
  return *this;
}

JsonWriter& JsonWriter::Write(float number) {
  char room[32];
  return Add(Print(room, number));
}
JsonWriter& JsonWriter::Write(double number) {
  char room[32];
  return Add(Print(room, number));
}
JsonWriter& JsonWriter::WriteSigned(int64_t number) {
  char room[32];
  return Add(Print(room, number));
}
JsonWriter& JsonWriter::WriteUnsigned(uint64_t number) {
  char room[32];
  return Add(Print(room, number));
}

}  // namespace Engine
