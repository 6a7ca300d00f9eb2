#include "base/json/Json.h"
#include "engine/text/Shortest.h"
#include "engine/text/Utf8.h"

#include <array>
#include <charconv>
#include <cmath>

namespace Quillon {
namespace {

/// Characters that need no escape.
constexpr std::array<bool, 256> s_plain = [] {
  std::array<bool, 256> plain{};
  for (int c = 32; c < 127; ++c) plain[size_t(c)] = c != '"' && c != '\\';
  return plain;
}();

class JsonSerializer {
public:
  void Write(const JsonValue& value) {
    using Kind = JsonValue::Kind;
    char buffer[32];
    switch (value.GetKind()) {
      case Kind::Null: return Put("null");
      case Kind::Bool: return Put(value.AsBool() ? "true" : "false");
      case Kind::Integer: return Put({buffer, std::to_chars(buffer, std::end(buffer), value.AsInteger()).ptr});
      case Kind::Unsigned:
        return Put({buffer, std::to_chars(buffer, std::end(buffer), uint64_t(value.AsInteger())).ptr});
      case Kind::Float:
      case Kind::Double:
        if (!std::isfinite(value.AsNumber())) return Put("null");
        if (value.GetKind() == Kind::Double) return Put({buffer, Engine::PrintShortest(buffer, value.AsNumber())});
        return Put({buffer, Engine::PrintShortest(buffer, float(value.AsNumber()))});
      case Kind::String: return PutQuoted(value.AsString());
      case Kind::Array:
        m_text += '[';
        for (const JsonValue& item : value.Items()) {
          Write(item);
          m_text += ',';
        }
        return Close(']');
      case Kind::Object:
        m_text += '{';
        for (const auto& [name, member] : value.Members()) {
          PutQuoted(name.AsString());
          m_text += ':';
          Write(member);
          m_text += ',';
        }
        return Close('}');
    }
  }

  std::string m_text;

private:
  void Put(std::string_view text) { m_text += text; }
  /// Replaces the comma after the last element, if there is one.
  void Close(char bracket) {
    if (m_text.back() == ',') m_text.pop_back();
    m_text += bracket;
  }

  void PutQuoted(std::string_view text) {
    m_text += '"';
    while (!text.empty()) {
      size_t plain = 0;
      while (plain < text.size() && s_plain[uint8_t(text[plain])]) ++plain;
      Put(text.substr(0, plain));
      text.remove_prefix(plain);
      if (!text.empty()) PutEscaped(Engine::TakeCharacter(text));
    }
    m_text += '"';
  }
  void PutEscaped(char32_t character) {
    constexpr std::string_view known = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    if (const size_t i = character < 0x80 ? known.find(char(character)) : known.npos; i != known.npos) {
      m_text += '\\';
      m_text += letters[i];
    } else if (character <= 0xFFFF) {
      PutUnit(character);
    } else {  // two UTF-16 units, because an escape has only four digits
      PutUnit(0xD800 + ((character - 0x10000) >> 10));
      PutUnit(0xDC00 + ((character - 0x10000) & 0x3FF));
    }
  }
  void PutUnit(char32_t unit) {
    Put("\\u");
    for (int shift = 12; shift >= 0; shift -= 4) m_text += "0123456789abcdef"[unit >> shift & 15];
  }
};

}  // namespace

std::string Json::SerializeJsonObject(const JsonValue& jsonObj) {
  JsonSerializer serializer;
  serializer.Write(jsonObj);
  return std::move(serializer.m_text);
}

}  // namespace Quillon
