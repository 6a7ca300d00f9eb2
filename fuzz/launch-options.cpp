// Reads arbitrary launch options. Nothing that they print or log may depend on a password.
#include "base/settings/ParseValue.h"
#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "tests/common/LogCapture.h"

#include <algorithm>

using namespace Zanter;

namespace {

/// Returns the text with different passwords.
std::string ReplacePasswords(const std::string& text) {
  std::string other = text;
  bool isPassword = false;
  for (const std::string_view word : LaunchCommandLineParams::SplitCommandLineArgs(text)) {
    if (word.starts_with('-')) {
      isPassword = EqualsIgnoringCase(word, "-userpassword") || EqualsIgnoringCase(word, "-proxypassword");
    } else if (isPassword) {
      other.replace(size_t(word.data() - text.data()), word.size(), word.size(), 'x');
    }
  }
  return other;
}

/// Reads the launch options and returns all that is printed or logged.
std::string OutputOf(const std::string& text) {
  const LogCapture log;
  LaunchCommandLineParams params;
  params.SetArgs(text);
  params.ParseCommandLineArgs();
  return log.Lines() + params.MaskedArgs();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string text(reinterpret_cast<const char*>(data), size);
  if (OutputOf(text) != OutputOf(ReplacePasswords(text))) __builtin_trap();

  // Program arguments, one per line, are passed to the parser unchanged.
  std::vector<std::string> arguments(1);
  for (const char c : text) {
    if (c == '\n') {
      arguments.emplace_back();
    } else if (c != '"') {
      arguments.back() += c;
    }
  }
  const std::string joined = LaunchCommandLineParams::JoinCommandLineArgs(arguments);
  const auto words = LaunchCommandLineParams::SplitCommandLineArgs(joined);
  if (!std::ranges::equal(words, arguments)) __builtin_trap();
  return 0;
}
