// Attributes for tools that show and edit objects:
// `schema.Annotate<&Door::m_delay>(InspectorTooltipAttribute{"Seconds"})`. Colours are texts with four bytes for red,
// green, blue and alpha: "255,128,0,255".
#pragma once
#include "base/core/Flags.h"
#include "engine/math/Colour.h"
#include "engine/render/Texture.h"

#include <memory>

namespace Tessaryn::Utilities::Attributes {
struct ReadOnlyAttribute {};
}  // namespace Tessaryn::Utilities::Attributes

namespace Zanter {
using namespace Engine;

class PropertyAttributeUtils {
public:
  /// A texture that consists of one pixel of a colour.
  struct Swatch : Texture {
    Swatch(Colour colour, std::string name);
    const std::string m_name;
  };
  using SwatchPtr = std::shared_ptr<const Swatch>;

  static constexpr Colour Grey{0.5f, 0.5f, 0.5f};
  static constexpr Colour FieldBackgroundYellow{245 / 255.f, 243 / 255.f, 157 / 255.f};
  static constexpr Colour FieldBackgroundTextGreen{177 / 255.f, 1, 105 / 255.f};
  static constexpr Colour FieldBackgroundTextBlue{143 / 255.f, 205 / 255.f, 1};
  static constexpr Colour FieldBackgroundRed{214 / 255.f, 88 / 255.f, 88 / 255.f};

  /// Returns the default unless the text has four parts. Throws if one of the four isn't a byte.
  static Colour ColorFromStringHex(std::string_view colorName, Colour defaultColorIfInvalid);
  /// Creates a new texture with each call. Returns null for an empty string.
  static SwatchPtr BuildTextureFromColor(std::string_view color);

  // Each of these textures is created on first use and then kept.
  static SwatchPtr WhiteTexture();
  static SwatchPtr BlackTexture();
  static SwatchPtr DarkGreyTexture();
  static SwatchPtr LightGreyTexture();
  static SwatchPtr YellowTexture();
  static SwatchPtr GreenTexture();
  static SwatchPtr BlueTexture();
  static SwatchPtr RedTexture();
};

struct ReadOnlyAttribute {};
struct ShowOnlyAttribute {};
struct RequiredElementsAttribute {};
struct RequiredFieldAttribute {};

struct CommandItemAttribute {
  std::string ActionName, ShortName, Description;
};

struct IgnoreValidationAttribute {
  enum class Flags { Start = 1, Update = 2, Awake = 4, Fields = 8, PublicMethods = 16, All = 31 };
  Flags IgnoreFlags;
};
constexpr bool EnableBitOperators(IgnoreValidationAttribute::Flags) { return true; }

struct InspectorTooltipAttribute {
  std::string text;
};

struct UnitConversionFloatAttribute {
  enum class UnitType { RadAngle, SquaredValue, HalfValue };
  UnitType SelectedUnitType;
  std::optional<std::string> OverrideLabel = {};
};

struct EnumFlagAttribute {
  std::optional<std::string> enumName = {};
  bool useButtons = true;
};

struct InspectorColoredAttribute {
  explicit InspectorColoredAttribute(std::string_view backgroundColor, std::string_view textColorLabel = {},
                                     std::string_view textColorValue = {});

  PropertyAttributeUtils::SwatchPtr BackgroundTexture;  // may be null
  Colour TextColorLabel, TextColorValue;
};

// In these attributes, a font size of 0 or less means the default size.

struct InspectorHeaderBoxedAttribute {
  explicit InspectorHeaderBoxedAttribute(std::string headerText, std::string subtitleText = {},
                                         std::string_view textColor = {}, std::string_view backgroundColor = {},
                                         int headerFontSize = 0);

  std::string HeaderText, SubtitleText;
  Colour TextColor;
  PropertyAttributeUtils::SwatchPtr BackgroundTexture;
  int HeaderFontSize, SubtitleFontSize;
};

struct InspectorHeaderBoxedEditableTextAttribute {
  explicit InspectorHeaderBoxedEditableTextAttribute(std::string_view textColor, std::string_view backgroundColor = {},
                                                     int fontSize = 0);

  Colour TextColor;
  PropertyAttributeUtils::SwatchPtr BackgroundTexture;
  int HeaderFontSize;
};

struct InspectorHeaderWithSeparatorAttribute {
  explicit InspectorHeaderWithSeparatorAttribute(std::string headerText, std::string_view textColor = {},
                                                 int fontSize = 0);

  std::string HeaderText;
  Colour TextColor;
  int HeaderFontSize;
};

}  // namespace Zanter
