#include "shared/ui_toolkit/localization/LocalizedText.h"

#include "engine/type/Schema.h"

namespace Tessaryn::Localization {

void LocalizedText::UpdateLocalization(std::string_view before, std::string_view after) {
  if (LocalizedID != LocalizationDB::InvalidID) UpdateLocalization(LocalizedID, before, after);
}

void LocalizedText::UpdateLocalization(int32_t id, std::string_view before, std::string_view after) {
  static std::string text;  // static to reuse its memory
  LocalizedID = id;
  if (!LocalizationDB::Localize(id, text) && id != LocalizationDB::InvalidID) {
    text = Format(_defaultString.empty() ? Marker() : "[{0}]{1}", id, _defaultString);
  }
  SetText(text.insert(0, before).append(after));
}

void LocalizedText::UpdateLocalizationIfIdMatches(std::span<const int32_t> ids) {
  if (std::ranges::count(ids, LocalizedID)) UpdateLocalization();
}

void LocalizedText::Describe(Schema<LocalizedText>& schema) {
  schema.Fields<&LocalizedText::LocalizedID>().Annotate<&LocalizedText::LocalizedID>(TevraIDAttribute());
  schema.Named<&LocalizedText::_defaultString>("defaultString");
}

void LocalizedUIText::WhenWoken() {
  if (_defaultString.empty()) _defaultString = Text();
  LocalizationDB::RegisterText(*this);
  UpdateLocalization();
}

void LocalizedWorldText::WhenWoken() {
  LocalizationDB::RegisterText(*this);
  UpdateLocalization();
}

}  // namespace Tessaryn::Localization
