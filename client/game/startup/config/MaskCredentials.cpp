#include "client/game/startup/config/MaskCredentials.h"

#include "client/game/startup/config/LaunchCommandLineParams.h"

#include <algorithm>

namespace Zanter {

size_t EndOfPasswordWord(std::string_view word) {
  constexpr std::string_view password = "password";
  const auto same = [](char a, char b) { return (a | 0x20) == b; };
  const auto at = std::search(word.begin(), word.end(), password.begin(), password.end(), same);
  return at == word.end() ? word.npos : size_t(at - word.begin()) + password.size();
}

std::string MaskCredentials(std::string_view launchText) {
  std::string masked;
  size_t shownFrom = 0;
  bool hiding = false;
  bool hideNext = false;  // the word after the option is its value, even if it looks like another option
  for (const std::string_view word : LaunchCommandLineParams::SplitCommandLineArgs(launchText)) {
    const size_t begin = size_t(word.data() - launchText.data());
    const size_t endOfName = EndOfPasswordWord(word);
    if (hiding) {
      if (hideNext || !LaunchCommandLineParams::IsOption(word)) {
        hideNext = word.starts_with('-') && endOfName != word.npos;
        continue;
      }
      hiding = false;
      masked += ' ';
      shownFrom = begin;
    }
    if (endOfName == word.npos) continue;
    masked += launchText.substr(shownFrom, begin + endOfName - shownFrom);
    masked += " ***";
    hiding = hideNext = true;
  }
  if (!hiding) masked += launchText.substr(shownFrom);
  return masked;
}

}  // namespace Zanter
