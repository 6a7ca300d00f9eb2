// Copies the game's fonts from the system's packages, so that the game also runs where these aren't installed.
//
//   PATH.font, PATH-Bold.font     stored next to the font's own file
//   Fonts/PACKAGE.txt             the licence, which must be distributed with the fonts
#include "engine/content/Files.h"
#include "generator/common/Output.h"

#include <stdexcept>

namespace Generator {
namespace {

constexpr struct {
  const char *m_name, *m_package, *m_file;
} s_fonts[] = {
    {"Fonts/Title", "fonts-bebas-neue", "opentype/bebas-neue/BebasNeue-Bold.otf"},
    {"Fonts/Text", "fonts-inter", "opentype/inter/Inter-Regular.otf"},
    {"Fonts/Text-Bold", "fonts-inter", "opentype/inter/Inter-SemiBold.otf"},
    {"Fonts/Mono", "fonts-dejavu-core", "truetype/dejavu/DejaVuSansMono.ttf"},
    {"Fonts/Mono-Bold", "fonts-dejavu-core", "truetype/dejavu/DejaVuSansMono-Bold.ttf"},
    {"Localisation/Serif", "fonts-dejavu-core", "truetype/dejavu/DejaVuSerif.ttf"},
    {"Global/Font", "fonts-dejavu-extra", "truetype/dejavu/DejaVuSansCondensed.ttf"},
    {"Global/Font-Bold", "fonts-dejavu-extra", "truetype/dejavu/DejaVuSansCondensed-Bold.ttf"},
};

void Copy(Output& out, const std::string& from, const std::string& to) {
  const Files::Contents file = Files("/usr/share", Files::Access::ReadOnly).Read(from);
  if (!file) throw std::runtime_error("/usr/share/" + from + ": " + file.m_error);
  out.Write(to, file.m_bytes);
}

}  // namespace

void Generate(Output& out) {
  for (const auto& [name, package, file] : s_fonts) {
    Copy(out, std::string("fonts/") + file, std::string(name) + ".font");
    Copy(out, "doc/" + std::string(package) + "/copyright", "Fonts/" + std::string(package) + ".txt");
  }
}

}  // namespace Generator
