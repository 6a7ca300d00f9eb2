#include "engine/type/JsonWriter.h"

#include "engine/text/Shortest.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace Engine {
namespace {

/// Returns whether a byte can be written without further checks. Bytes of non-ASCII characters are negative, so they
/// aren't plain.
bool IsPlain(char c) { return c >= 0x20 && c != '"' && c != '\\'; }

void AppendEscaped(std::string& to, std::string_view text) {
  for (;;) {
    const auto plain = size_t(std::find_if_not(text.begin(), text.end(), IsPlain) - text.begin());
    to += text.substr(0, plain);
    text.remove_prefix(plain);
    if (text.empty()) return;
    const char32_t character = TakeCharacter(text);  // replaces invalid UTF-8
    if (character >= 0x20) {
      if (character == '"' || character == '\\') to += '\\';
      AppendCharacter(to, character);
    } else if (character == '\n') {
      to += "\\n";
    } else {
      to += "\\u00";
      to += "0123456789abcdef"[character / 16];
      to += "0123456789abcdef"[character % 16];
    }
  }
}

}  // namespace

JsonWriter& JsonWriter::Add(std::string_view written) {
  if (m_needsComma) m_text += ',';
  m_text += written;
  m_needsComma = true;
  return *this;
}

/// Writes a string with quotation marks. Most strings are short and need no escaping. These are assembled in a local
/// array first, as appending to a std::string is slow for single characters.
void JsonWriter::AddQuoted(std::string_view text, std::string_view end) {
  char buffer[64];
  char* at = buffer;
  if (m_needsComma) *at++ = ',';
  *at++ = '"';
  const size_t maxPlain = sizeof buffer - 4;
  size_t plain = 0;
  while (plain < text.size() && plain < maxPlain && IsPlain(text[plain])) *at++ = text[plain++];
  if (plain < text.size()) {
    m_text.append(buffer, at);
    at = buffer;
    AppendEscaped(m_text, text.substr(plain));
  }
  for (const char c : end) *at++ = c;
  m_text.append(buffer, at);
}

template <class N> JsonWriter& JsonWriter::AddNumber(N number) {
  char buffer[40] = ",";
  char* end = nullptr;
  if constexpr (std::floating_point<N>) {
    if (!std::isfinite(number)) return WriteNull();
    end = PrintShortest(buffer + 1, number);
  } else {
    end = std::to_chars(buffer + 1, buffer + sizeof buffer, number).ptr;
  }
  m_text.append(m_needsComma ? buffer : buffer + 1, end);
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
  AddQuoted(key, "\":");
  m_needsComma = false;
  return *this;
}

JsonWriter& JsonWriter::Write(std::string_view text) {
  AddQuoted(text, "\"");
  m_needsComma = true;
  return *this;
}

JsonWriter& JsonWriter::Write(float number) { return AddNumber(number); }
JsonWriter& JsonWriter::Write(double number) { return AddNumber(number); }
JsonWriter& JsonWriter::WriteSigned(int64_t number) { return AddNumber(number); }
JsonWriter& JsonWriter::WriteUnsigned(uint64_t number) { return AddNumber(number); }

}  // namespace Engine
