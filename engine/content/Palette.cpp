#include "engine/content/Palette.h"

#include "engine/type/Schema.h"

#include <charconv>

namespace Engine {

std::optional<Colour> Palette::Find(std::string_view text) const {
  const size_t space = text.find(' ');
  const auto found = m_colours.find(std::string(text.substr(0, space)));
  if (found == m_colours.end()) return {};
  unsigned percent = 100;
  if (space != text.npos && std::from_chars(text.begin() + space + 1, text.end(), percent).ptr != text.end()) return {};
  return found->second.WithAlpha(found->second.a * float(percent) / 100);
}

void Palette::Describe(Schema<Palette>& s) { s.Fields<&Palette::m_colours>(); }

}  // namespace Engine
