#pragma once
#include "engine/text/Format.h"

#include <span>
#include <string>

namespace Tessaryn::Localization {

/// Maximum length of a formatted text, in bytes.
inline constexpr size_t MaxFormattedLength = 4096;

/// Returns whether each brace is either doubled or part of a placeholder for one of `argumentCount` arguments.
bool IsValidFormat(std::string_view format, size_t argumentCount);

/// Like Engine::Format, but safe for formats written by translators and authors. An invalid format is appended
/// unchanged, and logged once. Pass texts from untrusted sources only as arguments, never as the format.
void AppendFormatted(std::string& text, std::string_view format, std::span<const Engine::FormatArgument> arguments);

}  // namespace Tessaryn::Localization
