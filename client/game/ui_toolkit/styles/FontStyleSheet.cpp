#include "client/game/ui_toolkit/styles/FontStyleSheet.h"

#include "engine/canvas/text/Label.h"
#include "engine/log/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Orvix {
namespace {

constexpr std::string_view Blanks = " \t\n\v\f\r";

std::string_view FirstWord(std::string_view text) { return text.substr(0, text.find_first_of(Blanks)); }

std::string Without(std::string_view text, std::string_view word) {
  std::string rest;
  for (size_t at; !word.empty() && (at = text.find(word)) != text.npos; text.remove_prefix(at + word.size())) {
    rest += text.substr(0, at);
  }
  return rest += text;
}

}  // namespace

std::vector<StringFragment> FontStyleSheet::GetFragments(std::string_view input) {
  std::vector<StringFragment> fragments;
  ptrdiff_t depth = 0;
  size_t begin = 0;  // index after the opening bracket, or 0 outside of brackets
  for (size_t i = 0; i < input.size(); ++i) {
    if (input[i] == '[') {
      ++depth;
      if (begin == 0) begin = i + 1;
    } else if (input[i] == ']' && depth-- == 1) {
      fragments.push_back({input.substr(begin, i - begin), begin});
      begin = 0;
    }
  }
  return fragments;
}

std::string FontStyleSheet::TranslateInput(std::string_view input, int depth) const {
  std::string text;
  size_t done = 0;
  if (depth < MaxDepth) {
    for (const auto& [value, index] : GetFragments(input)) {
      text += input.substr(done, index - done);
      text += TranslateFragment(value, depth + 1);
      done = index + value.size();
    }
  }
  text += input.substr(done);
  std::erase_if(text, [](char c) { return c == '[' || c == ']'; });
  return text;
}

std::string FontStyleSheet::TranslateFragment(std::string_view fragment, int depth) const {
  const std::string text =
      fragment.find('[') == fragment.npos ? std::string(fragment) : TranslateInput(fragment, depth);
  const auto code = std::find_if(userDefinedCodeValues.rbegin(), userDefinedCodeValues.rend(),
                                 [word = FirstWord(text)](const auto& each) { return each.name == word; });
  if (code != userDefinedCodeValues.rend()) return SpecialCodeValue(*code, Trimmed(Without(text, code->name)));
  Log(LogKind::Error, Format("Couldn't find user defined code in string fragment: <color=red>{0}</color>", text));
  return text;
}

std::string FontStyleSheet::SpecialCodeValue(const UserDefinedCodeValue& code, std::string_view argument) {
  const std::string text(argument);
  switch (code.specialCode) {
    case SpecialCodes::Size: return "<size=" + code.value + ">" + text + "</size>";
    case SpecialCodes::Color: return "<color=" + code.value + ">" + text + "</color>";
    case SpecialCodes::Highlight: return "<mark=" + code.value + ">" + text + "</mark>";
    case SpecialCodes::Icon: return "<sprite name=\"" + code.value + "\">";
    case SpecialCodes::Bold: return "<b>" + text + "</b>";
    case SpecialCodes::Italic: return "<i>" + text + "</i>";
  }
  return text;
}

void FontStyleSheet::MergeFontGroups(const FontStyleSheet& other) {
  std::vector<FontGroup> merged;
  std::copy_if(fontGroups.rbegin(), fontGroups.rend(), std::back_inserter(merged), [&](const FontGroup& group) {
    return !std::ranges::count(other.fontGroups, group.name, &FontGroup::name);
  });
  std::ranges::copy(other.fontGroups, std::back_inserter(merged));
  fontGroups = std::move(merged);
}

void FontStyleSheet::Test(Label& label, std::string_view text) const { label.SetText(TranslateInput(text)); }

void FontStyleSheet::TestTranslation(std::string_view text, std::set<std::string>& wrongNames, int depth) const {
  if (depth == MaxDepth) return;
  for (const StringFragment& fragment : GetFragments(text)) {
    TestTranslation(fragment.value, wrongNames, depth + 1);
    const auto isIn = [&](const UserDefinedCodeValue& code) { return fragment.value.find(code.name) != text.npos; };
    if (std::ranges::none_of(userDefinedCodeValues, isIn)) wrongNames.emplace(FirstWord(fragment.value));
  }
}

void LanguageFont::Describe(Schema<LanguageFont>& s) {
  s.Fields<&LanguageFont::fontPath, &LanguageFont::languageName>();
}

void FontGroup::Describe(Schema<FontGroup>& s) { s.Fields<&FontGroup::name, &FontGroup::fonts>(); }

void UserDefinedCodeValue::Describe(Schema<UserDefinedCodeValue>& s) {
  s.Fields<&UserDefinedCodeValue::name, &UserDefinedCodeValue::specialCode, &UserDefinedCodeValue::value>();
}

void FontStyleSheet::Describe(Schema<FontStyleSheet>& s) {
  s.Fields<&FontStyleSheet::fontGroups, &FontStyleSheet::userDefinedCodeValues>();
}

}  // namespace Velk::Corvale::Orvix
