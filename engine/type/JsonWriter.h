#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// Writes JSON piece by piece. Adds commas, quotes and escape sequences:
///
///     JsonWriter json(text);
///     json.BeginObject().Key("name").Write(name).Key("goals").Write(3).End();
class JsonWriter {
public:
  /// Appends to the text, which must outlive the writer.
  explicit JsonWriter(std::string& text) : m_text(text) {}

  JsonWriter& BeginObject() { return Begin('{'); }
  JsonWriter& BeginArray() { return Begin('['); }
  /// Ends the innermost object or array.
  JsonWriter& End();

  /// Writes a key. Call it before each value of an object.
  JsonWriter& Key(std::string_view key);

  JsonWriter& Write(std::string_view text);
  JsonWriter& Write(const char* text) { return Write(std::string_view(text)); }
  JsonWriter& Write(bool flag) { return Add(flag ? "true" : "false"); }
  /// Writes the shortest number that reads back as the same value. Infinity and NaN become null, as JSON can't
  /// represent them.
  JsonWriter& Write(float number);
  JsonWriter& Write(double number);
  template <std::integral N> JsonWriter& Write(N number) {
    return std::signed_integral<N> ? WriteSigned(int64_t(number)) : WriteUnsigned(uint64_t(number));
  }
  JsonWriter& WriteNull() { return Add("null"); }

private:
  JsonWriter& Begin(char bracket);
  JsonWriter& Add(std::string_view written);
  JsonWriter& WriteSigned(int64_t number);
  JsonWriter& WriteUnsigned(uint64_t number);
  void AddQuoted(std::string_view text, std::string_view end);
  template <class N> JsonWriter& AddNumber(N number);

  std::string& m_text;
  std::string m_open;  // the brackets that still have to be closed
  bool m_needsComma = false;
};

}  // namespace Engine
