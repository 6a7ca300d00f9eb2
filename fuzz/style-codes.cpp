// Translates arbitrary texts with style codes, and reads the result as markup. No brackets may be left, the text may
// only grow by its tags, and links must lead to web pages.
#include "client/game/ui_toolkit/styles/FontStyleSheet.h"
#include "engine/canvas/text/Markup.h"
#include "engine/device/Device.h"

#include <strings.h>
#include <cstdlib>

using namespace Velk::Corvale::Orvix;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static FontStyleSheet& sheet = *new FontStyleSheet;
  sheet.userDefinedCodeValues = {{"b", SpecialCodes::Bold},        {"i", SpecialCodes::Italic},
                                 {"s", SpecialCodes::Size, "40"},  {"c", SpecialCodes::Color, "red"},
                                 {"x", SpecialCodes::Icon, "key"}, {"", SpecialCodes::Highlight, "#FFFFFF"}};
  const std::string text = sheet.TranslateInput({reinterpret_cast<const char*>(data), size});
  if (text.find_first_of("[]") != text.npos || text.size() > 11 * size) std::abort();

  MarkedText marked;
  marked.Read(text, nullptr, 24, true, true);
  for (const std::string& link : marked.m_links) {
    const bool isPlain = (!strncasecmp(link.c_str(), "http://", 7) || !strncasecmp(link.c_str(), "https://", 8)) &&
                         link.find_first_of(std::string_view(" \"\n\\`\0", 6)) == link.npos;
    if (Device::IsWebAddress(link) && !isPlain) std::abort();
  }
  return 0;
}
