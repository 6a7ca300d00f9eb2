#pragma once
#include <string>
#include <string_view>

namespace Engine {

/// Functions for UTF-8 texts. They accept any bytes: an invalid byte counts as one character and is read as U+FFFD.

/// Removes the first character from a text and returns it. The text must not be empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
bool IsUtf8(std::string_view text);
/// Returns the capital letter of a Latin, Greek or Cyrillic small letter, and other characters unchanged.
char32_t ToUpper(char32_t character);

size_t CountCharacters(std::string_view text);
/// Counts 16-bit units (UTF-16), as some services and platforms do. Most characters have one unit, emoji have two.
size_t CountUnits(std::string_view text);

/// These return the longest beginning of the text with at most `count` characters, units or bytes. It never ends inside
/// a character. The rest is `text.substr(first.size())`.
std::string_view FirstCharacters(std::string_view text, size_t count);
std::string_view FirstUnits(std::string_view text, size_t count);
std::string_view FirstBytes(std::string_view text, size_t count);

}  // namespace Engine
