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

/// One font for each language.
struct FontGroup {
  std::string name = "Enter Group name";
  std::vector<LanguageFont> fonts;
  static void Describe(Schema<FontGroup>&);
};

enum class SpecialCodes { Size, Color, Highlight, Icon, Bold, Italic };

struct UserDefinedCodeValue {
  std::string name;
  SpecialCodes specialCode = SpecialCodes::Size;
  std::string value;  // of the tag
  static void Describe(Schema<UserDefinedCodeValue>&);
};

/// What stands between a pair of outermost brackets, and where in the input.
struct StringFragment {
  std::string_view value;
  size_t index;
};

/// Fonts by language, and style codes: with `hl` defined as a Highlight, "a [hl big] win" marks the word big.
class FontStyleSheet : public Asset {
public:
  static constexpr int MaxDepth = 16;  // of codes within codes; what lies deeper is shown plain

  std::vector<FontGroup> fontGroups;
  std::vector<UserDefinedCodeValue> userDefinedCodeValues;

  /// Turns codes into a label's tags. No bracket is left. An unknown code is logged, and shown as words.
  std::string TranslateInput(std::string_view input, int depth = 0) const;
  /// The code's name is taken out of its argument as well, wherever it occurs.
  std::string TranslateFragment(std::string_view fragment, int depth = 1) const;
  static std::vector<StringFragment> GetFragments(std::string_view input);
  static std::string SpecialCodeValue(const UserDefinedCodeValue& code, std::string_view argument);

  /// The other's groups replace those of the same name.
  void MergeFontGroups(const FontStyleSheet& other);
  void Test(Label& label, std::string_view text) const;
  /// Collects the first words of fragments that name no code.
  void TestTranslation(std::string_view text, std::set<std::string>& wrongNames, int depth = 0) const;

  static void Describe(Schema<FontStyleSheet>&);
};

}  // namespace Velk::Corvale::Orvix
