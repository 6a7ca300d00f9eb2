#pragma once
#include "engine/content/Asset.h"

#include <set>
#include <vector>

namespace Engine {
class Label;
}

namespace Velk::Corvale::Orvix {
using namespace Engine;

struct LanguageFont {
  std::string fontPath, languageName;
  static void Describe(Schema<LanguageFont>&);
};

/// A named font, with one file for each language.
struct FontGroup {
  std::string name = "Enter Group name";
  std::vector<LanguageFont> fonts;
  static void Describe(Schema<FontGroup>&);
};

enum class SpecialCodes { Size, Color, Highlight, Icon, Bold, Italic };

struct UserDefinedCodeValue {
  std::string name;
  SpecialCodes specialCode = SpecialCodes::Size;
  std::string value;  // value of the tag's attribute, such as a colour
  static void Describe(Schema<UserDefinedCodeValue>&);
};

/// The text between two outermost brackets, and its position in the input.
struct StringFragment {
  std::string_view value;
  size_t index;
};

/// Defines fonts by language, and style codes for texts. If `hl` is defined as a Highlight, "a [hl big] win" highlights
/// the word "big".
class FontStyleSheet : public Asset {
public:
  static constexpr int MaxDepth = 16;  // deepest nesting of codes; codes that are nested deeper are shown as plain text

  std::vector<FontGroup> fontGroups;
  std::vector<UserDefinedCodeValue> userDefinedCodeValues;

  /// Replaces codes by the tags that labels understand, and removes all other brackets. Unknown codes are logged and
  /// shown as text.
  std::string TranslateInput(std::string_view input, int depth = 0) const;
  /// Translates the text between a pair of brackets. Every occurrence of the code's name is removed from the text that
  /// the code applies to.
  std::string TranslateFragment(std::string_view fragment, int depth = 1) const;
  static std::vector<StringFragment> GetFragments(std::string_view input);
  static std::string SpecialCodeValue(const UserDefinedCodeValue& code, std::string_view argument);

  /// Adds the font groups of another sheet. They replace groups with the same name.
  void MergeFontGroups(const FontStyleSheet& other);
  void Test(Label& label, std::string_view text) const;
  /// Collects the first word of each fragment that contains no known code.
  void TestTranslation(std::string_view text, std::set<std::string>& wrongNames, int depth = 0) const;

  static void Describe(Schema<FontStyleSheet>&);
};

}  // namespace Velk::Corvale::Orvix
