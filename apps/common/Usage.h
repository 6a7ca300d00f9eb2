#pragma once
#include "base/settings/ParseValue.h"
#include "engine/app/AppOptions.h"

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// For programs whose arguments are only paths and numbers. If an argument begins with a dash, prints the usage and
/// returns the program's exit code: 0 for --help, 2 for anything else. Returns nullopt if the program can run.
inline std::optional<int> PrintUsage(int count, char** arguments, const char* usage) {
  for (const std::string_view argument : std::span(arguments + 1, arguments + count)) {
    if (!argument.starts_with('-')) continue;
    const bool wantsHelp = argument == "--help";
    std::fprintf(wantsHelp ? stdout : stderr, "usage: %s\n", usage);
    return wantsHelp ? 0 : 2;
  }
  return {};
}

/// Reads arguments that must be whole numbers from 0 on. `defaults` contains the default values. If an argument is
/// invalid, prints the usage and ends the program.
inline std::vector<int> NumbersOrUsage(int count, char** arguments, std::vector<int> defaults, const char* usage) {
  if (const auto code = PrintUsage(count, arguments, usage)) std::exit(*code);
  bool isRight = size_t(count) <= defaults.size() + 1;
  for (int i = 1; isRight && i < count; ++i) {
    const auto number = Zanter::ParseNumber<int>(arguments[i]);
    isRight = number.has_value();
    defaults[size_t(i) - 1] = number.value_or(0);
  }
  if (isRight) return defaults;
  std::fprintf(stderr, "usage: %s\n", usage);
  std::exit(2);
}

/// For programs that take the engine's options. Prints an error in the options, or the usage for --help, and returns
/// the program's exit code. Returns nullopt if the program can run. `takesWords` allows further arguments.
inline std::optional<int> PrintUsage(const Engine::AppOptions& options, const char* usage, bool takesWords = false) {
  std::string error = options.m_error;
  if (error.empty() && !takesWords && !options.m_arguments.empty())
    error = "There is no option " + options.m_arguments.front() + "; --help lists them.";
  if (!error.empty()) {
    std::fprintf(stderr, "%s\n", error.c_str());
    return 2;
  }
  if (!options.m_wantsHelp) return {};
  std::printf("usage: %s [OPTION ...]\n\n%s", usage, Engine::AppOptions::Help);
  return 0;
}
