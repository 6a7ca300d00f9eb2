#pragma once
#include <fstream>
#include <sstream>
#include <string>
#include <vector>

inline std::string TextOf(const std::string& file) {
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

/// Returns the code blocks of a Markdown document that are marked with this language, such as "json".
inline std::vector<std::string> CodeBlocks(const std::string& document, const std::string& language) {
  const std::string text = TextOf(document), opening = "\n```" + language + "\n";
  std::vector<std::string> blocks;
  for (size_t begin = text.find(opening); begin != text.npos; begin = text.find(opening, begin)) {
    begin += opening.size();
    blocks.push_back(text.substr(begin, text.find("```", begin) - begin));
  }
  return blocks;
}
