#include "shared/ui_toolkit/localization/TextFormat.h"

#include "base/logging/Logs.h"

#include <array>
#include <charconv>
#include <set>

namespace Tessaryn::Localization {
namespace {

/// `inside` is the text between the braces.
bool IsPlaceholder(std::string_view inside, size_t argumentCount) {
  size_t index = 0;
  const auto [rest, error] = std::from_chars(inside.begin(), inside.end(), index);
  if (error != std::errc() || index >= argumentCount || inside.find('{') != inside.npos) return false;
  return rest == inside.end() || *rest == ',' || *rest == ':';
}

void ReportOnce(std::string_view format) {
  constexpr size_t maxReported = 100;
  static std::set<std::string, std::less<>> reported;
  if (reported.size() >= maxReported || reported.contains(format)) return;
  reported.emplace(format);
  Zanter::Logs::LogError(Zanter::Logs::Cat::UI, "This text doesn't fit its arguments: {0}", format);
}

}  // namespace

bool IsValidFormat(std::string_view format, size_t argumentCount) {
  for (size_t at = 0; (at = format.find_first_of("{}", at)) != format.npos;) {
    if (at + 1 < format.size() && format[at + 1] == format[at]) {
      at += 2;
      continue;
    }
    const size_t end = format.find('}', at);
    if (end == at || end == format.npos) return false;
    if (!IsPlaceholder(format.substr(at + 1, end - at - 1), argumentCount)) return false;
    at = end + 1;
  }
  return true;
}

void AppendFormatted(std::string& text, std::string_view format, std::span<const Engine::FormatArgument> arguments) {
  if (!IsValidFormat(format, arguments.size())) {
    ReportOnce(format);
    text += format;
    return;
  }
  std::array<char, MaxFormattedLength> buffer;
  text += Engine::FormatAllTo(buffer, format, arguments);
}

}  // namespace Tessaryn::Localization
