#pragma once
#include <string>
#include <string_view>

namespace Engine {

/// Texts are UTF-8. A byte that belongs to no character counts as one of its own and reads as U+FFFD, so every text can
/// be measured and cut, wherever it comes from.

/// Takes the first character off a text that isn't empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);
bool IsUtf8(std::string_view text);

size_t CountCharacters(std::string_view text);
/// 16-bit units, as services and other platforms count: most characters are one, emoji are two.
size_t CountUnits(std::string_view text);

/// The longest beginning with at most so many characters, units or bytes. It never ends inside a character; the rest is
/// `text.substr(first.size())`.
std::string_view FirstCharacters(std::string_view text, size_t count);
std::string_view FirstUnits(std::string_view text, size_t count);
std::string_view FirstBytes(std::string_view text, size_t count);

}  // namespace Engine
