#pragma once
#include "engine/text/Format.h"

#include <span>
#include <string>

namespace Tessaryn::Localization {

/// The longest text, in bytes, that formatting gives.
inline constexpr size_t MaxFormattedLength = 4096;

/// Whether every brace is doubled or belongs to a placeholder of one of so many arguments.
bool IsValidFormat(std::string_view format, size_t argumentCount);

/// Engine::Format for formats that translators and authors write. One that isn't valid is appended as it stands, and
/// logged once. Texts from outside are arguments, never formats.
void AppendFormatted(std::string& text, std::string_view format, std::span<const Engine::FormatArgument> arguments);

}  // namespace Tessaryn::Localization
