#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Returns the text without white space at the beginning and end.
std::string_view Trimmed(std::string_view text);
/// Returns whether the text is empty or consists only of white space.
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }
/// Converts only ASCII letters.
std::string ToLowerCase(std::string_view text);
/// Replaces all occurrences of `word`, which must not be empty. Inserted text isn't searched again.
void ReplaceAll(std::string& text, std::string_view word, std::string_view by);
/// Empty pieces are included, so there is always one more piece than there are separators.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);

}  // namespace Engine
