/*
 * Builds a label's text from a format string and a list of further bindings. `WhenLoaded` parses
 * the bindings, and `Configure` reads their current values, inserts them into the format and has
 * the style manager convert the style codes. Whether the values are trusted decides the order of
 * those last two steps and whether strings are escaped.
 */
#include "client/game/ui_toolkit/binders/LocalisationToTextBinder.h"

#include "base/binding/DependencyInjector.h"
#include "client/game/ui_toolkit/styles/FontStyleSheetManager.h"
#include "shared/ui_toolkit/localization/TextFormat.h"

namespace Velk::Corvale::Orvix {
namespace {

std::string InterpolationLabel(size_t index) { return '{' + std::to_string(index) + '}'; }

}  // namespace

void LocalisationToTextBinder::Configure(int index) {
  if (!m_target) return;
  const auto styles = DependencyInjector::instance().GetDependency<IFontStyleSheetManager>();
  const std::string_view format = GetConfiguredString(index);
  // Trusted values are inserted before the translation, so style codes in them take effect.
  // Otherwise only the format is translated and the values go in afterwards, out of reach of that
  // conversion.
  m_target->SetText(m_trustsValues ? styles->Translate(Interpolated(format)) : Interpolated(styles->Translate(format)));
}

std::string LocalisationToTextBinder::Interpolated(std::string_view format) const {
  std::vector<std::string> values;
  for (const BoundMember& member : stringInterpolationBoundMembers) values.push_back(TextOf(member));
  std::string text;
  Tessaryn::Localization::AppendFormatted(text, format, std::vector<FormatArgument>(values.begin(), values.end()));
  return text;
}

std::string LocalisationToTextBinder::TextOf(const BoundMember& member) const {
  const auto asText = [&]<class T>(const T& value) -> std::string {
    if constexpr (std::same_as<T, std::string_view>) {
      // The translation order only covers style codes, so markup in untrusted strings is escaped
      // here.
      return m_trustsValues ? std::string(value) : Escape(value);
    } else if constexpr (std::same_as<T, Colour>) {
      return Format("RGBA({0:F3}, {1:F3}, {2:F3}, {3:F3})", value.r, value.g, value.b, value.a);
    } else if constexpr (OneOf<T, int32_t, float, bool>) {
      return Format("{0}", value);
    } else {
      // A value of another type leaves its placeholder empty.
      return {};
    }
  };
  return std::visit(asText, member.GetBoxed(member.methodParameterType()));
}

void LocalisationToTextBinder::WhenLoaded() {
  BaseBinder::WhenLoaded();
  // Cleared because adding or removing an interpolation calls this again, and each binding's label
  // depends on its position.
  stringInterpolationBoundMembers.clear();
  for (size_t i = 0; i < m_interpolations.size(); ++i) {
    stringInterpolationBoundMembers.push_back(Parse(m_interpolations[i], {.usedOn = InterpolationLabel(i)}));
  }
}

void LocalisationToTextBinder::AddNewStringInterpolationTypeDefinition(std::string binding,
                                                                       std::optional<size_t> index) {
  // An index past the end appends. Inserting at 0 moves the old `{0}` to `{1}`, but the text's
  // placeholders aren't renumbered.
  const size_t at = std::min(index.value_or(m_interpolations.size()), m_interpolations.size());
  m_interpolations.insert(m_interpolations.begin() + at, std::move(binding));
  WhenLoaded();
}

void LocalisationToTextBinder::RemoveStringInterpolationTypeDefinition(size_t index) {
  if (index >= m_interpolations.size()) return;
  m_interpolations.erase(m_interpolations.begin() + index);
  WhenLoaded();
}

std::vector<TypeDefinition> LocalisationToTextBinder::GetSupportedStringInterpolationTypeDefinitions() const {
  std::vector<TypeDefinition> slots;
  for (const BoundMember& member : stringInterpolationBoundMembers) {
    // The size before the insertion is the index of the new slot.
    slots.push_back({member.methodParameterType(), InterpolationLabel(slots.size())});
  }
  return slots;
}

// Counts occurrences, not distinct placeholders: `{0} and {0}` gives 2.
int LocalisationToTextBinder::GetStringInterpolationCount(std::string_view text) {
  int count = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text.substr(i).starts_with("{{")) {
      i += 2;
    } else {
      count += text[i] == '{';
    }
  }
  return count;
}

void LocalisationToTextBinder::Describe(Schema<LocalisationToTextBinder>& s) {
  LabelBinder::Describe(s);
  s.Fields<&LocalisationToTextBinder::m_interpolations, &LocalisationToTextBinder::m_trustsValues>();
}

}  // namespace Velk::Corvale::Orvix
