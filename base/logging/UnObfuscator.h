#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Zanter {

/// Puts readable names in the place of tokens like "^ABCDEFGHIJK^", which stand for the names of types and members in
/// the texts of some builds. Their map is a file with lines of token, U+21E8 and name. Until it was read, all texts
/// stay as they are. Any thread may translate.
class UnObfuscator {
public:
  /// Nothing happens when there is no such file. Throws when a token occurs twice.
  static void Init(const std::string& file);
  static void InitFromText(std::string text);
  static bool Initialized();

  /// Appends the text with its tokens translated.
  static void Translate(std::string_view text, std::string& to);
  /// None when the map lacks the token; the token itself while there is no map.
  static std::optional<std::string_view> GetSymbol(std::string_view token);
  /// Nothing happens while there is no map. Throws when a file can't be used.
  static void TranslateFile(const std::string& input, const std::string& output);
};

}  // namespace Zanter
