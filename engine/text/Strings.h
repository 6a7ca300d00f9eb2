#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Without white space at either end.
std::string_view Trimmed(std::string_view text);
/// Empty, or nothing but white space.
inline bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }
/// For plain letters; all others stay.
std::string LowerCase(std::string_view text);
/// What is put in isn't searched again. The word must not be empty.
void ReplaceAll(std::string& text, std::string_view word, std::string_view by);
/// Empty pieces count, so there is always one more than there are separators.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string Join(std::span<const std::string> pieces, std::string_view separator);

}  // namespace Engine
