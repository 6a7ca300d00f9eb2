#include "shared/ui_toolkit/localization/Languages.h"

#include <algorithm>

namespace Tessaryn::Localization {
namespace {

using enum LanguageID;

/// The first entry is used for languages that aren't in the table.
constexpr LanguageInfo LANGUAGES_TABLE[] = {
    {Invalid, "ot-OT"},
    {Arabic, "ar-SA"},
    {Czech, "cs-CZ"},
    {SimplifiedChinese, "zh-CN"},
    {TraditionalChinese, "zh-TW"},
    {Danish, "da-DK"},
    {Dutch, "nl-NL"},
    {English, "en-US", true, "English"},
    {Finnish, "fi-FI"},
    {French, "fr-FR"},
    {German, "de-GE"},
    {Greek, "el-GR"},
    {Hungarian, "hu-HU"},
    {Indonesian, "id-ID"},
    {Italian, "it-IT"},
    {Japanese, "ja-JP"},
    {Korean, "ko-KR"},
    {Norwegian, "no-NO"},
    {Polish, "pl-PL"},
    {BrazilianPortuguese, "pt-BR", true, "Português (Brasil)"},
    {Romanian, "ro-RO"},
    {Russian, "ru-RU"},
    {Spanish, "es-ES"},
    {Swedish, "sv-SE"},
    {Thai, "th-TH"},
    {Vietnamese, "vi-VI"},
    {Turkish, "tr-TR"},
};

template <class F> const LanguageInfo& FirstRow(F matches) {
  const auto row = std::ranges::find_if(LANGUAGES_TABLE, matches);
  return row != std::end(LANGUAGES_TABLE) ? *row : LANGUAGES_TABLE[0];
}

/// Finds a language by its first two letters. The region is relevant only for Chinese, where it determines the script.
const LanguageInfo& RowOfDevice(std::string_view locale) {
  if (locale == "zh-TW" || locale == "zh-HK") {
    return FirstRow([](const LanguageInfo& row) { return row.Language == TraditionalChinese; });
  }
  const std::string_view language = locale.substr(0, locale.find('-'));
  return FirstRow([&](const LanguageInfo& row) { return row.Code.substr(0, 2) == language; });
}

}  // namespace

LanguageID Constants::GetSystemLanguageID(std::string_view deviceLanguage) {
  return RowOfDevice(deviceLanguage).Language;
}

LanguageID Constants::GetBestLanguageToUse(std::string_view deviceLanguage) {
  const LanguageInfo& row = RowOfDevice(deviceLanguage);
  return row.Supported ? row.Language : English;
}

std::vector<LanguageInfo> Constants::GetSupportedLanguageInfo() {
  std::vector<LanguageInfo> supported;
  std::ranges::copy_if(LANGUAGES_TABLE, std::back_inserter(supported), &LanguageInfo::Supported);
  return supported;
}

std::string_view Constants::GetLanguageCode(LanguageID language) {
  return FirstRow([&](const LanguageInfo& row) { return row.Language == language; }).Code;
}

}  // namespace Tessaryn::Localization
