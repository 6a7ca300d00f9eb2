#include "engine/text/Strings.h"

namespace Engine {

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view whiteSpace = " \t\n\v\f\r";
  const size_t begin = text.find_first_not_of(whiteSpace);
  return begin == text.npos ? std::string_view() : text.substr(begin, text.find_last_not_of(whiteSpace) + 1 - begin);
}

std::string ToLowerCase(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
  return lower;
}

void ReplaceAll(std::string& text, std::string_view word, std::string_view by) {
  for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + by.size())) {
    text.replace(at, word.size(), by);
  }
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (size_t end = text.find(separator); end != text.npos; end = text.find(separator)) {
    pieces.push_back(text.substr(0, end));
    text.remove_prefix(end + 1);
  }
  pieces.push_back(text);
  return pieces;
}

std::string Join(std::span<const std::string> pieces, std::string_view separator) {
  std::string text;
  for (size_t i = 0; i < pieces.size(); ++i) text.append(i ? separator : "").append(pieces[i]);
  return text;
}

}  // namespace Engine
