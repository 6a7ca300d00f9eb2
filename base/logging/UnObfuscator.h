#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace Zanter {

/// Replaces tokens like "^ABCDEFGHIJK^" by readable names. Some builds write such tokens in place of the names of types
/// and members. A map file has the token, U+21E8 and the name in each line. Texts stay unchanged until it has been
/// read. Any thread may translate.
class UnObfuscator {
public:
  /// Reads the map from a file. Does nothing if the file doesn't exist. Throws if a token occurs twice.
  static void Init(const std::string& file);
  static void InitFromText(std::string text);
  static bool Initialized();

  /// Appends the text to `to`, with its tokens replaced.
  static void Translate(std::string_view text, std::string& to);
  /// Null if the map doesn't contain the token. Returns the token itself while there is no map.
  static std::optional<std::string_view> GetSymbol(std::string_view token);
  /// Does nothing while there is no map. Throws if a file can't be read or written.
  static void TranslateFile(const std::string& input, const std::string& output);
};

}  // namespace Zanter
