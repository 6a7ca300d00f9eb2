// Formats arbitrary texts as a translated line and its argument, and reads the result as markup. No exception may be
// thrown, and the result must not exceed its maximum length.
#include "engine/canvas/text/Markup.h"
#include "shared/ui_toolkit/localization/TextFormat.h"

#include <cstdlib>

using namespace Engine;
using namespace Tessaryn::Localization;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const std::string_view text(reinterpret_cast<const char*>(data), size);
  const FormatArgument arguments[] = {text, -12345, 0.25};
  std::string formatted;
  AppendFormatted(formatted, text, arguments);
  const bool isSound = IsValidFormat(text, 3) ? formatted.size() <= MaxFormattedLength : formatted == text;
  if (!isSound) std::abort();

  MarkedText marked;
  marked.Read(formatted, nullptr, 24, true, true);
  if (marked.m_styleOf.size() != marked.m_characters.size()) std::abort();
  return 0;
}
