#include "base/utils/InspectorAttributes.h"

#include "base/settings/ParseValue.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace Zanter {
namespace {

using Swatches = PropertyAttributeUtils;

Picture PixelOf(Colour colour) {
  const auto byte = [](float part) { return uint8_t(std::lround(part * 255)); };
  return {1, 1, {byte(colour.r), byte(colour.g), byte(colour.b), byte(colour.a)}};
}

Swatches::SwatchPtr KeptSwatch(Colour colour, const std::string& name) {
  static auto& kept = *new std::map<std::string, Swatches::SwatchPtr>;  // never destroyed
  Swatches::SwatchPtr& swatch = kept[name];
  if (!swatch) swatch = std::make_shared<Swatches::Swatch>(colour, name);
  return swatch;
}

}  // namespace

Swatches::Swatch::Swatch(Colour colour, std::string name) : Texture(PixelOf(colour)), m_name(std::move(name)) {}

Colour Swatches::ColorFromStringHex(std::string_view colorName, Colour defaultColorIfInvalid) {
  if (std::ranges::count(colorName, ',') != 3) return defaultColorIfInvalid;
  Colour colour;
  for (float* part : {&colour.r, &colour.g, &colour.b, &colour.a}) {
    const std::string_view text = colorName.substr(0, colorName.find(','));
    const auto byte = ParseNumber<uint8_t>(Trimmed(text));
    if (!byte) throw std::invalid_argument("\"" + std::string(text) + "\" isn't a number from 0 to 255");
    *part = float(*byte) / 255;
    colorName.remove_prefix(std::min(text.size() + 1, colorName.size()));
  }
  return colour;
}

Swatches::SwatchPtr Swatches::BuildTextureFromColor(std::string_view color) {
  if (color.empty()) return nullptr;
  const Colour colour = ColorFromStringHex(color, Grey);
  return std::make_shared<Swatch>(colour, colour.ToText());
}

Swatches::SwatchPtr Swatches::WhiteTexture() { return KeptSwatch(Colour::White, Colour::White.ToText()); }
Swatches::SwatchPtr Swatches::BlackTexture() { return KeptSwatch(Colour::Black, "Black"); }
Swatches::SwatchPtr Swatches::DarkGreyTexture() { return KeptSwatch({0.4f, 0.4f, 0.4f}, "DarkGrey"); }
Swatches::SwatchPtr Swatches::LightGreyTexture() { return KeptSwatch({0.7f, 0.7f, 0.7f}, "LightGrey"); }
Swatches::SwatchPtr Swatches::YellowTexture() { return KeptSwatch(FieldBackgroundYellow, "Yellow"); }
Swatches::SwatchPtr Swatches::GreenTexture() { return KeptSwatch(FieldBackgroundTextGreen, "Green"); }
Swatches::SwatchPtr Swatches::BlueTexture() {
  return KeptSwatch(FieldBackgroundTextBlue, FieldBackgroundTextBlue.ToText());
}
Swatches::SwatchPtr Swatches::RedTexture() { return KeptSwatch(FieldBackgroundRed, "Red"); }

InspectorColoredAttribute::InspectorColoredAttribute(std::string_view backgroundColor, std::string_view textColorLabel,
                                                     std::string_view textColorValue)
    : BackgroundTexture(Swatches::BuildTextureFromColor(backgroundColor)),
      TextColorLabel(Swatches::ColorFromStringHex(textColorLabel, Swatches::Grey)),
      TextColorValue(Swatches::ColorFromStringHex(textColorValue, Swatches::Grey)) {}

InspectorHeaderBoxedAttribute::InspectorHeaderBoxedAttribute(std::string headerText, std::string subtitleText,
                                                             std::string_view textColor,
                                                             std::string_view backgroundColor, int headerFontSize)
    : HeaderText(std::move(headerText)),
      SubtitleText(std::move(subtitleText)),
      TextColor(Swatches::ColorFromStringHex(textColor, Colour::White)),
      BackgroundTexture(backgroundColor.empty() ? Swatches::BlackTexture()
                                                : Swatches::BuildTextureFromColor(backgroundColor)),
      HeaderFontSize(headerFontSize > 0 ? headerFontSize : 18),
      SubtitleFontSize(HeaderFontSize / 2) {}

InspectorHeaderBoxedEditableTextAttribute::InspectorHeaderBoxedEditableTextAttribute(std::string_view textColor,
                                                                                     std::string_view backgroundColor,
                                                                                     int fontSize)
    : TextColor(Swatches::ColorFromStringHex(textColor, Colour::White)),
      BackgroundTexture(backgroundColor.empty() ? Swatches::DarkGreyTexture()
                                                : Swatches::BuildTextureFromColor(backgroundColor)),
      HeaderFontSize(fontSize > 0 ? fontSize : 14) {}

InspectorHeaderWithSeparatorAttribute::InspectorHeaderWithSeparatorAttribute(std::string headerText,
                                                                             std::string_view textColor, int fontSize)
    : HeaderText(std::move(headerText)),
      TextColor(Swatches::ColorFromStringHex(textColor, Colour::White)),
      HeaderFontSize(fontSize > 0 ? fontSize : 14) {}

}  // namespace Zanter
